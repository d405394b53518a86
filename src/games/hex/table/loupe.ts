import type { Engine } from "@/runtime/engine/engine";
import type { Point } from "@/runtime/grid/gridLayout";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { BOARD } from "./layout";

/** Magnifies the cell that the finger covers. */
export interface Loupe {
  /** `target` is in board units; null hides the magnifier. */
  show(target: Point | null): void;
}

const SIZE = 220;
const ZOOM = 1.6;
/** Distances to the finger and to the edge of the board. */
const DISTANCE = 70;
const MARGIN = 8;

export function createLoupe(scene: Engine.Scene, depth: number): Loupe {
  const camera = scene.cameras.add(0, 0, SIZE, SIZE).setZoom(ZOOM).setVisible(false);
  camera.setBackgroundColor(GAME_COLORS.panel);
  const frame = scene.add.graphics().setDepth(depth).setVisible(false);
  frame.lineStyle(4, hexColorToInt(GAME_COLORS.brass));
  frame.strokeRoundedRect(-3, -3, SIZE + 6, SIZE + 6, 10);
  camera.ignore(frame);

  return {
    show(target) {
      camera.setVisible(target !== null);
      frame.setVisible(target !== null);
      if (!target) return;
      const { left, top } = placeFor(target);
      camera.setViewport(left, top, SIZE, SIZE).centerOn(target.x, target.y);
      frame.setPosition(left, top);
    },
  };
}

/** Above the finger, or beside it near the upper edge. */
function placeFor({ x, y }: Point): { left: number; top: number } {
  const most = { left: BOARD.width - SIZE - MARGIN, top: BOARD.height - SIZE - MARGIN };
  const within = (value: number, limit: number) => Math.min(Math.max(value, MARGIN), limit);
  const above = y - DISTANCE - SIZE;
  if (above >= MARGIN) return { left: within(x - SIZE / 2, most.left), top: above };
  const before = x - DISTANCE - SIZE;
  const left = before >= MARGIN ? before : Math.min(x + DISTANCE, most.left);
  return { left, top: within(y - SIZE / 2, most.top) };
}
