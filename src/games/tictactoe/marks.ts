import type { SeatMark } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { TicTacToeState } from "./rules";

export type Mark = "x" | "o";

/** `light` and `deep` are the ends of the mark's gradient, `dark` is its lower edge. */
export const MARK_COLORS: Record<
  Mark,
  { color: string; light: string; deep: string; dark: string }
> = {
  x: { color: "#ff7a6b", light: "#ffb3a6", deep: "#e2503f", dark: "#7d2f28" },
  o: { color: "#49c6f2", light: "#a6e6ff", deep: "#1c95c7", dark: "#1f5f7d" },
};

/** The symbol beside a player's picture. */
export const SEAT_MARKS: Record<Mark, SeatMark> = {
  x: {
    kind: "vector",
    viewBox: "0 0 64 64",
    paths: [
      "M9 19A7 7 0 0 1 19 9L55 45A7 7 0 0 1 45 55Z",
      "M55 19A7 7 0 0 0 45 9L9 45A7 7 0 0 0 19 55Z",
    ],
  },
  o: {
    kind: "vector",
    viewBox: "0 0 64 64",
    paths: ["M32 5a27 27 0 1 1 0 54a27 27 0 1 1 0-54Zm0 14a13 13 0 1 0 0 26a13 13 0 1 0 0-26Z"],
  },
};

/** Before the game starts, the first seat is shown as X. */
export function markOfSeat(state: Pick<TicTacToeState, "xSeat"> | null, seat: number): Mark {
  return seat === (state?.xSeat ?? 0) ? "x" : "o";
}

export function markOfPlayer(state: TicTacToeState, player: PlayerId): Mark {
  return markOfSeat(state, state.players.indexOf(player));
}

/** Returns the mark to be placed next, or null after the end. */
export function markOnTurn(state: TicTacToeState): Mark | null {
  return state.turn === null ? null : markOfPlayer(state, state.turn);
}
