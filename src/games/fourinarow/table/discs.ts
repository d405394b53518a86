import type { PlayerId } from "@/runtime/rules/state";
import type { FourInARowState } from "../rules";

export type DiscColor = "red" | "gold";

/** The disc's face, with the light and the deep end of its shading and a dark companion. */
export const DISC_COLORS: Record<
  DiscColor,
  { face: string; light: string; deep: string; rim: string; dark: string }
> = {
  red: { face: "#ff5c6c", light: "#ffa3a6", deep: "#c92843", rim: "#8d1c34", dark: "#7c2132" },
  gold: { face: "#ffd65a", light: "#fff0ab", deep: "#d99c13", rim: "#9d6b08", dark: "#835b0e" },
};

/** The disc colour of a seat; before a game begins, the first seat shows red. */
export function colorForSeat(state: Pick<FourInARowState, "redSeat"> | null, seat: number) {
  return seat === (state?.redSeat ?? 0) ? "red" : "gold";
}

export function colorOfPlayer(state: FourInARowState, player: PlayerId): DiscColor {
  return colorForSeat(state, state.players.indexOf(player));
}

/** The colour that falls next; red once nobody moves. */
export function colorOnTurn(state: FourInARowState): DiscColor {
  return state.turn === null ? "red" : colorOfPlayer(state, state.turn);
}
