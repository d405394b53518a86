import type { PlayerId } from "@/runtime/rules/state";

export const CHECKERS = 15;
export const POINTS = 24;
/** A seat's home board is its own points 1 to 6. */
export const HOME = 6;
/** The bar in a seat's own numbering. */
export const BAR_POINT = 25;

export type Seat = 0 | 1;
export type BarOrPoint = number | "bar";
export type OffOrPoint = number | "off";

/** One checker moved by one die, in board numbering. */
export interface BackgammonMove {
  from: BarOrPoint;
  to: OffOrPoint;
  die: number;
  /** The move sends a lone opposing checker to the bar. */
  hit: boolean;
}

/** Points are in board numbering, which is seat 0's own: its checkers move from 24 to 1. */
export interface BackgammonBoard {
  players: PlayerId[];
  points: { owner: PlayerId | null; count: number }[];
  bar: Record<string, number>;
  borneOff: Record<string, number>;
}

/**
 * The board in a seat's own numbering: its checkers move from 24 down to 1, then off. `own` and
 * `opp` hold the number of checkers on each point; their indexes 0 and 25 are always 0.
 */
export interface SeatPosition {
  own: number[];
  opp: number[];
  bar: number;
  oppBar: number;
  off: number;
  oppOff: number;
}

/** A move in a seat's own numbering: `from` is 25 for the bar, `to` is 0 when bearing off. */
export interface SeatMove {
  from: number;
  to: number;
  die: number;
  hit: boolean;
}

/** Converts a point between board numbering and the seat's own, in either direction. */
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

/** Total distance that the seat's checkers still have to travel. */
export function pipCount({ own, bar }: SeatPosition): number {
  return own.reduce((sum, count, point) => sum + count * point, BAR_POINT * bar);
}

/** The own point of the checker farthest from home; 0 when all are borne off. */
export function rearmost({ own, bar }: SeatPosition): number {
  if (bar > 0) return BAR_POINT;
  let point = POINTS;
  while (point > 0 && own[point] === 0) point--;
  return point;
}

/** Unique among the positions that one turn can reach. */
export function positionKey({ own, opp, bar, off }: SeatPosition): string {
  return `${own}|${opp}|${bar}|${off}`;
}

/** The dice to play for a roll: a double is played four times. */
export function diceToPlay([first, second]: readonly [number, number]): number[] {
  return first === second ? [first, first, first, first] : [first, second];
}
