import { COLUMNS, FOUR_DIRECTIONS, fourInBounds, LINE_LENGTH, ROWS } from "./board";

/** The score of four in a line, from the side that has it. */
export const FOUR_WIN_SCORE = 1_000_000;

/** What a window is worth by the discs in it, where the other side has none there. */
const OWN_WINDOW = [0, 2, 18, 260, FOUR_WIN_SCORE];
/** A rival's window weighs more: it must be stopped. */
const RIVAL_WINDOW = [0, 2, 22, 320, FOUR_WIN_SCORE];

/** What an own window of three is worth. */
export const THREE_SCORE = OWN_WINDOW[3]!;
/** A disc in the middle column can stand in most lines. */
export const CENTRE_SCORE = 7;
export const CENTRE_COLUMN = 3;

/** Each run of four cells that can win, as cell indexes row by row: 69 of them. */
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

/** For each cell, the windows that it belongs to. */
export const WINDOWS_OF_CELL: readonly (readonly number[])[] = Array.from(
  { length: ROWS * COLUMNS },
  (_, cell) => FOUR_WINDOWS.flatMap((window, index) => (window.includes(cell) ? [index] : [])),
);

/** The worth of a window at `own discs × 5 + rival's discs`. */
export const WINDOW_PRICE = Int32Array.from({ length: 25 }, (_, index) => {
  const [own, rival] = [Math.floor(index / 5), index % 5];
  if (own > 0 && rival > 0) return 0;
  return own > 0 ? OWN_WINDOW[own]! : -RIVAL_WINDOW[rival]!;
});
