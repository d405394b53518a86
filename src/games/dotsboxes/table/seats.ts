/*
 * Gives the two players their colours and symbols, by their place in `players`.
 */
import type { SeatMark } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { DotsBoxesState } from "../rules";

/** Players differ by colour and symbol, so that colour alone never matters. */
export const SEATS = [
  {
    color: "#4fb3a6",
    dark: "#1f5f58",
    path: "M32 8a24 24 0 1 1 0 48a24 24 0 1 1 0-48Z",
  },
  { color: "#e0784f", dark: "#8a3f22", path: "M32 6 58 32 32 58 6 32Z" },
] as const;

export type SeatIndex = 0 | 1;

export function seatOf({ players }: Pick<DotsBoxesState, "players">, player: PlayerId): SeatIndex {
  // An id that isn't in second place gets seat 0, even one that isn't in the game, such as the -1
  // from `hintsFor`.
  return players[1] === player ? 1 : 0;
}

export function markOfSeat(seat: SeatIndex): SeatMark {
  const { path, color } = SEATS[seat];
  return { kind: "vector", viewBox: "0 0 64 64", paths: [path], color };
}
