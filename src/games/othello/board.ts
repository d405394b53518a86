import { cellAt, type GridDirection, type Marks, type Spot, spotsOf } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

export const SIZE = 8;

export type Board = Marks<PlayerId>;

/** A legal move with the discs that it flips. */
export type Placement = Spot & { flipped: Spot[] };

/** Row by row from the top left. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);

/** The order determines the order of flipped discs. */
export const OTHELLO_DIRECTIONS: readonly GridDirection[] = [
  [-1, -1],
  [-1, 0],
  [-1, 1],
  [0, -1],
  [0, 1],
  [1, -1],
  [1, 0],
  [1, 1],
];

function trappedIn(
  board: Board,
  { row, col }: Spot,
  [down, right]: GridDirection,
  player: PlayerId,
  opponent: PlayerId,
): number {
  let steps = 1;
  while (cellAt(board, row + steps * down, col + steps * right) === opponent) steps += 1;
  const closed = cellAt(board, row + steps * down, col + steps * right) === player;
  return closed ? steps - 1 : 0;
}

/** Returns the flipped discs direction by direction, each from the new disc outwards. */
export function othelloFlips(
  board: Board,
  spot: Spot,
  player: PlayerId,
  opponent: PlayerId,
): Spot[] {
  if (board[spot.row]?.[spot.col] !== null) return [];
  return OTHELLO_DIRECTIONS.flatMap(([down, right]) =>
    Array.from({ length: trappedIn(board, spot, [down, right], player, opponent) }, (_, index) => ({
      row: spot.row + (index + 1) * down,
      col: spot.col + (index + 1) * right,
    })),
  );
}

function isLegal(board: Board, spot: Spot, player: PlayerId, opponent: PlayerId): boolean {
  if (cellAt(board, spot.row, spot.col) !== null) return false;
  return OTHELLO_DIRECTIONS.some((way) => trappedIn(board, spot, way, player, opponent) > 0);
}

export function othelloLegalMoves(board: Board, player: PlayerId, opponent: PlayerId): Placement[] {
  return SPOTS.map((spot) => ({
    ...spot,
    flipped: othelloFlips(board, spot, player, opponent),
  })).filter(({ flipped }) => flipped.length > 0);
}

export function othelloHasMove(board: Board, player: PlayerId, opponent: PlayerId): boolean {
  return SPOTS.some((spot) => isLegal(board, spot, player, opponent));
}

/** Returns a new board with the disc placed and the captured discs flipped. */
export function othelloPlace(
  board: Board,
  { row, col, flipped }: Placement,
  player: PlayerId,
): Board {
  const rows = board.map((cells) => [...cells]);
  rows[row]![col] = player;
  for (const spot of flipped) rows[spot.row]![spot.col] = player;
  return rows;
}

export function othelloDiscCount(board: Board, player: PlayerId): number {
  return board.flat().filter((cell) => cell === player).length;
}

export function othelloEmptyCount(board: Board): number {
  return board.flat().filter((cell) => cell === null).length;
}

/** The square's name as on the board's edges, for example `c4`. */
export function squareName({ row, col }: Spot): string {
  return `${columnLetter(col)}${row + 1}`;
}

export function columnLetter(col: number): string {
  return "abcdefgh"[col] ?? "";
}
