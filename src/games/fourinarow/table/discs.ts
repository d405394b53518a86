import type { PlayerId } from "@/runtime/rules/state";
import type { FourInARowState } from "../rules";

export type DiscColor = "red" | "gold";

/**
 * `light` and `deep` are the ends of the gradient on the face, `dark` is the seat's dark colour.
 */
export const DISC_COLORS: Record<
  DiscColor,
  { face: string; light: string; deep: string; rim: string; dark: string }
> = {
  red: { face: "#ff5c6c", light: "#ffa3a6", deep: "#c92843", rim: "#8d1c34", dark: "#7c2132" },
  gold: { face: "#ffd65a", light: "#fff0ab", deep: "#d99c13", rim: "#9d6b08", dark: "#835b0e" },
};

/** Before the match starts, seat 0 is shown in red. */
export function colorForSeat(state: Pick<FourInARowState, "redSeat"> | null, seat: number) {
  return seat === (state?.redSeat ?? 0) ? "red" : "gold";
}

export function colorOfPlayer(state: FourInARowState, player: PlayerId): DiscColor {
  return colorForSeat(state, state.players.indexOf(player));
}

/** Red when the game is over. */
export function colorOnTurn(state: FourInARowState): DiscColor {
  return state.turn === null ? "red" : colorOfPlayer(state, state.turn);
}
