import {
  type Board,
  type Color,
  MORRIS_MILLS,
  MORRIS_NEIGHBOURS,
  POINT_COUNT,
  rivalColor,
} from "./board";
import type { Hands } from "./rules";

const MAN_SCORE = 100;
const MILL_SCORE = 22;
/** For two men on a line whose third point is empty. */
const OPEN_LINE_SCORE = 9;
/** For each empty point next to a man. */
const ROOM_SCORE = 3;

/** Scores the position for `me`, without lookahead. */
export function morrisEval(board: Board, hands: Hands, me: Color): number {
  const rival = rivalColor(me);
  let score = MAN_SCORE * (hands[me] - hands[rival]);
  for (let point = 0; point < POINT_COUNT; point++) {
    const man = board[point];
    if (man === null) continue;
    let worth = MAN_SCORE;
    for (const next of MORRIS_NEIGHBOURS[point]!) if (board[next] === null) worth += ROOM_SCORE;
    score += man === me ? worth : -worth;
  }
  for (const [a, b, c] of MORRIS_MILLS) {
    score += lineScore(board[a]!, board[b]!, board[c]!, me);
  }
  return score;
}

function lineScore(a: Color | null, b: Color | null, c: Color | null, me: Color): number {
  const owner = a ?? b;
  if (owner === null) return 0;
  const others = (a !== null && a !== owner) || (b !== null && b !== owner);
  if (others || (c !== null && c !== owner)) return 0;
  const men = (a ? 1 : 0) + (b ? 1 : 0) + (c ? 1 : 0);
  const worth = men === 3 ? MILL_SCORE : men === 2 ? OPEN_LINE_SCORE : 0;
  return owner === me ? worth : -worth;
}
