/**
 * A piece's way, counted from its owner's start: the yard, 40 squares that everybody shares, three of
 * a lane of its own, home.
 */
export const YARD = -1;
export const START = 0;
export const TRACK_LENGTH = 40;
export const HOME = 43;

export const PIECE_COUNT = 4;
/** Only this roll brings a piece out of the yard, and every move with it earns another roll. */
export const ENTRY_ROLL = 6;

const SQUARES_A_SIDE = 10;

/** The corner where a seat's yard lies, clockwise from the upper left; two players face each other. */
export function cornerOf(seat: number, playerCount: number): number {
  return playerCount === 2 ? seat * 2 : seat;
}

export function isOnTrack(position: number): boolean {
  return position >= START && position < TRACK_LENGTH;
}

/** The shared square under a piece on the track: pieces of two players meet where it is the same. */
export function trackSquare(seat: number, position: number, playerCount: number): number {
  return (cornerOf(seat, playerCount) * SQUARES_A_SIDE + position) % TRACK_LENGTH;
}

/** Where a roll takes a piece; the yard's only way out is the start. */
export function targetOf(position: number, roll: number): number {
  return position === YARD ? START : position + roll;
}
