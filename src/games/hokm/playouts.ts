import { shuffleFront } from "@/runtime/bots/shuffleFront";
import type { BotBudget } from "@/runtime/bots/strategy";
import { type CardCode, fullDeck, rankOf, SUITS, suitOf } from "../cards/identity";
import { type Voids, voidCount } from "./memory";
import { type HokmState, POINTS, TRICKS_TO_WIN } from "./rules";
import { nextSeat, otherTeam, SEATS, teamOfSeat } from "./tricks";

/** For each suit the ranks that are there, as the bits of a number: 0 is the two, 12 the ace. */
type Masks = number[];

interface Card {
  suit: number;
  bit: number;
}

type Play = Card & { seat: number };

/** A hand of tricks, played on quickly. */
interface HokmPlayout {
  /** By seat. */
  hands: Masks[];
  /** Played already. */
  gone: Masks;
  trump: number;
  trick: Play[];
  leader: number;
  /** Won, by team. */
  tricks: number[];
}

const FULL_SUIT = 2 ** 13 - 1;
const MOST_PLAYS = 60;
/** So often a deal is tried that gives nobody a suit which that seat lacks. */
const DEAL_ATTEMPTS = 8;
/** What a trick counts beside the points of the hand. */
const TRICK_VALUE = 0.05;

const cardOf = (code: CardCode): Card => ({
  suit: SUITS.indexOf(suitOf(code)),
  bit: rankOf(code) - 2,
});
const DECK: readonly CardCode[] = fullDeck();

/**
 * Deals the unseen cards again and again, as what is known of the others allows, and plays the hand out
 * after each candidate: what it brings the seat's team on average. Null when nothing could be dealt.
 */
export function averagePlayouts(
  state: HokmState,
  seat: number,
  candidates: readonly CardCode[],
  voids: Voids,
  deals: number,
  budget: BotBudget,
): number[] | null {
  const { hands, playedCards, trick, tricks, handSizes, trump } = state;
  const seen = new Set([...playedCards, ...hands[seat]!]);
  const unseen = DECK.filter((card) => !seen.has(card)).map(cardOf);
  const others = [1, 2, 3].map((steps) => nextSeat(seat, steps));
  const inHands = others.reduce((sum, other) => sum + (handSizes[other] ?? 0), 0);
  if (inHands !== unseen.length || trick.plays.length >= SEATS) return null;

  // Whoever can hold the fewest suits gets cards first.
  others.sort((a, b) => voidCount(voids, b) - voidCount(voids, a));
  const own = masksOf(hands[seat]!.map(cardOf));
  const gone = masksOf(playedCards.map(cardOf));
  const totals = candidates.map(() => 0);
  let done = 0;
  for (; done < deals && !budget.spend() && !budget.expired(); done++) {
    const dealt = dealUnseen(unseen, others, handSizes, voids, budget.random);
    dealt[seat] = own;
    for (const [index, candidate] of candidates.entries()) {
      const playout: HokmPlayout = {
        hands: dealt.map((masks) => [...masks]),
        gone: [...gone],
        trump: SUITS.indexOf(trump!),
        trick: trick.plays.map((play) => ({ ...cardOf(play.card), seat: play.seat })),
        leader: trick.leaderSeat,
        tricks: [...tricks],
      };
      playCard(playout, { ...cardOf(candidate), seat });
      totals[index]! += valueAfter(playout, seat, state.hakemSeat);
    }
  }
  return done > 0 ? totals.map((total) => total / done) : null;
}

function masksOf(cards: readonly Card[]): Masks {
  const masks = [0, 0, 0, 0];
  for (const { suit, bit } of cards) masks[suit]! |= 1 << bit;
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
    const mayHold = (seat: number, { suit }: Card) =>
      attempt === DEAL_ATTEMPTS || !voids[seat]!.has(SUITS[suit]!);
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
    const hand = new Set(pool.slice(0, size));
    hands[seat] = masksOf([...hand]);
    left = left.filter((card) => !hand.has(card));
  }
  return hands;
}

