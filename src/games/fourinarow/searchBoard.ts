import { seededRandom } from "@/runtime/bots/budget";
import type { PlayerId } from "@/runtime/rules/state";
import { type Board, COLUMNS, fourCellAt, fourLandingRow, ROWS } from "./board";
import {
  CENTRE_COLUMN,
  CENTRE_SCORE,
  FOUR_WINDOWS,
  WINDOW_PRICE,
  WINDOWS_OF_CELL,
} from "./windows";

/** 1 is the bot. */
export type Side = 1 | 2;

/** Changed in place by `drop` and `undo`, so that a search doesn't copy boards. */
export interface SearchBoard {
  /** Landing row of each column; −1 when it is full. */
  next: Int8Array;
  /** For each window, the number of discs of side 1 and of side 2. */
  counts: Int8Array;
  filled: number;
  /** Static score for side 1 and for side 2. */
  forFirst: number;
  forSecond: number;
  /** Position hash: `slotWord` selects the cache slot, `checkWord` detects collisions. */
  slotWord: number;
  checkWord: number;
}

const CELLS = ROWS * COLUMNS;

/** Random words for the position hash: two for each cell and side. */
const HASH_WORDS = (() => {
  const random = seededRandom(252321830);
  return Int32Array.from({ length: CELLS * 4 }, () => Math.floor(random() * 2 ** 32) | 0);
})();

export function searchBoardOf(cells: Board, first: PlayerId, second: PlayerId): SearchBoard {
  const board: SearchBoard = {
    next: Int8Array.from({ length: COLUMNS }, (_, column) => fourLandingRow(cells, column) ?? -1),
    counts: new Int8Array(FOUR_WINDOWS.length * 2),
    filled: 0,
    forFirst: 0,
    forSecond: 0,
    slotWord: 0,
    checkWord: 0,
  };
  for (let cell = 0; cell < CELLS; cell++) {
    const owner = fourCellAt(cells, Math.floor(cell / COLUMNS), cell % COLUMNS);
    if (owner === null) continue;
    board.filled += 1;
    const side = owner === first ? 1 : owner === second ? 2 : null;
    if (side === null) continue;
    for (const window of WINDOWS_OF_CELL[cell]!) board.counts[window * 2 + side - 1]! += 1;
    countCentre(board, cell, side, 1);
    toggle(board, cell, side);
  }
  for (let window = 0; window < FOUR_WINDOWS.length; window++) countWindow(board, window, 1);
  return board;
}

export function evaluate(board: SearchBoard, side: Side): number {
  return side === 1 ? board.forFirst : board.forSecond;
}

export function isFull(board: SearchBoard): boolean {
  return board.filled === CELLS;
}

export function hasRoom(board: SearchBoard, column: number): boolean {
  return board.next[column]! >= 0;
}

/** Whether a disc in this column would complete four in a row. */
export function winsAt({ next, counts }: SearchBoard, column: number, side: Side): boolean {
  if (next[column]! < 0) return false;
  const windows = WINDOWS_OF_CELL[next[column]! * COLUMNS + column]!;
  for (let index = 0; index < windows.length; index++) {
    const window = windows[index]! * 2;
    if (counts[window + side - 1] === 3 && counts[window + 2 - side] === 0) return true;
  }
  return false;
}

/** The column must not be full. Returns true when the disc completes four in a row. */
export function drop(board: SearchBoard, column: number, side: Side): boolean {
  const cell = board.next[column]! * COLUMNS + column;
  board.next[column]! -= 1;
  board.filled += 1;
  countCentre(board, cell, side, 1);
  toggle(board, cell, side);
  const windows = WINDOWS_OF_CELL[cell]!;
  let won = false;
  for (let index = 0; index < windows.length; index++) {
    const window = windows[index]!;
    countWindow(board, window, -1);
    board.counts[window * 2 + side - 1]! += 1;
    countWindow(board, window, 1);
    if (board.counts[window * 2 + side - 1] === 4) won = true;
  }
  return won;
}

/** Removes the top disc of the column. */
export function undo(board: SearchBoard, column: number, side: Side): void {
  board.next[column]! += 1;
  board.filled -= 1;
  const cell = board.next[column]! * COLUMNS + column;
  countCentre(board, cell, side, -1);
  toggle(board, cell, side);
  const windows = WINDOWS_OF_CELL[cell]!;
  for (let index = 0; index < windows.length; index++) {
    const window = windows[index]!;
    countWindow(board, window, -1);
    board.counts[window * 2 + side - 1]! -= 1;
    countWindow(board, window, 1);
  }
}

function countWindow(board: SearchBoard, window: number, sign: 1 | -1): void {
  const [first, second] = [board.counts[window * 2]!, board.counts[window * 2 + 1]!];
  board.forFirst += sign * WINDOW_PRICE[first * 5 + second]!;
  board.forSecond += sign * WINDOW_PRICE[second * 5 + first]!;
}

function countCentre(board: SearchBoard, cell: number, side: Side, sign: 1 | -1): void {
  if (cell % COLUMNS !== CENTRE_COLUMN) return;
  const gain = (side === 1 ? sign : -sign) * CENTRE_SCORE;
  board.forFirst += gain;
  board.forSecond -= gain;
}

function toggle(board: SearchBoard, cell: number, side: Side): void {
  const word = (cell * 2 + side - 1) * 2;
  board.slotWord ^= HASH_WORDS[word]!;
  board.checkWord ^= HASH_WORDS[word + 1]!;
}
