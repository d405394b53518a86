import type { SeatMark } from "@/runtime/contract";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { FACE_COUNT, type MemoryMatchState } from "../board";

/** A pair's owner: a seat, or `solo` in solo play. */
export type Owner = 0 | 1 | "solo";

export const OWNER_COLORS: Readonly<Record<Owner, string>> = {
  0: SEAT_PALETTE[0].color,
  1: SEAT_PALETTE[1].color,
  solo: SEAT_PALETTE[2].color,
};
export const SEAT_DARK = [SEAT_PALETTE[0].dark, SEAT_PALETTE[1].dark];

/** Each seat also has a symbol, because some players can't tell the colours apart. */
export const SIGNS = ["M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0-18Z", "M12 1 23 12 12 23 1 12Z"] as const;

export const SEAT_MARKS: readonly SeatMark[] = SIGNS.map((path) => ({
  kind: "vector",
  viewBox: "0 0 24 24",
  paths: [path],
}));

/** Returns null for unmatched cards. */
export function ownerOf(state: MemoryMatchState, index: number): Owner | null {
  if (!state.matched.includes(index)) return null;
  const pair = state.matchedPairs?.find(({ cards }) => cards.includes(index));
  return pair ? (state.players.indexOf(pair.player) as 0 | 1) : "solo";
}

/** The owner of each pair, in the order found. */
export function pairOwners(state: MemoryMatchState): Owner[] {
  const firsts = state.matched.filter((_, place) => place % 2 === 0).slice(0, FACE_COUNT);
  return firsts.map((index) => ownerOf(state, index)!);
}
