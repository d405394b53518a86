/** Suit and rank, from "S2" to "C14". */
export type CardCode = string;

/** Spades, hearts, diamonds, clubs. */
export type Suit = "S" | "H" | "D" | "C";

/** The order of the deck and of every list of suits. */
export const SUITS: readonly Suit[] = ["S", "H", "D", "C"];

export const SUIT_SYMBOLS: Record<Suit, string> = { S: "♠", H: "♥", D: "♦", C: "♣" };

export const JACK = 11;
export const QUEEN = 12;
export const KING = 13;
export const ACE = 14;

const LOWEST_RANK = 2;
export const DECK_SIZE = 52;
const RANK_LABELS: Record<number, string> = { [JACK]: "J", [QUEEN]: "Q", [KING]: "K", [ACE]: "A" };

export function isCardCode(value: unknown): value is CardCode {
  return typeof value === "string" && /^[SHDC]([2-9]|1[0-4])$/.test(value);
}

export function isCardList(value: unknown): value is CardCode[] {
  return Array.isArray(value) && value.every(isCardCode);
}

export function isSuit(value: unknown): value is Suit {
  return SUITS.includes(value as Suit);
}

/** Spades for an invalid card, so that an empty trick also has a suit. */
export function suitOf(card: CardCode): Suit {
  const suit = card.charAt(0);
  return isSuit(suit) ? suit : "S";
}

/** From 2 to 14; the ace is 14. */
export function rankOf(card: CardCode): number {
  return Number(card.slice(1));
}

export function isRedSuit(suit: Suit): boolean {
  return suit === "H" || suit === "D";
}

export function rankLabel(rank: number): string {
  return RANK_LABELS[rank] ?? `${rank}`;
}

/** In order, not shuffled. */
export function fullDeck(): CardCode[] {
  const ranks = Array.from({ length: ACE - LOWEST_RANK + 1 }, (_, index) => LOWEST_RANK + index);
  return SUITS.flatMap((suit) => ranks.map((rank) => `${suit}${rank}`));
}

/** All 52 cards, each exactly once. */
export function isWholeDeck(cards: readonly unknown[]): boolean {
  return cards.length === DECK_SIZE && cards.every(isCardCode) && new Set(cards).size === DECK_SIZE;
}

export interface HandReconciliation {
  hand: CardCode[];
  /** The hand doesn't have the expected length: request the state again. */
  stale: boolean;
}

/**
 * Returns the viewer's hand after an update. If the update came without cards, it is the held hand
 * without the cards that have been played.
 */
export function reconcileHand(
  held: readonly CardCode[],
  shown: readonly CardCode[],
  gone: readonly CardCode[],
  expected: number,
): HandReconciliation {
  if (shown.length === 0 && expected === 0) return { hand: [], stale: false };
  const hand = shown.length > 0 ? [...shown] : held.filter((card) => !gone.includes(card));
  return { hand, stale: hand.length !== expected };
}
