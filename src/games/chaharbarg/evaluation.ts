import { type CardIndex, cardIndex } from "../cards/cardIndex";
import {
  type ChaharBargMove,
  makesSur,
  otherSide,
  type Play,
  type Position,
  projectedTotal,
  sideOfSeat,
} from "./actions";
import {
  addToPile,
  CLUBS,
  capturingCards,
  isJack,
  type Pile,
  POINTS,
  pileOf,
  pileValue,
} from "./captures";

/** Score of a claim that wins; negative for one that doesn't. */
export const CLAIM_SCORE = 100_000;

const LAY = { base: -50, point: -20, jack: -25, emptyTable: -15, club: -8 };
const CAPTURE = { point: 30, club: 12, card: 3, sur: 160, jack: -8 };
const EXPOSED_CARD = 2;

/** Heuristic score without search; higher is better for the seat's side. */
export function moveScore(state: Position, seat: number, action: ChaharBargMove): number {
  const score = carelessScore(state, seat, action);
  return action.type === "play" ? score - exposurePenalty(state, seat, action) : score;
}

/** Like `moveScore`, but ignores what the play allows the opponents to capture. */
export function carelessScore(state: Position, seat: number, action: ChaharBargMove): number {
  const side = sideOfSeat(seat);
  if (action.type !== "play") {
    const wins = projectedTotal(state, side) > projectedTotal(state, otherSide(side));
    return wins ? CLAIM_SCORE : -CLAIM_SCORE;
  }
  const card = cardIndex(action.card);
  if (action.capture.length === 0) return layScore(card, state.table.length === 0);
  const pile = pileOf(state.captured[side] ?? []);
  return captureScore(card, action.capture.map(cardIndex), pile, makesSur(state, side, action));
}

export function layScore(card: CardIndex, onEmptyTable: boolean): number {
  let score = LAY.base + LAY.point * POINTS[card]! + LAY.club * CLUBS[card]!;
  if (isJack(card)) score += LAY.jack;
  if (onEmptyTable) score += LAY.emptyTable;
  return score;
}

/** `pile` is what the side has captured before. */
export function captureScore(
  card: CardIndex,
  capture: readonly CardIndex[],
  pile: Pile,
  isSur: boolean,
): number {
  const after = { ...pile };
  addToPile(after, [card]);
  addToPile(after, capture);
  let score =
    CAPTURE.point * (pileValue(after) - pileValue(pile)) +
    CAPTURE.club * (after.clubs - pile.clubs) +
    CAPTURE.card * capture.length;
  if (isSur) score += CAPTURE.sur;
  if (isJack(card)) score += CAPTURE.jack;
  return score;
}

/** Penalty for each unseen card that could capture from the table after this play. */
function exposurePenalty(state: Position, seat: number, { card, capture }: Play): number {
  const { table, captured, hands } = state;
  const left =
    capture.length > 0 ? table.filter((other) => !capture.includes(other)) : [...table, card];
  const seen = new Set([table, hands[seat] ?? [], ...captured].flat().map(cardIndex));
  return EXPOSED_CARD * capturingCards(left).filter((other) => !seen.has(other)).length;
}
