import type { Party, PartyMember } from "./party";

export type PartySeatRole = "playing" | "ready" | "bench" | "atTable";

/** Returns a member's role in the next or current match, or null if there is none. */
export function partySeatRole(party: Party, { publicId, leader }: PartyMember) {
  const { gameId, status, participants, requireReady, notReady } = party;
  if (publicId === null || gameId === null) return null;
  if (!participants.includes(publicId)) return "bench";
  if (status === "in_match") return "atTable";
  return requireReady && !leader && !notReady.includes(publicId) ? "ready" : "playing";
}
