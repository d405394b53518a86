/*
 * Draws marks on cells: a double frame for a selection, coloured frames for a swap and a pale
 * fill. Nothing here clears the graphics, so marks add up until the caller does.
 */
import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { centreOf } from "./layout";

type Graphics = Engine.GameObjects.Graphics;

const ACTION = hexColorToInt(GAME_COLORS.action);
const WHITE = 0xffffff;

export function frameSelected(graphics: Graphics, cell: number): void {
  graphics.fillStyle(ACTION, 0.16).fillRoundedRect(...box(cell, 64, 12));
  // Reaches 32.5 + 1.5 = 34 units from the centre, within the cell's 35.
  graphics.lineStyle(3, ACTION, 1).strokeRoundedRect(...box(cell, 65, 13));
  graphics.lineStyle(1, WHITE, 0.85).strokeRoundedRect(...box(cell, 60, 11));
}

export function frameSwapped(graphics: Graphics, cells: readonly number[], color: string): void {
  graphics.lineStyle(2.5, hexColorToInt(color), 0.9);
  for (const cell of cells) graphics.strokeRoundedRect(...box(cell, 64, 12));
}

export function lightCells(graphics: Graphics, cells: readonly number[]): void {
  graphics.fillStyle(WHITE, 0.26);
  for (const cell of cells) graphics.fillRoundedRect(...box(cell, 64, 12));
}

/**
 * `as const` keeps a tuple, which TypeScript needs to spread it into fixed parameters.
 */
function box(cell: number, size: number, radius: number) {
  const { x, y } = centreOf(cell);
  return [x - size / 2, y - size / 2, size, size, radius] as const;
}
