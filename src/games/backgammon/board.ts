import type { PlayerId } from "@/runtime/rules/state";

export const CHECKERS = 15;
export const POINTS = 24;
/** The last point of a seat's home board, in its own numbering. */
export const HOME = 6;
/** Where the checkers on the bar stand in a seat's own numbering: one step before its way begins. */
export const BAR_POINT = 25;

export type Seat = 0 | 1;
export type BarOrPoint = number | "bar";
export type OffOrPoint = number | "off";

/** One checker played with one die, on the board's own numbering. */
export interface BackgammonMove {
  from: BarOrPoint;
  to: OffOrPoint;
  die: number;
  /** An opposing checker that stood alone went to the bar. */
  hit: boolean;
}

/** What stands on the board, in the numbering of the first player, who moves from 24 to 1. */
export interface BackgammonBoard {
  players: PlayerId[];
  points: { owner: PlayerId | null; count: number }[];
  bar: Record<string, number>;
  borneOff: Record<string, number>;
}

/**
 * The board as one seat sees it: its checkers move down from 24 and leave below 1. The lists are
 * counts by point; their entries 0 and 25 stay 0.
 */
export interface SeatPosition {
  own: number[];
  opp: number[];
  bar: number;
  oppBar: number;
  off: number;
  oppOff: number;
}

/** A move in a seat's own numbering: from 25 for the bar, to 0 for a checker borne off. */
export interface SeatMove {
  from: number;
  to: number;
  die: number;
  hit: boolean;
}

/** A point's number in the other numbering, both ways. */
export function seatPoint(seat: Seat, point: number): number {
  return seat === 0 ? point : BAR_POINT - point;
}

export function toBoardMove(seat: Seat, { from, to, die, hit }: SeatMove): BackgammonMove {
  return {
    from: from === BAR_POINT ? "bar" : seatPoint(seat, from),
    to: to === 0 ? "off" : seatPoint(seat, to),
    die,
    hit,
  };
}

export function positionFor(board: BackgammonBoard, seat: Seat): SeatPosition {
  const { players, points, bar, borneOff } = board;
  const [mine, theirs] = [players[seat]!, players[1 - seat]!];
  const own = Array<number>(POINTS + 2).fill(0);
  const opp = Array<number>(POINTS + 2).fill(0);
  for (const [index, { owner, count }] of points.entries()) {
    if (owner !== null) (owner === mine ? own : opp)[seatPoint(seat, index + 1)] = count;
  }
  return {
    own,
    opp,
    bar: bar[mine] ?? 0,
    oppBar: bar[theirs] ?? 0,
    off: borneOff[mine] ?? 0,
    oppOff: borneOff[theirs] ?? 0,
  };
}

/** How far all of the seat's checkers still have to go. */
export function pipCount({ own, bar }: SeatPosition): number {
  return own.reduce((sum, count, point) => sum + count * point, BAR_POINT * bar);
}

/** The point of the checker that has the longest way to go; 0 when all are off. */
export function rearmost({ own, bar }: SeatPosition): number {
  if (bar > 0) return BAR_POINT;
  let point = POINTS;
  while (point > 0 && own[point] === 0) point--;
  return point;
}

/** Tells positions apart: plays that end in the same one are the same to everybody. */
export function positionKey({ own, opp, bar, off }: SeatPosition): string {
  return `${own}|${opp}|${bar}|${off}`;
}

/** The dice of a roll as they are played: a double counts four times. */
export function diceToPlay([first, second]: readonly [number, number]): number[] {
  return first === second ? [first, first, first, first] : [first, second];
}
