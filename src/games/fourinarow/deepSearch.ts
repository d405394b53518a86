import type { ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget } from "@/runtime/bots/strategy";
import {
  drop,
  evaluate,
  hasRoom,
  isFull,
  type SearchBoard,
  type Side,
  undo,
  winsAt,
} from "./searchBoard";
import { FOUR_WIN_SCORE } from "./windows";

/** Central columns first: they are usually best, and alpha-beta then prunes early. */
export const CENTRE_ORDER: readonly number[] = [3, 2, 4, 1, 5, 0, 6];

/** All scores are between −`SEARCH_INFINITY` and `SEARCH_INFINITY`. */
export const SEARCH_INFINITY = 4 * FOUR_WIN_SCORE;
/** Scores from here on mean a forced win, or a forced loss if negative. */
export const DECIDED_SCORE = FOUR_WIN_SCORE / 2;

/** With less than this share of the time left, a deeper search wouldn't finish. */
const MIN_TIME_SHARE = 0.25;

/**
 * Returns the columns with the scores of the deepest finished search, best first. Scores within
 * `tolerance` of the best are exact.
 */
export function deepenFour(
  board: SearchBoard,
  columns: readonly number[],
  maxDepth: number,
  tolerance: number,
  budget: BotBudget,
): ScoredCandidate<number>[] {
  const table = createTranspositions();
  const leastMs = budget.remainingMs() * MIN_TIME_SHARE;
  let scored: ScoredCandidate<number>[] = [];
  let order = columns;
  for (let depth = 1; depth <= maxDepth; depth++) {
    if (depth > 1 && budget.remainingMs() < leastMs) break;
    const found = rootScores(board, table, order, depth, tolerance, budget);
    if (budget.expired()) break;
    scored = found.sort((a, b) => b.score - a.score);
    order = scored.map(({ candidate }) => candidate);
    if (Math.abs(scored[0]!.score) >= DECIDED_SCORE) break;
  }
  return scored;
}

function rootScores(
  board: SearchBoard,
  table: Transpositions,
  columns: readonly number[],
  depth: number,
  tolerance: number,
  budget: BotBudget,
): ScoredCandidate<number>[] {
  const scored: ScoredCandidate<number>[] = [];
  let best = -SEARCH_INFINITY;
  for (const column of columns) {
    const floor = scored.length === 0 ? -SEARCH_INFINITY : best - tolerance;
    const won = drop(board, column, 1);
    const score = -negamaxFour(
      { board, table, budget },
      2,
      depth - 1,
      -SEARCH_INFINITY,
      -floor,
      won,
    );
    undo(board, column, 1);
    if (budget.expired()) break;
    scored.push({ candidate: column, score });
    best = Math.max(best, score);
  }
  return scored;
}

interface Searching {
  board: SearchBoard;
  table: Transpositions;
  budget: BotBudget;
}

/** Score for the side to move. `lastWon`: the previous disc completed four in a row. */
function negamaxFour(
  search: Searching,
  side: Side,
  depth: number,
  alpha: number,
  beta: number,
  lastWon: boolean,
): number {
  const { board, table, budget } = search;
  // An earlier win scores higher.
  if (lastWon) return -(FOUR_WIN_SCORE + depth);
  if (isFull(board)) return 0;
  if (budget.spend() || depth <= 0) return evaluate(board, side);

  const rival = (3 - side) as Side;
  let block = -1;
  for (const column of CENTRE_ORDER) {
    if (winsAt(board, column, side)) return FOUR_WIN_SCORE + depth - 1;
    if (block < 0 && winsAt(board, column, rival)) block = column;
  }
  const known = find(table, board);
  const settled = known < 0 ? null : settles(table, known, depth, alpha, beta);
  if (settled !== null) return settled;

  const order = block >= 0 ? [block] : orderFrom(known < 0 ? -1 : table.columns[known]!);
  let best = -SEARCH_INFINITY;
  let bestColumn = -1;
  let floor = alpha;
  for (const column of order) {
    if (!hasRoom(board, column)) continue;
    const won = drop(board, column, side);
    const score = -negamaxFour(search, rival, depth - 1, -beta, -floor, won);
    undo(board, column, side);
    if (score > best) {
      best = score;
      bestColumn = column;
    }
    floor = Math.max(floor, score);
    if (floor >= beta || budget.expired()) break;
  }
  // Don't store results of an interrupted search.
  if (!budget.expired()) {
    const bound = best <= alpha ? UPPER : best >= beta ? LOWER : EXACT;
    store(table, board, { depth, value: best, bound, column: bestColumn });
  }
  return best;
}

/** `CENTRE_ORDER`, but starting with the best column of an earlier search. */
const ORDERS = CENTRE_ORDER.map((_, first) => [
  first,
  ...CENTRE_ORDER.filter((column) => column !== first),
]);

function orderFrom(first: number): readonly number[] {
  return first < 0 ? CENTRE_ORDER : ORDERS[first]!;
}

const EXACT = 1;
const LOWER = 2;
const UPPER = 3;
const TABLE_SIZE = 65_536;

/** Cached search results for positions that different move orders reach. */
interface Transpositions {
  checks: Int32Array;
  values: Int32Array;
  depths: Int8Array;
  /** 0 for an empty slot. */
  bounds: Int8Array;
  columns: Int8Array;
}

function createTranspositions(): Transpositions {
  return {
    checks: new Int32Array(TABLE_SIZE),
    values: new Int32Array(TABLE_SIZE),
    depths: new Int8Array(TABLE_SIZE),
    bounds: new Int8Array(TABLE_SIZE),
    columns: new Int8Array(TABLE_SIZE),
  };
}

function find({ bounds, checks }: Transpositions, { slotWord, checkWord }: SearchBoard): number {
  const index = slotWord & (TABLE_SIZE - 1);
  return bounds[index] !== 0 && checks[index] === checkWord ? index : -1;
}

/** Returns the cached score if it is sufficient for this search, otherwise null. */
function settles(
  { depths, values, bounds }: Transpositions,
  index: number,
  depth: number,
  alpha: number,
  beta: number,
): number | null {
  if (depths[index] !== depth) return null;
  const [value, bound] = [values[index]!, bounds[index]];
  const known =
    bound === EXACT || (bound === LOWER && value >= beta) || (bound === UPPER && value <= alpha);
  return known ? value : null;
}

function store(
  table: Transpositions,
  { slotWord, checkWord }: SearchBoard,
  { depth, value, bound, column }: { depth: number; value: number; bound: number; column: number },
): void {
  const index = slotWord & (TABLE_SIZE - 1);
  table.checks[index] = checkWord;
  table.values[index] = value;
  table.depths[index] = depth;
  table.bounds[index] = bound;
  table.columns[index] = column;
}
