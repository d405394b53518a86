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
  return !host?.match.spectating && host?.match.myPlayerId === player;
}

/** Says who was wrong, and whether it counts as a mistake. */
export function mistakeText(table: Table, state: SudokuState, move: SudokuLastMove): string {
  const { player, standIn } = move;
  if (standIn) return table.text("ui.standInMiss", table.about(player));
  if (isSolo(table) || isMine(table, move)) return table.text("ui.wrong");
  const number = table.fmt();
  return table.text("ui.wrongBy", {
    name: table.isolatedName(player),
    n: number(state.mistakes[player]!),
    limit: number(state.mistakeLimit),
  });
}

/**
 * Describes the last move for screen readers. Contains the text of the notice, which is then not
 * announced again.
 */
export function lastMoveText(table: Table, state: SudokuState): string | null {
  const { lastMove } = state;
  if (!lastMove) return null;
  const { correct, standIn, player } = lastMove;
  const number = table.fmt();
  const facts = { ...table.about(player), digit: number(lastMove.digit) };
  const mine = isMine(table, lastMove) ? "Mine" : "";
  if (!correct) {
    const told = mistakeText(table, state, lastMove);
    return table.cellText("ui.a11y.lastWrong", lastMove, { ...facts, told });
  }
  if (standIn) return table.cellText("ui.a11y.lastStandInCorrect", lastMove, facts);
  const points = pointsOf(lastMove);
  const counted = { ...facts, count: points, n: number(points) };
  return table.cellText(`ui.a11y.lastCorrect${mine}`, lastMove, counted);
}

export function unitsText(table: Table, { units }: SudokuLastMove): string {
  const [a, b, c] = units.map((unit) => table.text(`ui.closed.${unit}`));
  return table.text(`ui.unitList.${["one", "two", "three"][units.length - 1]}`, { a, b, c });
}

/** Formats a duration as m:ss or h:mm:ss in localized digits. */
export function clockText(table: Table, ms: number): string {
  const number = table.fmt();
  const seconds = Math.floor(ms / 1000);
  const hours = Math.floor(seconds / 3600);
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60].map((part) =>
    String(part)
      .padStart(2, "0")
      .replace(/\d/g, (digit) => number(Number(digit))),
  );
  return [...(hours > 0 ? [number(hours)] : []), ...parts].join(":");
}
