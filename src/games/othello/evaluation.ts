import { SPOTS } from "./board";
import {
  type Cells,
  countDiscs,
  mobility,
  type Side,
  SQUARES,
  squareOf,
  touchesEmpty,
} from "./searchBoard";

/** The score of a won game, to which the lead in discs is added. */
export const WIN_SCORE = 1_000_000;

/** The lower half is its mirror image. */
const UPPER_WEIGHTS = [
  [120, -20, 20, 5, 5, 20, -20, 120],
  [-20, -40, -5, -5, -5, -5, -40, -20],
  [20, -5, 15, 3, 3, 15, -5, 20],
  [5, -5, 3, 3, 3, 3, -5, 5],
];
/** The value of a disc on each square. */
const SQUARE_WEIGHTS: number[] = [];
for (const { row, col } of SPOTS) {
  SQUARE_WEIGHTS[squareOf({ row, col })] = UPPER_WEIGHTS[Math.min(row, 7 - row)]![col]!;
}

/** Each corner with its three neighbours, which are bad squares while the corner is empty. */
const CORNERS = [0, 7].flatMap((row) =>
  [0, 7].map((col) => {
    const inward = { row: row === 0 ? 1 : 6, col: col === 0 ? 1 : 6 };
    const neighbours = [{ row, col: inward.col }, { row: inward.row, col }, inward];
    return { square: squareOf({ row, col }), neighbours: neighbours.map(squareOf) };
  }),
);

const FACTORS = { corner: 801.724, neighbour: 382.026, mobility: 78.922, frontier: 74.396 };
const SQUARE_FACTOR = 10;

/** The number of discs matters little until near the end. */
function discWeight(empty: number): number {
  if (empty > 44) return 5;
  return empty > 12 ? 25 : 120;
}

/** Scores the position for `side`, without lookahead. */
export function evaluateOthello(
  cells: Cells,
  side: Side,
  ownMobility = mobility(cells, side),
): number {
  let squares = 0;
  let [own, rival] = [0, 0];
  let [ownFrontier, rivalFrontier] = [0, 0];
  for (let index = 0; index < SQUARES.length; index++) {
    const square = SQUARES[index]!;
    const owner = cells[square];
    if (owner === 0) continue;
    const exposed = touchesEmpty(cells, square) ? 1 : 0;
    if (owner === side) {
      squares += SQUARE_WEIGHTS[square]!;
      own += 1;
      ownFrontier += exposed;
    } else {
      squares -= SQUARE_WEIGHTS[square]!;
      rival += 1;
      rivalFrontier += exposed;
    }
  }
  const lead = (square: number) => (cells[square] === 0 ? 0 : cells[square] === side ? 1 : -1);
  let corners = 0;
  let neighbours = 0;
  for (const corner of CORNERS) {
    corners += lead(corner.square);
    if (cells[corner.square] === 0)
      for (const square of corner.neighbours) neighbours += lead(square);
  }
  const score =
    FACTORS.corner * 25 * corners -
    FACTORS.neighbour * 12.5 * neighbours +
    FACTORS.mobility * ratio(ownMobility, mobility(cells, other(side))) -
    FACTORS.frontier * ratio(ownFrontier, rivalFrontier) +
    SQUARE_FACTOR * squares +
    discWeight(SQUARES.length - own - rival) * ratio(own, rival);
  return Math.round(score);
}

export function othelloTerminalScore(cells: Cells, side: Side): number {
  const lead = countDiscs(cells, side) - countDiscs(cells, other(side));
  return Math.sign(lead) * WIN_SCORE + lead;
}

export function other(side: Side): Side {
  return side === 1 ? 2 : 1;
}

function ratio(own: number, rival: number): number {
  return own + rival === 0 ? 0 : (100 * (own - rival)) / (own + rival);
}
