/*
 * Builds localized texts for the sudoku table and tells whether a game is solo and whose move was
 * the last. The functions keep no state: they read the table's host or the given state, and leave
 * wording and digits to the table's own text and format methods.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Fill } from "../board";
import { pointsOf, type SudokuLastMove, type SudokuState } from "../state";

export type Table = BaseGameModule<SudokuState>;

export const isSolo = ({ host }: Table) => host?.mode === "solo";

/** Returns a text that contains a cell's position and a digit. */
export function fillText(table: Table, key: string, fill: Fill): string {
  return table.cellText(key, fill, { digit: table.fmt()(fill.digit) });
}

export function cellsLeft(table: Table, { emptyCount }: SudokuState): string {
  return table.counted("ui.left", emptyCount);
}

/** True if this device's own player made the move; false on a shared device. */
export function isMine({ host }: Table, { player }: SudokuLastMove): boolean {
  // `myPlayerId` is null on a shared device and so equals no player; without a host the result is
  // false too.
  return !host?.match.spectating && host?.match.myPlayerId === player;
}

/** Describes the last move for screen readers. */
export function lastMoveText(table: Table, { lastMove }: SudokuState): string | null {
  if (!lastMove) return null;
  const { correct, standIn, player } = lastMove;
  const number = table.fmt();
  const facts = { ...table.about(player), digit: number(lastMove.digit) };
  const mine = isMine(table, lastMove) ? "Mine" : "";
  if (!correct) {
    const key = standIn ? "ui.a11y.lastStandInWrong" : `ui.a11y.lastWrong${mine}`;
    return table.cellText(key, lastMove, facts);
  }
  if (standIn) return table.cellText("ui.a11y.lastStandInCorrect", lastMove, facts);
  const points = pointsOf(lastMove);
  // `count` stays a plain number, while `n` has the localized digits to show.
  const counted = { ...facts, count: points, n: number(points) };
  return table.cellText(`ui.a11y.lastCorrect${mine}`, lastMove, counted);
}

export function unitsText(table: Table, { units }: SudokuLastMove): string {
  // Expects one to three units: with two, `c` is undefined, and with none no text key fits, so
  // `announceMove` checks for that first.
  const [a, b, c] = units.map((unit) => table.text(`ui.closed.${unit}`));
  return table.text(`ui.unitList.${["one", "two", "three"][units.length - 1]}`, { a, b, c });
}

/** Formats a duration as m:ss or h:mm:ss in localized digits. */
export function clockText(table: Table, ms: number): string {
  const number = table.fmt();
  const seconds = Math.floor(ms / 1000);
  const hours = Math.floor(seconds / 3600);
  // For 3,725,000 ms, 3725 seconds give 1 hour, 62 % 60 = 2 minutes and 5 seconds: 1:02:05. Digits
  // are replaced one by one because formatting the part as a number would drop the padding zero.
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60].map((part) =>
    String(part)
      .padStart(2, "0")
      .replace(/\d/g, (digit) => number(Number(digit))),
  );
  return [...(hours > 0 ? [number(hours)] : []), ...parts].join(":");
}
