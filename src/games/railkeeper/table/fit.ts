import type { BoardMargins } from "@/runtime/solo/boardMargins";
import { MAP } from "../network";

export const BOARD = { width: 400, height: 760 };

/** Where the map lies on the board, for rails and switches alike. */
export interface MapFit {
  scale: number;
  x: number;
  y: number;
}

/** As large as texts leave room for, never larger than it was drawn, and never below half of that. */
export function fitMap(boardHeight: number, { top, bottom }: BoardMargins): MapFit {
  const room = boardHeight - top - bottom;
  const scale = Math.min(Math.max(room / MAP.height, 0.2), 1);
  return {
    scale,
    x: (BOARD.width - MAP.width * scale) / 2,
    y: top + Math.max(0, (room - MAP.height * scale) / 2),
  };
}
