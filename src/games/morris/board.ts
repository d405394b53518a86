import { fields, integer, listOf, nullOr, oneOf } from "@/core/checks";
import type { PlayerId } from "@/runtime/rules/state";

/** Shared by rules, bot and scene: 24 points on three nested squares. */

export type Color = "w" | "b";

/** A point's index, row by row from the top left. */
export type Point = number;

/** Indexed by point; null for an empty one. */
export type Board = readonly (Color | null)[];

export type Mill = readonly [Point, Point, Point];

/** All lines of three points that can form a mill: first the horizontal, then the vertical ones. */
export const MORRIS_MILLS: readonly Mill[] = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [9, 10, 11],
  [12, 13, 14],
  [15, 16, 17],
  [18, 19, 20],
  [21, 22, 23],
  [0, 9, 21],
  [3, 10, 18],
  [6, 11, 15],
  [1, 4, 7],
  [16, 19, 22],
  [8, 12, 17],
  [5, 13, 20],
  [2, 14, 23],
];

export const POINT_COUNT = 24;
export const POINTS: readonly Point[] = Array.from({ length: POINT_COUNT }, (_, point) => point);
export const MEN_PER_PLAYER = 9;
/** A player with fewer men has lost; a player with exactly three can fly. */
export const MIN_MEN = 3;

/** The game is a draw after this many moves (of both players together) without a mill. */
export const NO_PROGRESS_LIMIT = 60;

/** Pairs of adjacent points. */
export const EDGES: readonly (readonly [Point, Point])[] = MORRIS_MILLS.flatMap(([a, b, c]) => [
  [a, b] as const,
  [b, c] as const,
]);

export const MORRIS_NEIGHBOURS: readonly (readonly Point[])[] = POINTS.map((point) =>
  EDGES.filter((edge) => edge.includes(point))
    .map(([a, b]) => (a === point ? b : a))
    .sort((a, b) => a - b),
);

const MILLS_BY_POINT = POINTS.map((point) => MORRIS_MILLS.filter((mill) => mill.includes(point)));

export const isPoint = integer(0, POINT_COUNT - 1);

export const isBoard = listOf(nullOr(oneOf("w", "b")), POINT_COUNT);
export const areHands = fields({ w: integer(0, MEN_PER_PLAYER), b: integer(0, MEN_PER_PLAYER) });

export function colorOf(
  { players, whiteSeat }: { players: readonly PlayerId[]; whiteSeat: number },
  player: PlayerId,
): Color {
  return player === players[whiteSeat] ? "w" : "b";
}

export function rivalColor(color: Color): Color {
  return color === "w" ? "b" : "w";
}

export function countMen(board: Board, color: Color): number {
  let count = 0;
  for (let point = 0; point < POINT_COUNT; point++) if (board[point] === color) count += 1;
  return count;
}

export function canFly(board: Board, color: Color, inHand: number): boolean {
  return inHand === 0 && countMen(board, color) === MIN_MEN;
}

export function millsThrough(board: Board, point: Point, color: Color): Mill[] {
  return MILLS_BY_POINT[point]!.filter((mill) => isMill(board, mill, color));
}

export function isMill(board: Board, [a, b, c]: Mill, color: Color): boolean {
  return board[a] === color && board[b] === color && board[c] === color;
}

/** Men in a mill can be removed only if there are no others. */
export function removableMen(board: Board, color: Color): Point[] {
  const men = POINTS.filter((point) => board[point] === color);
  const free = men.filter((point) => millsThrough(board, point, color).length === 0);
  return free.length > 0 ? free : men;
}

export function emptyPoints(board: Board): Point[] {
  return POINTS.filter((point) => board[point] === null);
}

export function manMoves(
  board: Board,
  color: Color,
  flying: boolean,
): { from: Point; to: Point }[] {
  const anywhere = flying ? emptyPoints(board) : [];
  const moves: { from: Point; to: Point }[] = [];
  for (let from = 0; from < POINT_COUNT; from++) {
    if (board[from] !== color) continue;
    for (const to of flying ? anywhere : MORRIS_NEIGHBOURS[from]!) {
      if (board[to] === null) moves.push({ from, to });
    }
  }
  return moves;
}

export function withPlaced(board: Board, point: Point, color: Color): Board {
  return withMan(board, point, color);
}

export function withMoved(board: Board, from: Point, to: Point): Board {
  return withMan(withMan(board, to, board[from]!), from, null);
}

export function withRemoved(board: Board, point: Point): Board {
  return withMan(board, point, null);
}

function withMan(board: Board, point: Point, man: Color | null): Board {
  const changed = board.slice();
  changed[point] = man;
  return changed;
}
