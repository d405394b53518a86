import { BAR_POINT, HOME, positionKey, rearmost, type SeatMove, type SeatPosition } from "./board";

/*
 * A player must use as many dice as possible, and if only one of two can be used, the higher one.
 * Whether a step is legal therefore depends on the rest of the turn, so everything here searches
 * whole turns.
 */

/** A whole turn and the position after it. */
export interface Play {
  moves: SeatMove[];
  pos: SeatPosition;
}

/** Legal next steps: those that still allow the longest possible turn. */
export function allowedSeatMoves(position: SeatPosition, dice: readonly number[]): SeatMove[] {
  const most = longestPlay(position, dice);
  if (most === 0) return [];
  const moves = [...new Set(dice)].flatMap((die) =>
    singleDieMoves(position, die).filter(
      (move) => longestPlay(afterMove(position, move), withoutDie(dice, die)) === most - 1,
    ),
  );
  if (most > 1 || !areTwoDifferent(dice)) return moves;
  const higher = moves.filter(({ die }) => die === Math.max(...dice));
  return higher.length > 0 ? higher : moves;
}

/**
 * Every position in which a legal turn can end, each with one sequence of moves that leads there.
 */
export function endPositions(position: SeatPosition, dice: readonly number[]): Play[] {
  let best = 0;
  const plays = new Map<string, Play>();
  searchPlays(position, dice, (end, rank, steps) => {
    if (rank < best) return;
    if (rank > best) plays.clear();
    best = rank;
    const key = positionKey(end);
    if (!plays.has(key)) plays.set(key, { moves: replay(position, steps), pos: copyOf(end) });
  });
  return [...plays.values()];
}

/**
 * The legal end position with the highest `evaluate`; null when no die can be played. The position
 * passed to `evaluate` is reused: don't keep a reference to it.
 */
export function bestEndPosition(
  position: SeatPosition,
  dice: readonly number[],
  evaluate: (end: SeatPosition) => number,
): { pos: SeatPosition; value: number } | null {
  let best: { pos: SeatPosition; value: number; rank: number } | null = null;
  searchPlays(position, dice, (end, rank) => {
    if (best && rank < best.rank) return;
    const value = evaluate(end);
    if (!best || rank > best.rank || value > best.value) best = { pos: copyOf(end), value, rank };
  });
  return best;
}

export function afterMove(position: SeatPosition, { from, die }: SeatMove): SeatPosition {
  const next = copyOf(position);
  applyMove(next, from, die);
  return next;
}

export function withoutDie(dice: readonly number[], die: number): number[] {
  const index = dice.indexOf(die);
  return dice.filter((_, place) => place !== index);
}

type Steps = readonly { from: number; die: number }[];

/**
 * Calls `visit` for every play that can't be continued; the legal ones are those with the highest
 * `rank`. Bots run this thousands of times per decision, so it makes and undoes moves on one board
 * instead of copying it. `end` and `steps` are reused between calls.
 */
function searchPlays(
  position: SeatPosition,
  dice: readonly number[],
  visit: (end: SeatPosition, rank: number, steps: Steps) => void,
): void {
  const board = copyOf(position);
  const steps: { from: number; die: number }[] = [];
  const higher = areTwoDifferent(dice) ? Math.max(...dice) : null;
  const orders = higher === null ? [dice] : [dice, [...dice].reverse()];
  // With equal dice the order of the checkers doesn't matter: only try them from the rearmost to
  // the front.
  const isOrdered = orders.length === 1;

  function search(order: readonly number[], limit: number): void {
    const die = order[steps.length];
    let goesOn = false;
    if (die !== undefined) {
      const rear = rearmost(board);
      for (let from = Math.min(rear, limit); from > 0; from--) {
        if (!canMove(board, from, die, rear)) continue;
        goesOn = true;
        const hit = applyMove(board, from, die);
        steps.push({ from, die });
        search(order, isOrdered ? from : BAR_POINT);
        steps.pop();
        undoMove(board, from, die, hit);
      }
    }
    if (goesOn || steps.length === 0) return;
    const isHigherAlone = steps.length === 1 && steps[0]!.die === higher;
    visit(board, 2 * steps.length + (isHigherAlone ? 1 : 0), steps);
  }
  for (const order of orders) search(order, BAR_POINT);
}

function longestPlay(position: SeatPosition, dice: readonly number[]): number {
  let most = 0;
  searchPlays(position, dice, (_end, _rank, steps) => {
    most = Math.max(most, steps.length);
  });
  return most;
}

function singleDieMoves(position: SeatPosition, die: number): SeatMove[] {
  const rear = rearmost(position);
  const moves: SeatMove[] = [];
  for (let from = 1; from <= rear; from++) {
    if (canMove(position, from, die, rear)) moves.push(moveOf(position, from, die));
  }
  return moves;
}

function canMove({ own, opp }: SeatPosition, from: number, die: number, rear: number): boolean {
  // Checkers on the bar must enter first.
  if (rear === BAR_POINT ? from !== rear : own[from] === 0) return false;
  const to = from - die;
  if (to > 0) return opp[to]! < 2;
  // Bearing off needs all checkers at home, and the exact die or, from the rearmost point, a higher
  // one.
  return rear <= HOME && (to === 0 || from === rear);
}

function moveOf({ opp }: SeatPosition, from: number, die: number): SeatMove {
  const to = Math.max(0, from - die);
  return { from, to, die, hit: to > 0 && opp[to] === 1 };
}

/** Changes `board`; returns whether a checker was hit. */
function applyMove(board: SeatPosition, from: number, die: number): boolean {
  const to = from - die;
  if (from === BAR_POINT) board.bar -= 1;
  else board.own[from]! -= 1;
  if (to <= 0) {
    board.off += 1;
    return false;
  }
  board.own[to]! += 1;
  if (board.opp[to] !== 1) return false;
  board.opp[to] = 0;
  board.oppBar += 1;
  return true;
}

function undoMove(board: SeatPosition, from: number, die: number, hit: boolean): void {
  const to = from - die;
  if (from === BAR_POINT) board.bar += 1;
  else board.own[from]! += 1;
  if (to <= 0) {
    board.off -= 1;
    return;
  }
  board.own[to]! -= 1;
  if (!hit) return;
  board.opp[to] = 1;
  board.oppBar -= 1;
}

function replay(position: SeatPosition, steps: Steps): SeatMove[] {
  const board = copyOf(position);
  return steps.map(({ from, die }) => {
    const move = moveOf(board, from, die);
    applyMove(board, from, die);
    return move;
  });
}

function copyOf(position: SeatPosition): SeatPosition {
  return { ...position, own: position.own.slice(), opp: position.opp.slice() };
}

function areTwoDifferent(dice: readonly number[]): boolean {
  return dice.length === 2 && dice[0] !== dice[1];
}
