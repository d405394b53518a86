import type { Color } from "../board";
import type { MorrisState } from "../rules";

/** Colours of the men and of the seat that plays them. */
export const SIDES: Record<Color, ManLook & { seat: string; seatDark: string }> = {
  w: {
    seat: "#d9d2bd",
    seatDark: "#6e6852",
    light: "#ffffff",
    face: "#f2efe6",
    shade: "#c7c2b4",
    rim: "#b9b3a4",
    edge: "#9b9588",
    groove: "#8f8877",
    sheen: 0.6,
  },
  b: {
    seat: "#8b95a8",
    seatDark: "#20242e",
    light: "#5c6678",
    face: "#333a49",
    shade: "#16191f",
    rim: "#10131a",
    edge: "#0c0f14",
    groove: "#6e7889",
    sheen: 0.18,
  },
};

export interface ManLook {
  light: string;
  face: string;
  shade: string;
  rim: string;
  edge: string;
  groove: string;
  sheen: number;
}

/** Before the game starts, the first seat is shown as white. */
export function colorOfSeat(state: Pick<MorrisState, "whiteSeat"> | null, seat: number): Color {
  return seat === (state?.whiteSeat ?? 0) ? "w" : "b";
}
