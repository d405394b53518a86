import { type CardCode, fullDeck } from "./identity";

/** A card's position in the deck, 0 to 51, for fast table look-ups in bots. */
export type CardIndex = number;

/** Indexed by `CardIndex`. */
export const DECK: readonly CardCode[] = fullDeck();

const INDEXES = new Map(DECK.map((card, index) => [card, index]));

/** Returns −1 for an invalid card. */
export function cardIndex(card: CardCode): CardIndex {
  return INDEXES.get(card) ?? -1;
}
