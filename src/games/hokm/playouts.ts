import { bestOverDeals } from "@/runtime/bots/deals";
import type { ScoredCandidate } from "@/runtime/bots/plausible";
import { shuffleFront } from "@/runtime/bots/shuffleFront";
import type { BotBudget } from "@/runtime/bots/strategy";
import { type CardCode, fullDeck, rankOf, SUITS, suitOf } from "../cards/identity";
import { type SeatView, type Voids, voidCount } from "./memory";
import { POINTS, TRICKS_TO_WIN } from "./rules";
import { nextSeat, otherTeam, SEATS, teamOfSeat } from "./tricks";

/** For each suit, a bit mask of ranks: bit 0 is the two, bit 12 the ace. */
type Masks = number[];

/** A suit index and a rank bit packed into one number, to keep playouts fast. */
type Card = number;

interface HokmPlayout {
  /** Indexed by seat. */
  hands: Masks[];
  /** Cards already played. */
  gone: Masks;
  trump: number;
  leader: number;
  /** Starts with the leader's card. */
  trick: Card[];
  /** Tricks won, indexed by team. */
  tricks: number[];
}

const FULL_SUIT = 2 ** 13 - 1;
const MAX_PLAYS = 60;
/** Deals tried that respect the known void suits; after that, a deal ignores them. */
const DEAL_ATTEMPTS = 8;
/** The value of a trick, relative to one point for the hand. */
const TRICK_VALUE = 0.05;
const NONE = -1;

const cardOf = (suit: number, bit: number): Card => suit * 16 + bit;
const suitIndex = (card: Card) => card >> 4;
const bitOf = (card: Card) => card & 15;
const readCard = (code: CardCode) => cardOf(SUITS.indexOf(suitOf(code)), rankOf(code) - 2);

const highest = (mask: number) => 31 - Math.clz32(mask);
const lowest = (mask: number) => highest(mask & -mask);
const above = (bit: number) => FULL_SUIT & ~((2 << bit) - 1);

/**
 * Deals the unseen cards repeatedly (respecting known voids), plays each deal to its end, and
 * returns the card with the best average for the seat's team. Returns null if no deal was possible.
 */
export function bestByPlayouts(
  state: SeatView,
  seat: number,
  candidates: readonly ScoredCandidate<CardCode>[],
  voids: Voids,
  deals: number,
  budget: BotBudget,
): CardCode | null {
  const { hands, playedCards, trick, tricks, handSizes, trump } = state;
  const seen = new Set([...playedCards, ...hands[seat]!]);
  const unseen = fullDeck()
    .filter((card) => !seen.has(card))
    .map(readCard);
  const others = [1, 2, 3].map((steps) => nextSeat(seat, steps));
  const inHands = others.reduce((sum, other) => sum + (handSizes[other] ?? 0), 0);
  if (inHands !== unseen.length || trick.plays.length >= SEATS) return null;

  // Deal first to the seats with the most void suits: they are the hardest to fill.
  others.sort((a, b) => voidCount(voids, b) - voidCount(voids, a));
  const own = masksOf(hands[seat]!.map(readCard));
  const gone = masksOf(playedCards.map(readCard));
  const onTrick = trick.plays.map(({ card }) => readCard(card));
  const deal = () => {
    const dealt = dealUnseen(unseen, others, handSizes, voids, budget.random);
    dealt[seat] = own;
    return dealt;
  };
  const best = bestOverDeals(candidates, deals, budget, deal, (dealt, { candidate }) => {
    const playout: HokmPlayout = {
      hands: dealt.map((masks) => [...masks]),
      gone: [...gone],
      trump: SUITS.indexOf(trump!),
      leader: trick.leaderSeat,
      trick: [...onTrick],
      tricks: [...tricks],
    };
    playCard(playout, seat, readCard(candidate));
    return valueAfter(playout, seat, state.hakemSeat);
  });
  return best?.candidate ?? null;
}

function masksOf(cards: readonly Card[]): Masks {
  const masks = [0, 0, 0, 0];
  for (const card of cards) masks[suitIndex(card)]! |= 1 << bitOf(card);
  return masks;
}

function dealUnseen(
  unseen: readonly Card[],
  others: readonly number[],
  sizes: readonly number[],
  voids: Voids,
  random: () => number,
): Masks[] {
  for (let attempt = 0; attempt <= DEAL_ATTEMPTS; attempt++) {
    const mayHold = (seat: number, card: Card) =>
      attempt === DEAL_ATTEMPTS || !voids[seat]!.has(SUITS[suitIndex(card)]!);
    const dealt = tryDeal(unseen, others, sizes, mayHold, random);
    if (dealt) return dealt;
  }
  return [];
}

function tryDeal(
  unseen: readonly Card[],
  others: readonly number[],
  sizes: readonly number[],
  mayHold: (seat: number, card: Card) => boolean,
  random: () => number,
): Masks[] | null {
  const hands: Masks[] = [];
  let left = unseen;
  for (const seat of others) {
    const size = sizes[seat]!;
    const pool = left.filter((card) => mayHold(seat, card));
    if (pool.length < size) return null;
    shuffleFront(pool, size, random);
    const masks = masksOf(pool.slice(0, size));
    hands[seat] = masks;
    left = left.filter((card) => !((masks[suitIndex(card)]! >> bitOf(card)) & 1));
  }
  return hands;
}

