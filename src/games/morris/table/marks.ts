/*
 * Draws hints and highlights over the Morris board. Each function adds shapes to the `Graphics`
 * object it is given and clears nothing, so the caller has to remove old marks before drawing new
 * ones. Positions come from `pointCenter`, and sizes build on `MAN_RADIUS`, so the marks fit
 * around or inside a man.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Mill, Point } from "../board";
import type { MorrisLastMove } from "../rules";
import { MAN_RADIUS, pointCenter } from "./layout";
import type { TableHints } from "./taps";

type Graphics = Engine.GameObjects.Graphics;

const GOLD = 0xf5d794;
const PALE_GOLD = 0xffe9b0;
const RED = 0xef6a5a;
export const AMBER = 0xf5cc70;

export function drawMovable(marks: Graphics, { selectable, selected }: TableHints): void {
  for (const point of selectable) {
    // The selected man is skipped here because it gets its own stronger ring below.
    if (point !== selected) ring(marks, point, MAN_RADIUS + 5, 2.5, GOLD, 0.6);
  }
  // Compared with null because 0 is a valid point.
  if (selected !== null) ring(marks, selected, MAN_RADIUS + 6, 4, PALE_GOLD, 1);
}

export function drawGoals(marks: Graphics, { placeable, targets }: TableHints): void {
  for (const point of placeable) drawGoal(marks, point, 0.6);
  for (const point of targets) drawGoal(marks, point, 0.95);
}

function drawGoal(marks: Graphics, point: Point, alpha: number): void {
  const { x, y } = pointCenter(point);
  marks.fillStyle(GOLD, 0.2).fillCircle(x, y, 0.66 * MAN_RADIUS);
  ring(marks, point, 0.66 * MAN_RADIUS, 2.5, GOLD, alpha);
}

export function drawRemovable(marks: Graphics, points: readonly Point[]): void {
  for (const point of points) {
    ring(marks, point, MAN_RADIUS + 5, 3, RED, 0.95);
    const { x, y } = pointCenter(point);
    const arm = 0.36 * MAN_RADIUS;
    // `ring` has just set a width of 3, so the cross needs its own line style.
    marks.lineStyle(4, RED, 0.95);
    marks.lineBetween(x - arm, y - arm, x + arm, y + arm);
    marks.lineBetween(x - arm, y + arm, x + arm, y - arm);
  }
}

/** Marks the target of a dragged man, or of a move that was sent. */
export function drawAim(marks: Graphics, point: Point): void {
  const { x, y } = pointCenter(point);
  marks.fillStyle(PALE_GOLD, 0.35).fillCircle(x, y, MAN_RADIUS);
  ring(marks, point, MAN_RADIUS + 4, 3, PALE_GOLD, 1);
}

export function drawLastMove(marks: Graphics, move: MorrisLastMove): void {
  // The removed man is gone, so a small ring marks the empty point.
  if (move.type === "remove") {
    ring(marks, move.point, 0.5 * MAN_RADIUS, 2.5, RED, 0.8);
    return;
  }
  const to = move.type === "move" ? move.to : move.point;
  if (move.type === "move") {
    const [start, end] = [pointCenter(move.from), pointCenter(to)];
    marks.lineStyle(3, AMBER, 0.45).lineBetween(start.x, start.y, end.x, end.y);
    // Smaller than a man, because the point is empty after the move.
    ring(marks, move.from, 0.4 * MAN_RADIUS, 2.5, AMBER, 0.7);
  }
  ring(marks, to, MAN_RADIUS + 3, 2.5, AMBER, 0.75);
}

/**
 * The middle point is skipped, as the line from first to last passes through it.
 */
export function drawMill(marks: Graphics, [first, , last]: Mill): void {
  const [start, end] = [pointCenter(first), pointCenter(last)];
  // The wide, faint line goes under the narrow one and looks like a glow.
  marks.lineStyle(12, AMBER, 0.16).lineBetween(start.x, start.y, end.x, end.y);
  marks.lineStyle(4, AMBER, 0.5).lineBetween(start.x, start.y, end.x, end.y);
}

/** Marks the men that can't move at the end of the game. */
export function drawBlocked(marks: Graphics, points: readonly Point[]): void {
  for (const point of points) ring(marks, point, MAN_RADIUS + 4, 3.5, RED, 0.95);
}

function ring(
  marks: Graphics,
  point: Point,
  radius: number,
  width: number,
  color: number,
  alpha: number,
): void {
  const { x, y } = pointCenter(point);
  // The line style stays set on `marks` after this call.
  marks.lineStyle(width, color, alpha).strokeCircle(x, y, radius);
}
