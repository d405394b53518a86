import { type CardIndex, cardIndex, DECK } from "../cards/cardIndex";
import { ACE, type CardCode, JACK, QUEEN, rankOf, suitOf } from "../cards/identity";

/** A number card captures cards that add up to this together with it. */
const CAPTURE_SUM = 11;

/** Number of clubs that earns a side `CLUB_POINTS` in a round. */
export const CLUBS_WANTED = 7;
export const CLUB_POINTS = 7;

export function cardValue(card: CardCode): number {
  const rank = rankOf(card);
  return rank === ACE ? 1 : rank;
}

// Indexed by `CardIndex`, because bots simulate thousands of rounds.
const VALUES: readonly number[] = DECK.map(cardValue);
export const POINTS: readonly number[] = DECK.map(pointsOf);
export const CLUBS: readonly number[] = DECK.map((card) => Number(suitOf(card) === "C"));
export const isJack = (card: CardIndex) => VALUES[card] === JACK;

function pointsOf(card: CardCode): number {
  if (card === "C2") return 2;
  if (card === "D10") return 3;
  const rank = rankOf(card);
  return rank === ACE || rank === JACK ? 1 : 0;
}

/**
 * Every set of table cards that the card can capture, in table order; empty when it captures
 * nothing.
 */
export function captureSets(card: CardCode, table: readonly CardCode[]): CardCode[][] {
  const sets = captureIndexes(cardIndex(card), table.map(cardIndex));
  return sets.map((set) => set.map((index) => DECK[index]!));
}

export function captureIndexes(card: CardIndex, table: readonly CardIndex[]): CardIndex[][] {
  const value = VALUES[card]!;
  if (value === JACK) {
    const taken = table.filter((other) => VALUES[other]! < QUEEN);
    return taken.length > 0 ? [taken] : [];
  }
  if (value > JACK) return table.filter((other) => VALUES[other] === value).map((other) => [other]);
  const sets: CardIndex[][] = [];
  collectSums(table, 0, CAPTURE_SUM - value, [], sets);
  return sets;
}

/** Collects all combinations that add up to `rest`; those with earlier cards come first. */
function collectSums(
  table: readonly CardIndex[],
  from: number,
  rest: number,
  chosen: CardIndex[],
  sets: CardIndex[][],
): void {
  if (rest === 0) {
    sets.push([...chosen]);
    return;
  }
  for (let place = from; place < table.length; place++) {
    const value = VALUES[table[place]!]!;
    // Also skips court cards: their value is always higher.
    if (value > rest) continue;
    chosen.push(table[place]!);
    collectSums(table, place + 1, rest - value, chosen, sets);
    chosen.pop();
  }
}

/** Every card of the deck that could capture from this table. */
export function capturingCards(table: readonly CardCode[]): CardIndex[] {
  const values = table.map(cardValue);
  // Bit n is set when some cards of the table add up to n.
  const sums = values.reduce((bits, value) => (value < JACK ? bits | (bits << value) : bits), 1);
  const canTake = VALUES.map((value) => {
    if (value === JACK) return values.some((other) => other < QUEEN);
    if (value > JACK) return values.includes(value);
    return ((sums >> (CAPTURE_SUM - value)) & 1) === 1;
  });
  return DECK.flatMap((_, card) => (canTake[card] ? [card] : []));
}

/** What counts for the score of a side's captured cards. */
export interface Pile {
  /** Without the bonus for clubs. */
  points: number;
  clubs: number;
}

export function pileOf(cards: readonly CardCode[]): Pile {
  const pile = { points: 0, clubs: 0 };
  addToPile(pile, cards.map(cardIndex));
  return pile;
}

export function addToPile(pile: Pile, cards: readonly CardIndex[]): void {
  for (const card of cards) {
    pile.points += POINTS[card]!;
    pile.clubs += CLUBS[card]!;
  }
}

export function pileValue({ points, clubs }: Pile): number {
  return clubs >= CLUBS_WANTED ? points + CLUB_POINTS : points;
}

/** Points of the cards as one side's pile, including the bonus for clubs. */
export function cardPoints(cards: readonly CardCode[]): number {
  return pileValue(pileOf(cards));
}

export function clubsIn(cards: readonly CardCode[]): number {
  return pileOf(cards).clubs;
}
