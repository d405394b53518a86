import {
  type Board,
  type Color,
  canFly,
  countMen,
  emptyPoints,
  MIN_MEN,
  MORRIS_NEIGHBOURS,
  manMoves,
  millsThrough,
  POINT_COUNT,
  type Point,
  removableMen,
  rivalColor,
  withMoved,
  withPlaced,
  withRemoved,
} from "./board";
import type { Hands, MorrisMove } from "./rules";

/** A position in the search. Closing a mill and removing a man are one move. */
export interface Node {
  board: Board;
  hands: Hands;
  /** The colour to move. */
  me: Color;
}

export interface Successor {
  action: MorrisMove;
  child: Node;
  /** The man removed by this move, or null. */
  removed: Point | null;
}

/** Returns all moves. Those that remove a man come first, which helps pruning. */
export function successorsOf({ board, hands, me }: Node): Successor[] {
  const rival = rivalColor(me);
  const taking: Successor[] = [];
  const quiet: Successor[] = [];
  const add = (action: MorrisMove, after: Board, inHand: Hands, at: Point) => {
    const child = (next: Board): Node => ({ board: next, hands: inHand, me: rival });
    const victims = millsThrough(after, at, me).length > 0 ? removableMen(after, rival) : [];
    for (const removed of victims) {
      taking.push({ action, child: child(withRemoved(after, removed)), removed });
    }
    if (victims.length === 0) quiet.push({ action, child: child(after), removed: null });
  };
  if (hands[me] > 0) {
    const left = me === "w" ? { w: hands.w - 1, b: hands.b } : { w: hands.w, b: hands.b - 1 };
    for (const point of emptyPoints(board)) {
      add({ type: "place", point }, withPlaced(board, point, me), left, point);
    }
  } else {
    for (const { from, to } of manMoves(board, me, canFly(board, me, 0))) {
      add({ type: "move", from, to }, withMoved(board, from, to), hands, to);
    }
  }
  return [...taking, ...quiet];
}

/** True if the colour has lost because it has only two men left. */
export function isReduced({ board, hands }: Node, color: Color): boolean {
  return hands[color] === 0 && countMen(board, color) < MIN_MEN;
}

export function cannotMove({ board, hands, me }: Node): boolean {
  if (hands[me] > 0 || canFly(board, me, 0)) return false;
  for (let point = 0; point < POINT_COUNT; point++) {
    if (board[point] !== me) continue;
    if (MORRIS_NEIGHBOURS[point]!.some((next) => board[next] === null)) return false;
  }
  return true;
}
