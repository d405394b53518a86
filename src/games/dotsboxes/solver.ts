import {
  across,
  type BoxIndex,
  capturable,
  closes,
  draw,
  type EdgeBoard,
  isSafe,
  type LineIndex,
  openEdges,
  openSides,
  rewind,
} from "./edgeBoard";

/** `score` is the number of boxes still won minus those still lost, with best play. */
export interface ScoredLine {
  line: LineIndex;
  score: number;
}

interface Solver {
  board: EdgeBoard;
  expired(): boolean;
  /** Scores of positions already searched. */
  memo: Map<string, number>;
  nodes: number;
}

/** With more safe lines, the search would take too long. */
const MAX_SAFE_LINES = 12;
const NODE_LIMIT = 60_000;
const NODES_PER_CLOCK_READ = 1024;

/** Thrown when the time or the limit on positions is reached. */
class SolverAbort extends Error {}

/**
 * Searches the rest of the game completely. Null when it is too early for that or takes too long.
 */
export function solveRoot(board: EdgeBoard, expired: () => boolean): ScoredLine[] | null {
  const solver: Solver = { board, expired, memo: new Map(), nodes: 0 };
  const depth = board.trail.length;
  try {
    const captures = capturable(board);
    if (captures.length > 0) return scoreCaptures(solver);
    const open = openEdges(board);
    const safe = open.filter((line) => isSafe(board, line));
    if (safe.length > MAX_SAFE_LINES) return null;
    return (safe.length > 0 ? safe : open).map((line) => ({
      line,
      score: lineScore(solver, line),
    }));
  } catch (error) {
    if (!(error instanceof SolverAbort)) throw error;
    rewind(board, depth);
    return null;
  }
}

/**
 * Taking all boxes is usually best. The exception: leaving the last two boxes of a chain, or four
 * of a loop, forces the opponent to open the next chain.
 */
function scoreCaptures(solver: Solver): ScoredLine[] {
  const { board } = solver;
  const depth = board.trail.length;
  const taken = takeAll(board);
  const safeLeft = openEdges(board).some((line) => isSafe(board, line));
  rewind(board, depth);
  const capture = openSides(board, taken[0]!)[0]!;
  if (!isGift(taken.length) || safeLeft) return [{ line: capture, score: 0 }];
  return [{ line: capture, score: taking(solver, 1) }, ...handBacks(solver, taken, 0)];
}

const isGift = (boxes: number) => boxes === 2 || boxes === 4;

/** Score for the player to move in a position without boxes to complete. */
function positionScore(solver: Solver): number {
  const { board, memo } = solver;
  const key = `${board.low},${board.high}`;
  const known = memo.get(key);
  if (known !== undefined) return known;
  solver.nodes += 1;
  const looksAtClock = solver.nodes % NODES_PER_CLOCK_READ === 0;
  if (solver.nodes > NODE_LIMIT || (looksAtClock && solver.expired())) throw new SolverAbort();

  const open = openEdges(board);
  const safe = open.filter((line) => isSafe(board, line));
  const most = boxesLeft(board);
  let best = open.length === 0 ? 0 : -Infinity;
  for (const line of safe.length > 0 ? safe : open) {
    best = Math.max(best, lineScore(solver, line));
    if (best >= most) break;
  }
  memo.set(key, best);
  return best;
}

/** Score of drawing a line that completes no box. */
function lineScore(solver: Solver, line: LineIndex): number {
  const { board } = solver;
  const depth = board.trail.length;
  draw(board, line);
  const score = capturable(board).length > 0 ? -taking(solver, 0) : -positionScore(solver);
  rewind(board, depth);
  return score;
}

/**
 * Score for a player who can complete boxes: takes all, or leaves a last group of 2 or 4 to the
 * opponent. Boxes are only left after at least `from` have been taken.
 */
function taking(solver: Solver, from: number): number {
  const { board } = solver;
  const depth = board.trail.length;
  const boxes = takeAll(board);
  let best = boxes.length + positionScore(solver);
  rewind(board, depth);
  for (let taken = 0; taken < boxes.length; ) {
    const left = boxes.slice(taken);
    if (taken >= from && isGift(left.length)) {
      for (const { score } of handBacks(solver, left, taken)) best = Math.max(best, score);
    }
    if (board.sides[left[0]!] !== 3) break;
    taken += draw(board, openSides(board, left[0]!)[0]!);
  }
  rewind(board, depth);
  return best;
}

/** Lines that leave all of these boxes to the opponent, who then has to open the next chain. */
function handBacks(solver: Solver, left: readonly BoxIndex[], taken: number): ScoredLine[] {
  const { board } = solver;
  const depth = board.trail.length;
  const lines = new Set(left.flatMap((box) => openSides(board, box)));
  const found: ScoredLine[] = [];
  for (const line of lines) {
    if (closes(board, line) > 0) continue;
    draw(board, line);
    const given = takeAll(board).length;
    if (given === left.length) found.push({ line, score: taken - given - positionScore(solver) });
    rewind(board, depth);
  }
  return found;
}

/** Completes all available boxes, shortest run first, and returns them in order. */
export function takeAll(board: EdgeBoard): BoxIndex[] {
  const taken: BoxIndex[] = [];
  let next = -1;
  for (;;) {
    const box = board.sides[next] === 3 ? next : shortestRun(board);
    if (box < 0) return taken;
    const line = openSides(board, box)[0]!;
    const neighbour = across(line, box);
    const both = draw(board, line) === 2;
    taken.push(box, ...(both ? [neighbour] : []));
    next = both ? -1 : neighbour;
  }
}

function shortestRun(board: EdgeBoard): BoxIndex {
  let best = -1;
  let least = Infinity;
  for (const box of capturable(board)) {
    const length = runLength(board, box);
    if (length >= least) continue;
    best = box;
    least = length;
  }
  return best;
}

/** Number of boxes that can be completed one after another, starting with this one. */
function runLength(board: EdgeBoard, start: BoxIndex): number {
  let length = 1;
  let box = start;
  let line = openSides(board, start)[0]!;
  while (length <= board.sides.length) {
    const next = across(line, box);
    if (next < 0) return length;
    if (board.sides[next] === 3) return length + 1;
    if (board.sides[next] !== 2) return length;
    length += 1;
    const onward = openSides(board, next).find((side) => side !== line);
    if (onward === undefined) return length;
    box = next;
    line = onward;
  }
  return length;
}

function boxesLeft({ sides }: EdgeBoard): number {
  let count = 0;
  for (let box = 0; box < sides.length; box++) if (sides[box]! < 4) count += 1;
  return count;
}
