/** All lengths are in board units. */
export const TRAY = { width: 400, height: 360 };
export const ROW = { left: 14, width: 372, height: 48, radius: 13 };
export const HOLE_RADIUS = 20;
/** Separates the pegs from the clue. */
export const DIVIDER_X = 303;
export const PEG_SIZE = 48;
export const MARK_SIZE = 18;

export const rowY = (row: number) => 38 + 56 * row;
export const holeX = (place: number) => 56 + 68 * place;

/** Clue marks form a 2 × 2 grid. */
export const markSpot = (row: number, mark: number) => ({
  x: 334 + 22 * (mark % 2),
  y: rowY(row) - 9 + 18 * Math.floor(mark / 2),
});
