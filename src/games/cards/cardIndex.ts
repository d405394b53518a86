import { type CardCode, fullDeck } from "./identity";

/** A card as its place in the deck, 0 to 51: bots look it up in tables. */
export type CardIndex = number;

/** Every card by its index. */
export const DECK: readonly CardCode[] = fullDeck();

const INDEXES = new Map(DECK.map((card, index) => [card, index]));

/** −1 for what is no card. */
export function cardIndex(card: CardCode): CardIndex {
  return INDEXES.get(card) ?? -1;
}
