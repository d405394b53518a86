/*
 * Draws the overlays of the board as vector shapes, placed by the same layout functions that the
 * input uses. The marks for targets and for the sight clear their graphics first, so each needs a
 * graphics object of its own. The other functions only add shapes: several can share one object,
 * and the caller has to clear it.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellRect } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { type Cell, type FleetShip, SEA_SPOTS } from "../board";
import { CELL, cellPoint, GRID, KNOB, knobPoint } from "./layout";

type Graphics = Engine.GameObjects.Graphics;

export const GOLD = 0xf5d794;
export const CLASH = 0xff6b74;
const VALID = 0x5fdca4;

export function drawBerth(graphics: Graphics, { cells }: FleetShip, isClear: boolean): void {
  const color = isClear ? VALID : CLASH;
  for (const [row, col] of cells) {
    const { x, y } = cellRect(GRID, { row, col });
    // Leaves 3 pixels free on each side: a box of 62 - 6 = 56 in a cell of 62. Neighbouring boxes
    // stay 6 apart.
    const box = [x + 3, y + 3, CELL - 6, CELL - 6, 10] as const;
    graphics.fillStyle(color, 0.4).fillRoundedRect(...box);
    graphics.lineStyle(2, color, 0.9).strokeRoundedRect(...box);
  }
}

/** Marks the cells of a ship that overlaps another one. */
export function drawCross(graphics: Graphics, cell: Cell): void {
  const { x, y } = cellPoint(cell);
  const reach = 11;
  graphics.lineStyle(5, CLASH);
  graphics.lineBetween(x - reach, y - reach, x + reach, y + reach);
  graphics.lineBetween(x - reach, y + reach, x + reach, y - reach);
}

export function drawKnob(graphics: Graphics, ship: FleetShip): void {
  const { x, y } = knobPoint(ship);
  graphics.fillStyle(0x101b2e).fillCircle(x, y, KNOB.radius);
  graphics.lineStyle(2.5, GOLD).strokeCircle(x, y, KNOB.radius);
  const radius = KNOB.radius / 2;
  graphics.beginPath();
  // An open circle from 36 to 315 degrees, clockwise. It ends at the upper right, about 5.7 from
  // the centre both ways, where the arrowhead covers the end.
  graphics.arc(x, y, radius, Math.PI / 5, 1.75 * Math.PI).strokePath();
  const [tipX, tipY] = [x + radius * 0.75, y - radius * 0.7];
  graphics.fillStyle(GOLD);
  graphics.fillTriangle(tipX - 5, tipY + 3, tipX + 4, tipY - 6, tipX + 5, tipY + 5);
}

export function drawCorners(graphics: Graphics, { row, col }: Spot): void {
  const { x, y } = cellPoint([row, col]);
  const [outer, inner] = [27, 18];
  graphics.lineStyle(2.5, GOLD, 0.9);
  for (const dx of [-1, 1]) {
    for (const dy of [-1, 1]) {
      // The signs choose the corner. Each one is an L from (18, 27) over (27, 27) to (27, 18),
      // measured from the centre, so it stays within the cell's half width of 31.
      graphics.beginPath().moveTo(x + inner * dx, y + outer * dy);
      graphics.lineTo(x + outer * dx, y + outer * dy);
      graphics.lineTo(x + outer * dx, y + inner * dy).strokePath();
    }
  }
}

export function drawTargets(graphics: Graphics, targets: ReadonlySet<string>): void {
  graphics.clear();
  // Goes through the spots rather than the set, because the set holds only keys and not
  // coordinates.
  for (const { row, col } of SEA_SPOTS.filter((spot) => targets.has(cellKey(spot)))) {
    const { x, y } = cellPoint([row, col]);
    graphics.fillStyle(GOLD, 0.85).fillCircle(x, y, 3.2);
    graphics.lineStyle(1.2, GOLD, 0.4).strokeCircle(x, y, 8);
  }
}

export function drawSight(graphics: Graphics, spot: Spot | null): void {
  graphics.clear();
  // Null leaves the graphics empty, which removes the sight.
  if (!spot) return;
  const { x, y } = cellPoint([spot.row, spot.col]);
  graphics.lineStyle(3, GOLD).strokeCircle(x, y, 19);
  for (const side of [-1, 1]) {
    // The lines run from 12 to 26 and so cross the ring, whose radius is 19. The middle stays
    // open.
    graphics.lineBetween(x + 12 * side, y, x + 26 * side, y);
    graphics.lineBetween(x, y + 12 * side, x, y + 26 * side);
  }
}
