import type { Party } from "./party";

/** `seated` plays the next match, `bench` doesn't. */
export type PartyRole = "leader" | "seated" | "bench";

/** What has to happen before the next match. */
export type PartyStep =
  | { kind: "playing"; names: string[] }
  /** A quick table is waiting for players. */
  | { kind: "quick"; seats: number; filled: number }
  | { kind: "pickGame" }
  | { kind: "needMore"; min: number }
  /** The game only supports these numbers of players. */
  | { kind: "seatCount"; counts: readonly number[] }
  /** These players haven't confirmed yet. */
  | { kind: "waiting"; names: string[] }
  | { kind: "ready" };

export function partyRole({ leaderId, participants }: Party, me: string | null): PartyRole {
  if (me === null) return "bench";
  if (me === leaderId) return "leader";
  return participants.includes(me) ? "seated" : "bench";
}

/**
 * `seatCounts` comes from the game's profile. If it is empty, any number within the limits is
 * allowed.
 */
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

/** Returns the names in the order of members. Deleted accounts are skipped. */
function namesOf({ members }: Party, publicIds: readonly string[]): string[] {
  return members
    .filter(({ publicId }) => publicId !== null && publicIds.includes(publicId))
    .map(({ name }) => name);
}
