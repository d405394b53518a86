import { bestOverDeals } from "@/runtime/bots/deals";
import type { ScoredCandidate } from "@/runtime/bots/plausible";
import { shuffleFront } from "@/runtime/bots/shuffleFront";
import type { BotBudget } from "@/runtime/bots/strategy";
import { type CardIndex, cardIndex, DECK } from "../cards/cardIndex";
import type { CardCode } from "../cards/identity";
import { type Play, type Position, type Side, SUR_LIMIT, SUR_POINTS, sideOfSeat } from "./actions";
import { addToPile, captureIndexes, isJack, type Pile, pileOf, pileValue } from "./captures";
import { captureScore, layScore } from "./evaluation";

export interface SeatView extends Position {
  lastCaptureTeam: Side | null;
}

/** A simulated deal: all hands are known and played out greedily. */
interface CapturePlayout {
  hands: CardIndex[][];
  table: CardIndex[];
  piles: Pile[];
  surs: number[];
  /** By side: whether its score is too high to earn another sur. */
  nearTarget: boolean[];
  /** Cards in the stock. A playout ends with the current hands and deals no new ones. */
  stock: number;
  lastCapture: Side | null;
  turn: number;
}

interface IndexedPlay {
  card: CardIndex;
  capture: CardIndex[];
}

const MAX_PLAYS = 64;

/**
 * The play with the best average result for the seat's side, over many random deals of the unseen
 * cards. Null when the view is inconsistent or no playout finished.
 */
export function bestByPlayouts(
  view: SeatView,
  seat: number,
  plays: readonly ScoredCandidate<Play>[],
  deals: number,
  budget: BotBudget,
): Play | null {
  const known = knowledgeOf(view, seat);
  const candidates = plays.map(({ candidate: play, score }) => ({
    play,
    score,
    card: cardIndex(play.card),
    capture: play.capture.map(cardIndex),
  }));
  if (!known || candidates.some(({ card }) => !known.mine.includes(card))) return null;
  const piles = view.captured.map(pileOf);
  const table = view.table.map(cardIndex);
  const nearTarget = view.scores.map((score) => score >= SUR_LIMIT);

  const deal = () => dealHands(known, seat, budget.random);
  const best = bestOverDeals(candidates, deals, budget, deal, (hands, candidate) => {
    const playout: CapturePlayout = {
      hands: hands.map((hand) => [...hand]),
      table: [...table],
      piles: piles.map((pile) => ({ ...pile })),
      surs: [...view.surs],
      nearTarget,
      stock: view.deckCount,
      lastCapture: view.lastCaptureTeam,
      turn: seat,
    };
    applyPlay(playout, candidate);
    return marginAfter(playout, sideOfSeat(seat));
  });
  return best?.play ?? null;
}

interface SeatKnowledge {
  mine: CardIndex[];
  /** In other hands or in the stock. */
  unseen: CardIndex[];
  /** Cards in each hand, by seat. */
  sizes: number[];
}

/**
 * Opponents who have already played in this lap hold one card less; their number follows from the
 * count of unseen cards. Null when the counts don't fit.
 */
function knowledgeOf(view: SeatView, seat: number): SeatKnowledge | null {
  const seats = view.players.length;
  const mine = view.hands[seat]!.map(cardIndex);
  const seen = new Set([view.hands[seat]!, view.table, ...view.captured].flat());
  const unseen = DECK.flatMap((card, index) => (seen.has(card as CardCode) ? [] : [index]));
  const inHands = unseen.length - view.deckCount;
  const played = (seats - 1) * mine.length - inHands;
  if (mine.length === 0 || played < 0 || played > seats - 1) return null;
  const sizes = view.players.map((_, other) => {
    const stepsBehind = (seat - other + seats) % seats;
    return stepsBehind >= 1 && stepsBehind <= played ? mine.length - 1 : mine.length;
  });
  return { mine, unseen, sizes };
}

function dealHands(
  { mine, unseen, sizes }: SeatKnowledge,
  seat: number,
  random: () => number,
): CardIndex[][] {
  const pool = [...unseen];
  const dealt = sizes.reduce((sum, size) => sum + size, 0) - mine.length;
  shuffleFront(pool, dealt, random);
  return sizes.map((size, other) => (other === seat ? mine : pool.splice(0, size)));
}

function applyPlay(playout: CapturePlayout, { card, capture }: IndexedPlay): void {
  const { hands, turn, piles, surs } = playout;
  const side = sideOfSeat(turn);
  hands[turn]!.splice(hands[turn]!.indexOf(card), 1);
  playout.turn = (turn + 1) % hands.length;
  if (capture.length === 0) {
    playout.table.push(card);
    return;
  }
  const isSur = sweeps(playout, side, card, capture);
  playout.table = playout.table.filter((other) => !capture.includes(other));
  addToPile(piles[side]!, [card]);
  addToPile(piles[side]!, capture);
  playout.lastCapture = side;
  if (!isSur) return;
  if (surs[1 - side]! > 0) surs[1 - side]! -= 1;
  else surs[side]! += 1;
}

function sweeps(
  { table, stock, nearTarget }: CapturePlayout,
  side: Side,
  card: CardIndex,
  capture: readonly CardIndex[],
): boolean {
  return capture.length === table.length && !isJack(card) && stock > 0 && !nearTarget[side];
}

function greedyPlay(playout: CapturePlayout): IndexedPlay | null {
  const { hands, turn, table, piles } = playout;
  const side = sideOfSeat(turn);
  let best: IndexedPlay | null = null;
  let bestScore = -Infinity;
  const offer = (card: CardIndex, capture: CardIndex[], score: number) => {
    if (score > bestScore) [best, bestScore] = [{ card, capture }, score];
  };
  for (const card of hands[turn]!) {
    const sets = captureIndexes(card, table);
    if (sets.length === 0) offer(card, [], layScore(card, table.length === 0));
    for (const capture of sets) {
      const isSur = sweeps(playout, side, card, capture);
      offer(card, capture, captureScore(card, capture, piles[side]!, isSur));
    }
  }
  return best;
}

/** Plays the remaining hands; returns the side's lead in points. */
function marginAfter(playout: CapturePlayout, side: Side): number {
  for (let plays = 0; plays < MAX_PLAYS; plays++) {
    const play = greedyPlay(playout);
    if (!play) break;
    applyPlay(playout, play);
  }
  const { piles, surs, stock, lastCapture, table } = playout;
  if (stock === 0 && lastCapture !== null) addToPile(piles[lastCapture]!, table);
  const [first, second] = piles.map((pile, index) => pileValue(pile) + SUR_POINTS * surs[index]!);
  return side === 0 ? first! - second! : second! - first!;
}
