import { cornerOf, targetOf } from "../board";
import type { LudoState } from "../rules";
import { BOARD_SIZE, pieceSpot } from "./layout";
import type { Table } from "./words";

type Band = "top" | "middle" | "bottom";

/** The part of the board's height that a notice covers, as fractions. */
const COVERED = { top: [0.08, 0.3], bottom: [0.68, 0.92] } as const;
/** Top edge of a notice as a fraction of the board's height; null is the default place. */
const BEGINS = { top: null, middle: 0.44, bottom: 0.72 };

/**
 * Places the next notice where it covers neither the movable pawns, nor their targets, nor the
 * given `heights` (fractions of the board's height).
 */
export function placeNotice(table: Table, heights: readonly number[] = []): void {
  const { state } = table;
  if (!state) return;
  const band = freeBand([...heights, ...(table.isOwnTurn(state) ? heightsOfMoves(state) : [])]);
  table.placeNotices(BEGINS[band]);
}

export function freeBand(heights: readonly number[]): Band {
  const isFree = ([from, to]: readonly [number, number]) =>
    !heights.some((height) => height >= from && height <= to);
  if (isFree(COVERED.top)) return "top";
  return isFree(COVERED.bottom) ? "bottom" : "middle";
}

function heightsOfMoves({ players, turn, pieces, dice, legalMoves }: LudoState): number[] {
  const corner = cornerOf(players.indexOf(turn!), players.length);
  return legalMoves.flatMap((piece) => {
    const position = pieces[turn!]![piece]!;
    return [position, targetOf(position, dice!)].map(
      (at) => pieceSpot(corner, at, piece).y / BOARD_SIZE,
    );
  });
}
