import type { PlayerId } from "@/runtime/rules/state";
import type { CheckersState } from "../rules";

/** Names in text keys; players read "black" for white. */
export type Side = "red" | "white";

/** Colours of the pieces and of the player's seat. */
export const SIDES: Record<Side, PieceColors & { seat: string; seatDark: string }> = {
  red: {
    seat: "#c85a4c",
    seatDark: "#69211d",
    face: "#9e3630",
    rim: "#69211d",
    side: "#4d1714",
    ring: "#c4655b",
    crownLight: "#e0ae9c",
    crownShadow: "#461210",
  },
  white: {
    seat: "#a79d92",
    seatDark: "#35312d",
    face: "#35312d",
    rim: "#1d1a17",
    side: "#141210",
    ring: "#5c554d",
    crownLight: "#a79d92",
    crownShadow: "#100e0c",
  },
};

export interface PieceColors {
  face: string;
  rim: string;
  side: string;
  ring: string;
  crownLight: string;
  crownShadow: string;
}

/** Before the match starts, seat 0 is shown in red. */
export function sideOfSeat(state: Pick<CheckersState, "redSeat"> | null, seat: number): Side {
  return seat === (state?.redSeat ?? 0) ? "red" : "white";
}

export function sideOf(state: CheckersState, player: PlayerId): Side {
  return player === state.red ? "red" : "white";
}
