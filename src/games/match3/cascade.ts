import type { RulesRandom } from "@/runtime/random";
import {
  type Board,
  boardMatches,
  CELLS,
  collapse,
  columnOf,
  KINDS,
  legalSwaps,
  multiplierOf,
  pointsOf,
  rowOf,
  SIDE,
  type Swap,
  swapped,
} from "./board";

/** One round of clearing, falling and refilling. */
export interface CascadeStep {
  /** Cleared cells, ascending. */
  removed: number[];
  /** After falling and refilling. */
  board: Board;
  /** Including the multiplier. */
  points: number;
  multiplier: number;
}

export interface Cascade {
  steps: CascadeStep[];
  points: number;
  /** The board for the next swap. */
  board: Board;
  /** All gems were dealt anew, because no swap was left or the cascade was too long. */
  refreshed: boolean;
}

const MAX_STEPS = 8;
const DEAL_ATTEMPTS = 9;
/** Fixed gems that guarantee a legal swap: cell 1 with the cell below it. */
const SURE_START: Readonly<Record<number, number>> = { 0: 0, 1: 1, 2: 0, [SIDE + 1]: 0 };

/** Has no lines, and at least one legal swap. */
export function freshBoard(random: RulesRandom): Board {
  for (let attempt = 1; attempt < DEAL_ATTEMPTS; attempt++) {
    const board = dealGems(random);
    if (legalSwaps(board).length > 0) return board;
  }
  return dealGems(random, SURE_START);
}

/**
 * Clears lines until none is left, or for `MAX_STEPS` steps. Deals a new board if there are still
 * lines then, or if no swap is possible.
 */
export function playSwap(board: Board, swap: Swap, random: RulesRandom): Cascade {
  const steps: CascadeStep[] = [];
  let settled: Board = swapped(board, swap);
  let matches = boardMatches(settled);
  while (matches.removed.length > 0 && steps.length < MAX_STEPS) {
    const { removed } = matches;
    settled = collapse(settled, removed, () => random.rollDie(KINDS) - 1);
    const step = steps.length + 1;
    const points = pointsOf(matches, step);
    steps.push({ removed, board: settled, points, multiplier: multiplierOf(step) });
    matches = boardMatches(settled);
  }
  const refreshed = matches.removed.length > 0 || legalSwaps(settled).length === 0;
  return {
    steps,
    refreshed,
    points: steps.reduce((sum, { points }) => sum + points, 0),
    board: refreshed ? freshBoard(random) : settled,
  };
}

function dealGems({ oneOf }: RulesRandom, fixed: Readonly<Record<number, number>> = {}): Board {
  const board: number[] = [];
  for (let cell = 0; cell < CELLS; cell++) board.push(fixed[cell] ?? oneOf(fittingKinds(board)));
  return board;
}

/** Kinds that complete no line on the next cell. */
function fittingKinds(board: Board): number[] {
  const cell = board.length;
  const ends = (behind: number, step: number) =>
    behind >= 2 && board[cell - step] === board[cell - 2 * step] ? board[cell - step] : null;
  const barred = [ends(columnOf(cell), 1), ends(rowOf(cell), SIDE)];
  return Array.from({ length: KINDS }, (_, kind) => kind).filter((kind) => !barred.includes(kind));
}
