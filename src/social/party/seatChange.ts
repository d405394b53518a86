import { allowedCounts } from "./nextStep";
import type { Party, PartyMember } from "./party";

/** How the leader can move a member between players and bench. */
export type SeatChange =
  | { kind: "toggle"; participants: string[] }
  /** The game only supports the current number of players, so two members change places. */
  | { kind: "swaps"; swaps: { other: PartyMember; participants: string[] }[] };

/** Returns null if nothing can be changed: during a match, or before a game is selected. */
export function planSeatChange(
  { status, gameId, limits, participants, members }: Party,
  seatCounts: readonly number[] | null,
  publicId: string,
): SeatChange | null {
  if (status !== "gathering" || gameId === null || limits.match === null) return null;
  const isSeated = participants.includes(publicId);
  const toggled = isSeated
    ? participants.filter((id) => id !== publicId)
    : [...participants, publicId];
  if (allowedCounts(limits.match, seatCounts).includes(toggled.length)) {
    return { kind: "toggle", participants: toggled };
  }
  const others = members.filter(
    (member) => member.publicId !== null && participants.includes(member.publicId) !== isSeated,
  );
  const swaps = others.map((other) => {
    const [leaving, coming] = isSeated ? [publicId, other.publicId!] : [other.publicId!, publicId];
    return { other, participants: participants.map((id) => (id === leaving ? coming : id)) };
  });
  return { kind: "swaps", swaps };
}
