/*
 * Draws the highlights on the chess board: last move, check, selection, possible goals and the
 * target of a move. Each exported function clears the graphics object it is given and then draws
 * its mark from scratch, so every kind of mark needs an object of its own to be visible together
 * with others. Squares come in by name and are placed through the grid, with `turned` telling from
 * which side the board is seen.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { spotOfSquare } from "../board";
import type { ChessLastMove } from "../state";
import { CELL_SIZE, GRID } from "./layout";

type Graphics = Engine.GameObjects.Graphics;

/** A possible destination of the selected piece. */
export interface Goal {
  to: string;
  capture: boolean;
}

const ACTION = hexColorToInt(GAME_COLORS.action);
const INK = hexColorToInt(GAME_COLORS.actionText);
const LAST = hexColorToInt(GAME_COLORS.boardHighlight);
const DANGER = hexColorToInt(GAME_COLORS.danger);

/**
 * The destination is filled more strongly than the origin and framed, which shows the direction of
 * the move.
 */
export function markLastMove(marks: Graphics, move: ChessLastMove | null, turned: boolean): void {
  marks.clear();
  if (!move) return;
  fillSquare(marks, move.from, turned, LAST, 0.42);
  fillSquare(marks, move.to, turned, LAST, 0.62);
  frameSquare(marks, move.to, turned, { width: 3, color: LAST, alpha: 1, inset: 2 });
}

/** The brackets make the check visible without relying on colour. */
export function markCheck(marks: Graphics, square: string | null, turned: boolean): void {
  // Clearing comes before the null check, so passing null removes the old mark.
  marks.clear();
  if (!square) return;
  fillSquare(marks, square, turned, DANGER, 0.76);
  const { x, y } = cellRect(GRID, spotOfSquare(square, turned));
  const [inset, long, thick] = [3, 12, 4];
  const far = CELL_SIZE - inset;
  marks.fillStyle(INK, 0.85);
  for (const right of [false, true]) {
    for (const low of [false, true]) {
      // Gives the start of a bar along one axis. With a cell of 64, `far` is 61: a long bar starts
      // at 3 on the near side and at 49 on the far side, where it ends at 61.
      const at = (isFar: boolean, length: number) => (isFar ? far - length : inset);
      marks.fillRect(x + at(right, long), y + at(low, thick), long, thick);
      marks.fillRect(x + at(right, thick), y + at(low, long), thick, long);
    }
  }
}

export function markSelected(marks: Graphics, square: string | null, turned: boolean): void {
  marks.clear();
  if (!square) return;
  fillSquare(marks, square, turned, ACTION, 0.58);
  // Both frames follow the same line. The narrower one must come second: it leaves 1.5 units of
  // ink visible on either side.
  frameSquare(marks, square, turned, { width: 6, color: INK, alpha: 0.9, inset: 3 });
  frameSquare(marks, square, turned, { width: 3, color: ACTION, alpha: 1, inset: 3 });
}

/** A dot on empty squares, a ring around pieces that can be captured. */
export function markGoals(marks: Graphics, goals: readonly Goal[], turned: boolean): void {
  marks.clear();
  for (const { to, capture } of goals) {
    const { x, y } = cellCentre(GRID, spotOfSquare(to, turned));
    if (capture) {
      // The radius is about 27.5, and half of the line width adds 3.5, so the ring ends at 31 and
      // stays within the half cell of 32.
      marks.lineStyle(7, INK, 0.95).strokeCircle(x, y, 0.43 * CELL_SIZE);
      marks.lineStyle(3.5, ACTION, 1).strokeCircle(x, y, 0.43 * CELL_SIZE);
    } else {
      marks.fillStyle(INK, 0.9).fillCircle(x, y, 0.14 * CELL_SIZE);
      marks.lineStyle(2.5, ACTION, 1).strokeCircle(x, y, 0.14 * CELL_SIZE);
    }
  }
}

/** Marks where the dragged piece would land, or where a sent move goes. */
export function markTarget(
  marks: Graphics,
  square: string | null,
  turned: boolean,
  strength: "held" | "sent",
): void {
  marks.clear();
  if (!square) return;
  // The fill is weaker once the move has been sent, so the two stages look different.
  fillSquare(marks, square, turned, ACTION, strength === "held" ? 0.32 : 0.16);
  const inset = strength === "held" ? 2 : 3;
  frameSquare(marks, square, turned, { width: 3, color: ACTION, alpha: 0.95, inset });
}

function fillSquare(
  marks: Graphics,
  square: string,
  turned: boolean,
  color: number,
  alpha: number,
): void {
  const { x, y } = cellRect(GRID, spotOfSquare(square, turned));
  marks.fillStyle(color, alpha).fillRect(x, y, CELL_SIZE, CELL_SIZE);
}

function frameSquare(
  marks: Graphics,
  square: string,
  turned: boolean,
  { width, color, alpha, inset }: { width: number; color: number; alpha: number; inset: number },
): void {
  const { x, y } = cellRect(GRID, spotOfSquare(square, turned));
  // The inset is taken off at both ends: 2 leaves a side of 60 in a cell of 64.
  const side = CELL_SIZE - 2 * inset;
  marks.lineStyle(width, color, alpha).strokeRect(x + inset, y + inset, side, side);
}
