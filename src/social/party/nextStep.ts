import type { Party } from "./party";

/** Whether the player leads the party, plays its next match, or sits it out. */
export type PartyRole = "leader" | "seated" | "bench";

/** What a party needs before its match can start. */
export type PartyStep =
  | { kind: "playing"; names: string[] }
  /** A table with a fixed number of seats is filling. */
  | { kind: "quick"; seats: number; filled: number }
  | { kind: "pickGame" }
  | { kind: "needMore"; min: number }
  /** The game takes only these numbers of players. */
  | { kind: "seatCount"; counts: readonly number[] }
  /** These have not said yet that they are ready. */
  | { kind: "waiting"; names: string[] }
  | { kind: "ready" };

export function partyRole({ leaderId, participants }: Party, me: string | null): PartyRole {
  if (me === null) return "bench";
  if (me === leaderId) return "leader";
  return participants.includes(me) ? "seated" : "bench";
}

/** `seatCounts` are those of the game's profile; without any, every number within its limits will do. */
export function partyNextStep(party: Party, seatCounts: readonly number[] | null): PartyStep {
  const { status, quickSeats, members, participants, requireReady, notReady } = party;
  if (status === "in_match") return { kind: "playing", names: namesOf(party, participants) };
  if (quickSeats !== null) return { kind: "quick", seats: quickSeats, filled: members.length };
  const limits = party.limits.match;
  if (party.gameId === null || limits === null) return { kind: "pickGame" };
  if (participants.length < limits.min) return { kind: "needMore", min: limits.min };
  const counts = allowedCounts(limits, seatCounts);
  if (!counts.includes(participants.length)) return { kind: "seatCount", counts };
  const isWaiting = requireReady && notReady.length > 0;
  return isWaiting ? { kind: "waiting", names: namesOf(party, notReady) } : { kind: "ready" };
}

export function allowedCounts(
  { min, max }: { min: number; max: number },
  seatCounts: readonly number[] | null,
): readonly number[] {
  if (seatCounts && seatCounts.length > 0) return seatCounts;
  return Array.from({ length: Math.max(0, max - min + 1) }, (_, index) => min + index);
}

/** In the order of the members, without those whose account is gone. */
function namesOf({ members }: Party, publicIds: readonly string[]): string[] {
  return members
    .filter(({ publicId }) => publicId !== null && publicIds.includes(publicId))
    .map(({ name }) => name);
}
