import { COLUMNS, FOUR_DIRECTIONS, fourInBounds, LINE_LENGTH, ROWS } from "./board";

/** Score of four in a row. */
export const FOUR_WIN_SCORE = 1_000_000;

/** Score of a window by its number of own discs, if it has no opposing ones. */
const OWN_WINDOW = [0, 2, 18, 260, FOUR_WIN_SCORE];
/** Higher than for own discs, because the opponent must be stopped. */
const RIVAL_WINDOW = [0, 2, 22, 320, FOUR_WIN_SCORE];

export const THREE_SCORE = OWN_WINDOW[3]!;
/** Bonus for each disc in the middle column, which is part of most lines. */
export const CENTRE_SCORE = 7;
export const CENTRE_COLUMN = 3;

/** All 69 runs of four cells, as indexes row × `COLUMNS` + column. */
export const FOUR_WINDOWS: readonly (readonly number[])[] = FOUR_DIRECTIONS.flatMap(
  ([down, right]) =>
    Array.from({ length: ROWS * COLUMNS }, (_, start) => start)
      .filter((start) => {
        const [row, column] = [Math.floor(start / COLUMNS), start % COLUMNS];
        const steps = LINE_LENGTH - 1;
        return fourInBounds(row + steps * down, column + steps * right);
      })
      .map((start) =>
        Array.from({ length: LINE_LENGTH }, (_, n) => start + n * (down * COLUMNS + right)),
      ),
);

/** For each cell, the indexes of its windows. */
export const WINDOWS_OF_CELL: readonly (readonly number[])[] = Array.from(
  { length: ROWS * COLUMNS },
  (_, cell) => FOUR_WINDOWS.flatMap((window, index) => (window.includes(cell) ? [index] : [])),
);

/** Score of a window at index `own discs × 5 + opposing discs`. */
export const WINDOW_PRICE = Int32Array.from({ length: 25 }, (_, index) => {
  const [own, rival] = [Math.floor(index / 5), index % 5];
  if (own > 0 && rival > 0) return 0;
  return own > 0 ? OWN_WINDOW[own]! : -RIVAL_WINDOW[rival]!;
});