function playCard(playout: HokmPlayout, seat: number, card: Card): void {
  const { hands, gone, trick, tricks, leader } = playout;
  const [suit, bit] = [suitIndex(card), 1 << bitOf(card)];
  hands[seat]![suit]! &= ~bit;
  gone[suit]! |= bit;
  trick.push(card);
  if (trick.length < SEATS) return;
  const winner = nextSeat(leader, holderStep(playout));
  tricks[teamOfSeat(winner)]! += 1;
  playout.leader = winner;
  playout.trick = [];
}

/** Returns the winning card's distance from the leader, in seats. */
function holderStep({ trick, trump }: HokmPlayout): number {
  let best = 0;
  for (let step = 1; step < trick.length; step++) {
    const [card, holder] = [trick[step]!, trick[best]!];
    const sameSuit = suitIndex(card) === suitIndex(holder);
    if (sameSuit ? card > holder : suitIndex(card) === trump) best = step;
  }
  return best;
}

/** Plays the hand to its end and returns its value for the seat's team. */
function valueAfter(playout: HokmPlayout, seat: number, hakemSeat: number): number {
  const { tricks } = playout;
  for (
    let plays = 0;
    plays < MAX_PLAYS && Math.max(tricks[0]!, tricks[1]!) < TRICKS_TO_WIN;
    plays++
  ) {
    const onTurn = nextSeat(playout.leader, playout.trick.length);
    const card =
      playout.trick.length === 0 ? quickLead(playout, onTurn) : quickReply(playout, onTurn);
    if (card === NONE) break;
    playCard(playout, onTurn, card);
  }
  const team = teamOfSeat(seat);
  const [us, them] = [tricks[team]!, tricks[otherTeam(team)]!];
  const won = us >= TRICKS_TO_WIN;
  const loser = won ? otherTeam(team) : team;
  const kot = teamOfSeat(hakemSeat) === loser ? POINTS.hakemKot : POINTS.kot;
  const points = tricks[loser] === 0 ? kot : POINTS.hand;
  return (won ? points : -points) + TRICK_VALUE * (us - them);
}

/** True if every higher card of the suit has been played or is in this hand. */
function isMaster({ gone }: HokmPlayout, hand: Masks, suit: number, bit: number): boolean {
  return (above(bit) & ~(gone[suit]! | hand[suit]!)) === 0;
}

/** Draws trumps if it holds the highest one, else leads the highest sure winner. */
function quickLead(playout: HokmPlayout, seat: number): Card {
  const { hands, gone, trump } = playout;
  const hand = hands[seat]!;
  const trumps = hand[trump]!;
  const areTrumpsOut = (FULL_SUIT & ~(gone[trump]! | trumps)) !== 0;
  if (trumps && areTrumpsOut && isMaster(playout, hand, trump, highest(trumps))) {
    return cardOf(trump, highest(trumps));
  }
  let [best, bestBit] = [NONE, NONE];
  for (let suit = 0; suit < SUITS.length; suit++) {
    if (suit === trump || !hand[suit]) continue;
    const bit = highest(hand[suit]!);
    if (bit > bestBit && isMaster(playout, hand, suit, bit))
      [best, bestBit] = [cardOf(suit, bit), bit];
  }
  return best === NONE ? cheapest(hand, trump) : best;
}

/** Wins with the cheapest possible card, unless the partner's card is sure to win. */
function quickReply(playout: HokmPlayout, seat: number): Card {
  const { hands, trump, trick, leader } = playout;
  const hand = hands[seat]!;
  const step = holderStep(playout);
  const [held, heldBit] = [suitIndex(trick[step]!), bitOf(trick[step]!)];
  const led = suitIndex(trick[0]!);
  const ofLed = hand[led]!;
  const isPartners = teamOfSeat(nextSeat(leader, step)) === teamOfSeat(seat);
  if (isPartners && (trick.length === SEATS - 1 || isMaster(playout, hand, held, heldBit))) {
    return ofLed ? cardOf(led, lowest(ofLed)) : cheapest(hand, trump);
  }
  if (ofLed) {
    const winning = held === led ? ofLed & above(heldBit) : 0;
    return cardOf(led, lowest(winning || ofLed));
  }
  const ruffs = held === trump ? hand[trump]! & above(heldBit) : hand[trump]!;
  return ruffs ? cardOf(trump, lowest(ruffs)) : cheapest(hand, trump);
}

/** Returns the lowest non-trump card, or else the lowest trump. */
function cheapest(hand: Masks, trump: number): Card {
  let [best, bestBit] = [NONE, FULL_SUIT];
  for (let suit = 0; suit < SUITS.length; suit++) {
    if (suit === trump || !hand[suit]) continue;
    const bit = lowest(hand[suit]!);
    if (bit < bestBit) [best, bestBit] = [cardOf(suit, bit), bit];
  }
  return best === NONE && hand[trump] ? cardOf(trump, lowest(hand[trump]!)) : best;
}
