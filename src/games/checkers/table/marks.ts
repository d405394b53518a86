/*
 * Draws the flat markings of the board onto graphics layers that the caller owns and clears;
 * nothing here erases earlier strokes. Positions arrive as centres in board units, either
 * ready-made or through the `centreOf` callback, so rotation stays the caller's concern. Within
 * `drawMarks` the order of the calls is the stacking order: movable pieces, capturable pieces, the
 * chain, then the ring of the selection.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Spot } from "@/runtime/grid/spots";
import { isSameSpot } from "../board";
import { CELL_SIZE } from "./layout";
import type { TableHints } from "./selection";

type Graphics = Engine.GameObjects.Graphics;

interface Point {
  x: number;
  y: number;
}

const GOLD = 0xf8cf80;
const PALE_GOLD = 0xffe1a8;
const CORAL = 0xf08a80;
const IVORY = 0xe6dcc6;

const RING = 0.45 * CELL_SIZE;
const DASHES = 10;

/** Everything except the next landings, which pulse on a separate layer. */
export function drawMarks(
  marks: Graphics,
  { movable, selected, chain, captures, forced }: TableHints,
  centreOf: (spot: Spot) => Point,
): void {
  for (const spot of movable) {
    if (!selected || !isSameSpot(spot, selected)) drawMovable(marks, centreOf(spot));
  }
  for (const spot of captures) drawCapturable(marks, centreOf(spot), forced);
  // Movable and capturable pieces are marked even without a selection; the chain and the ring need
  // one.
  if (!selected) return;
  if (chain.length > 0) drawChain(marks, [selected, ...chain].map(centreOf));
  marks.lineStyle(3.5, PALE_GOLD, 1);
  // The ring follows the piece to the last chosen landing and stays on its own square while the
  // chain is empty.
  const { x, y } = centreOf(chain.at(-1) ?? selected);
  marks.strokeCircle(x, y, RING);
}

function drawMovable(marks: Graphics, { x, y }: Point): void {
  const half = CELL_SIZE / 2 - 4;
  const arm = 0.2 * CELL_SIZE;
  marks.lineStyle(2.5, GOLD, 0.9);
  for (const [right, down] of [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const) {
    const [left, top] = [x + right * half, y + down * half];
    // The horizontal arm runs 1.25 past the corner, half the line width of 2.5, so that it covers
    // the end of the vertical arm and leaves no notch.
    marks.lineBetween(left - right * arm, top, left + right * 1.25, top);
    marks.lineBetween(left, top - down * arm, left, top);
  }
}

function drawCapturable(marks: Graphics, { x, y }: Point, isForced: boolean): void {
  marks.lineStyle(3, CORAL, isForced ? 1 : 0.85);
  // Ten dashes give 36 degrees per turn, of which 0.55, about 20 degrees, is drawn and the rest is
  // gap. Each dash is a path of its own, so no line joins it to the next.
  const turn = (2 * Math.PI) / DASHES;
  for (let dash = 0; dash < DASHES; dash++) {
    marks.beginPath();
    marks.arc(x, y, RING, dash * turn, (dash + 0.55) * turn);
    marks.strokePath();
  }
}

export function drawLanding(marks: Graphics, { x, y }: Point): void {
  marks.fillStyle(GOLD, 0.16).fillCircle(x, y, 0.4 * CELL_SIZE);
  marks.lineStyle(2.5, GOLD, 0.95).strokeCircle(x, y, 0.4 * CELL_SIZE);
  marks.fillStyle(GOLD, 1).fillCircle(x, y, 0.12 * CELL_SIZE);
}

/** Marks the square where the dragged piece would land. */
export function drawAim(marks: Graphics, { x, y }: Point): void {
  const half = CELL_SIZE / 2 - 2;
  marks.fillStyle(GOLD, 0.34).fillRoundedRect(x - half, y - half, 2 * half, 2 * half, 9);
}

function drawChain(marks: Graphics, points: readonly Point[]): void {
  marks.lineStyle(3, GOLD, 0.6);
  marks.beginPath();
  for (const [index, { x, y }] of points.entries()) {
    if (index === 0) marks.moveTo(x, y);
    else marks.lineTo(x, y);
  }
  marks.strokePath();
  marks.fillStyle(GOLD, 0.85);
  for (const { x, y } of points.slice(1)) marks.fillCircle(x, y, 6);
}

/**
 * The last point is drawn stronger, as the goal of the move. An empty list draws nothing.
 */
export function drawLastMove(marks: Graphics, points: readonly Point[]): void {
  const half = CELL_SIZE / 2 - 3;
  for (const [index, { x, y }] of points.entries()) {
    const isEnd = index === points.length - 1;
    const box = [x - half, y - half, 2 * half, 2 * half, 8] as const;
    marks.fillStyle(IVORY, isEnd ? 0.2 : 0.1).fillRoundedRect(...box);
    marks.lineStyle(2, IVORY, isEnd ? 0.75 : 0.45).strokeRoundedRect(...box);
  }
}
