import type { PlayerId } from "@/runtime/rules/state";
import type { OthelloState } from "../rules";

export type DiscColor = "black" | "white";

/** Colours of the disc's face and rim, and of the seat that plays it. */
export const DISC_COLORS: Record<
  DiscColor,
  { face: string; rim: string; seat: string; seatDark: string }
> = {
  black: { face: "#111520", rim: "#39414f", seat: "#8791a3", seatDark: "#39414f" },
  white: { face: "#f2efe6", rim: "#b9b3a4", seat: "#d9b45a", seatDark: "#87692a" },
};

/** Before the game starts, the first seat is shown as black. */
export function colorForSeat(state: Pick<OthelloState, "blackSeat"> | null, seat: number) {
  return seat === (state?.blackSeat ?? 0) ? "black" : "white";
}

export function colorOf(state: OthelloState, player: PlayerId): DiscColor {
  return colorForSeat(state, state.players.indexOf(player));
}

/** Returns the colour to move, or null after the end. */
export function colorOnTurn(state: OthelloState): DiscColor | null {
  return state.turn === null ? null : colorOf(state, state.turn);
}