function playCard(playout: HokmPlayout, play: Play): void {
  const { hands, gone, trick, tricks } = playout;
  hands[play.seat]![play.suit]! &= ~(1 << play.bit);
  gone[play.suit]! |= 1 << play.bit;
  trick.push(play);
  if (trick.length < SEATS) return;
  const { seat } = holderOf(playout);
  tricks[teamOfSeat(seat)]! += 1;
  playout.leader = seat;
  playout.trick = [];
}

function holderOf({ trick, trump }: HokmPlayout): Play {
  return trick.reduce((best, play) => {
    const beats = play.suit === best.suit ? play.bit > best.bit : play.suit === trump;
    return beats ? play : best;
  });
}

/** The points that the hand brings the seat's team once it is played to its end. */
function valueAfter(playout: HokmPlayout, seat: number, hakemSeat: number): number {
  const { tricks } = playout;
  for (let plays = 0; plays < MOST_PLAYS && Math.max(...tricks) < TRICKS_TO_WIN; plays++) {
    const onTurn = nextSeat(playout.leader, playout.trick.length);
    const card = quickChoice(playout, onTurn);
    if (!card) break;
    playCard(playout, { ...card, seat: onTurn });
  }
  const team = teamOfSeat(seat);
  const [us, them] = [tricks[team]!, tricks[otherTeam(team)]!];
  const won = us >= TRICKS_TO_WIN;
  const loser = won ? otherTeam(team) : team;
  const isSwept = tricks[loser] === 0;
  const kot = teamOfSeat(hakemSeat) === loser ? POINTS.hakemKot : POINTS.kot;
  const points = isSwept ? kot : POINTS.hand;
  return (won ? points : -points) + TRICK_VALUE * (us - them);
}

const highest = (mask: number) => 31 - Math.clz32(mask);
const lowest = (mask: number) => highest(mask & -mask);
const above = (bit: number) => FULL_SUIT & ~((2 << bit) - 1);

/** One simple rule for everybody: win with the cheapest card, and waste nothing on a partner's trick. */
function quickChoice(playout: HokmPlayout, seat: number): Card | null {
  const { hands, gone, trump, trick } = playout;
  const hand = hands[seat]!;
  /** No card that could beat it is still out, as far as this seat can see. */
  const isMaster = ({ suit, bit }: Card) => (above(bit) & ~(gone[suit]! | hand[suit]!)) === 0;
  const cheapest = () => cheapestOf(hand, trump);

  if (trick.length === 0) {
    const best = hand.map((mask, suit): Card => ({ suit, bit: highest(mask) }));
    const trumpsOut = FULL_SUIT & ~(gone[trump]! | hand[trump]!);
    if (hand[trump] && trumpsOut && isMaster(best[trump]!)) return best[trump]!;
    const masters = best.filter((card) => hand[card.suit] && card.suit !== trump && isMaster(card));
    if (masters.length === 0) return cheapest();
    return masters.reduce((high, card) => (card.bit > high.bit ? card : high));
  }

  const holder = holderOf(playout);
  const led = trick[0]!.suit;
  const ofLed = hand[led]!;
  const isPartners = teamOfSeat(holder.seat) === teamOfSeat(seat);
  if (isPartners && (trick.length === SEATS - 1 || isMaster(holder))) {
    return ofLed ? { suit: led, bit: lowest(ofLed) } : cheapest();
  }
  if (ofLed) {
    const winning = holder.suit === led ? ofLed & above(holder.bit) : 0;
    return { suit: led, bit: lowest(winning || ofLed) };
  }
  const ruffs = holder.suit === trump ? hand[trump]! & above(holder.bit) : hand[trump]!;
  return ruffs ? { suit: trump, bit: lowest(ruffs) } : cheapest();
}

/** The lowest card that is no trump, else the lowest trump. */
function cheapestOf(hand: Masks, trump: number): Card | null {
  let best: Card | null = null;
  for (const [suit, mask] of hand.entries()) {
    if (!mask || suit === trump) continue;
    const bit = lowest(mask);
    if (!best || bit < best.bit) best = { suit, bit };
  }
  return best ?? (hand[trump] ? { suit: trump, bit: lowest(hand[trump]!) } : null);
}
