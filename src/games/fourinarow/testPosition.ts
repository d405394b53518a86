import { openRandomStream } from "@/runtime/random";
import type { PlayerId } from "@/runtime/rules/state";
import { COLUMNS, EMPTY_BOARD, fourDrop } from "./board";
import rules, { type FourInARowState } from "./rules";

/** Plays discs into these columns (from 0) in turns, starting with red, which is player 1. */
export function position(drops: string, changes: Partial<FourInARowState> = {}): FourInARowState {
  const columns = [...drops].map(Number);
  const board = columns.reduce((b, column, n) => fourDrop(b, column, (n % 2) + 1), EMPTY_BOARD);
  return stateOf(board, { turn: (columns.length % 2) + 1, ...changes });
}

/**
 * A position from its rows, top to bottom; empty rows above can be omitted. R is player 1, who is
 * on turn.
 */
export function drawing(rows: string, changes: Partial<FourInARowState> = {}): FourInARowState {
  const discs: Record<string, PlayerId> = { R: 1, G: 2 };
  const drawn = rows.split(" ").map((row) => [...row].map((disc) => discs[disc] ?? null));
  const above = Array.from({ length: 6 - drawn.length }, () => Array(COLUMNS).fill(null));
  return stateOf([...above, ...drawn], changes);
}

function stateOf(board: FourInARowState["board"], changes: Partial<FourInARowState>) {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = rules.initialState([1, 2], {}, random);
  return rules.readState({ ...fresh, redSeat: 0, turn: 1, board, ...changes })!;
}
