import { SPOTS } from "./board";
import { type Cells, cellBit, countCells, LINES } from "./lines";

export const WIN_SCORE = 1_000_000;
/**
 * The value of a line that only one player can complete, by its number of marks. The rival's lines
 * weigh more, because they must be blocked.
 */
const OWN_WEIGHTS = [0, 1, 12, 100, WIN_SCORE];
const RIVAL_WEIGHTS = [0, 1, 15, 130, WIN_SCORE];

const CENTRE_WEIGHTS = [
  [1, 1, 2, 1, 1],
  [1, 2, 3, 2, 1],
  [2, 3, 5, 3, 2],
  [1, 2, 3, 2, 1],
  [1, 1, 2, 1, 1],
];
const CENTRE_FACTOR = 2;

/** Cells grouped by weight; `value` is the score for each mark in the group. */
const CENTRE_RINGS = [...new Set(CENTRE_WEIGHTS.flat())].map((weight) => ({
  value: CENTRE_FACTOR * weight,
  cells: SPOTS.filter(({ row, col }) => CENTRE_WEIGHTS[row]![col] === weight)
    .map(cellBit)
    .reduce((ring, cell) => ring | cell, 0),
}));

/** Scores the position for the owner of `own`, without lookahead. */
export function evaluateBoard(own: Cells, rival: Cells): number {
  let score = 0;
  for (const line of LINES) {
    const [mine, theirs] = [own & line, rival & line];
    if (theirs === 0) score += OWN_WEIGHTS[countCells(mine)]!;
    else if (mine === 0) score -= RIVAL_WEIGHTS[countCells(theirs)]!;
  }
  for (const { value, cells } of CENTRE_RINGS) {
    score += value * (countCells(own & cells) - countCells(rival & cells));
  }
  return score;
}
