import type { PlayerId } from "@/runtime/rules/state";
import { type CardIndex, cardIndex, DECK } from "../cards/cardIndex";
import { ACE, JACK, SUITS, suitOf } from "../cards/identity";
import { type Action, cardScore, EIGHT, nextSeat, type Position, SEVEN, TWO } from "./actions";

/** What a weak bot may miss in one decision. */
export type Lapse = "threat" | "finish" | "call" | "catch";

export const CATCH_SCORE = 20_000;
/** The play empties the hand. */
export const OUT_SCORE = 10_000;
/** The player keeps the turn and can play the last card next. */
export const NEARLY_OUT_SCORE = 9000;
/** Drawing or passing. */
export const WAIT_SCORE = -100;
const MISSED_CATCH_SCORE = -200;
const WRONG_CALL_SCORE = -1000;

const SUIT_CARD = 2;
const FOLLOW_UP = 10;
/** Bonus for a card that stops an opponent who is nearly out. */
const HOLD_BACK = 45;
const NEARLY_OUT_CARDS = 2;
const UNKNOWN_HAND = 7;
const TARGET = { card: 3, most: 15 };
const BONUS: Record<number, number> = { [EIGHT]: 35, [JACK]: -24, [SEVEN]: 25, [ACE]: 15 };
const ACE_FOR_TWO = 35;

/** Indexed by `CardIndex`, because bots simulate many games. */
export const RANKS = DECK.map((_, index) => (index % 13) + TWO);
export const SUIT_OF = DECK.map((_, index) => Math.floor(index / 13));
export const POINTS = DECK.map(cardScore);
const BONUSES = RANKS.map((rank) => BONUS[rank] ?? 0);

/** What the score of a play depends on besides the hand. */
export interface Outlook {
  seats: number;
  /** Number of cards in the next player's hand. */
  nextHolds: number;
}

/**
 * Heuristic score of playing `card`. `suit` is the suit to follow after it, `targetHolds` the
 * number of cards of the player who draws for a two.
 */
export function playScore(
  hand: readonly CardIndex[],
  card: CardIndex,
  suit: number,
  { seats, nextHolds }: Outlook,
  targetHolds: number | null,
  lapses: ReadonlySet<Lapse> = NO_LAPSES,
): number {
  if (hand.length === 1) return OUT_SCORE;
  const rank = RANKS[card]!;
  const keepsTurn = rank === EIGHT || (rank === ACE && seats === 2);
  let ofSuit = 0;
  let canFollow = false;
  for (const other of hand) {
    if (other === card) continue;
    const fits = SUIT_OF[other] === suit;
    if (fits) ofSuit += 1;
    canFollow ||= fits || RANKS[other] === JACK || RANKS[other] === rank;
  }
  const followsUp = keepsTurn && canFollow;
  if (followsUp && hand.length === 2 && !lapses.has("finish")) return NEARLY_OUT_SCORE;
  let score = POINTS[card]! + SUIT_CARD * ofSuit;
  score += rank === ACE && seats === 2 ? ACE_FOR_TWO : BONUSES[card]!;
  if (followsUp) score += FOLLOW_UP;
  const holdsBack = rank === SEVEN || rank === ACE;
  if (holdsBack && nextHolds <= NEARLY_OUT_CARDS && !lapses.has("threat")) score += HOLD_BACK;
  if (targetHolds !== null) score += TARGET.card * Math.max(0, TARGET.most - targetHolds);
  return score;
}

const NO_LAPSES: ReadonlySet<Lapse> = new Set();

/** Heuristic score of any action. `lapses` is what the bot misses. */
export function scoreAction(
  state: Position,
  player: PlayerId,
  action: Action,
  lapses: ReadonlySet<Lapse> = NO_LAPSES,
): number {
  if (action.type === "catch_last_card") {
    return lapses.has("catch") ? MISSED_CATCH_SCORE : CATCH_SCORE;
  }
  if (action.type !== "play") return WAIT_SCORE;
  const { card, suit = suitOf(card), target, lastCard } = action;
  if (lastCard === lapses.has("call")) return WRONG_CALL_SCORE;
  const holds = (other: PlayerId) => state.handCounts[other] ?? UNKNOWN_HAND;
  return playScore(
    (state.secret[player] ?? []).map(cardIndex),
    cardIndex(card),
    SUITS.indexOf(suit),
    { seats: state.players.length, nextHolds: holds(nextSeat(state, player)) },
    target === undefined ? null : holds(target),
    lapses,
  );
}
