import type { BoardMargins } from "@/runtime/solo/boardMargins";
import { MAP } from "../network";

export const BOARD = { width: 400, height: 760 };

/** Position of the map on the board, shared by the tracks and the switch buttons. */
export interface MapFit {
  scale: number;
  x: number;
  y: number;
}

/** Fits the map between the margins. The scale is at most 1 and at least 0.2. */
export function fitMap(boardHeight: number, { top, bottom }: BoardMargins): MapFit {
  const room = boardHeight - top - bottom;
  const scale = Math.min(Math.max(room / MAP.height, 0.2), 1);
  return {
    scale,
    x: (BOARD.width - MAP.width * scale) / 2,
    y: top + Math.max(0, (room - MAP.height * scale) / 2),
  };
}
