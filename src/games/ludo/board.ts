/**
 * Piece positions are counted from the owner's start: -1 in the yard, 40 shared squares, three
 * squares of the owner's lane, then home.
 */
export const YARD = -1;
export const START = 0;
export const TRACK_LENGTH = 40;
export const HOME = 43;

export const PIECE_COUNT = 4;
/** A piece leaves the yard only with this roll. Moving with it earns another roll. */
export const ENTRY_ROLL = 6;

const SQUARES_A_SIDE = 10;

/**
 * The corner of a seat's yard, clockwise from the upper left. Two players sit in opposite corners.
 */
export function cornerOf(seat: number, playerCount: number): number {
  return playerCount === 2 ? seat * 2 : seat;
}

export function isOnTrack(position: number): boolean {
  return position >= START && position < TRACK_LENGTH;
}

/** Converts a player's position to the index of the shared square, the same for all players. */
export function trackSquare(seat: number, position: number, playerCount: number): number {
  return (cornerOf(seat, playerCount) * SQUARES_A_SIDE + position) % TRACK_LENGTH;
}

export function targetOf(position: number, roll: number): number {
  return position === YARD ? START : position + roll;
}
