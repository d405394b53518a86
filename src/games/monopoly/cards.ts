import type { DeckName } from "./state";

/** The effect of a card. Its text is `cards.<deck>.<index>`. */
export type CardEffect =
  | { type: "advance"; to: number }
  /** Moves to the next space of this kind, at a higher rent. */
  | { type: "next"; kind: "station" | "utility" }
  | { type: "back"; steps: number }
  | { type: "detain" }
  /** The player keeps the card, and can use it to leave detention. */
  | { type: "keep" }
  | { type: "receive"; amount: number }
  | { type: "pay"; amount: number }
  | { type: "repairs"; house: number; hotel: number }
  /** Pays each other player. If the amount is negative, they pay instead. */
  | { type: "payEach"; amount: number };

export const CARDS: Readonly<Record<DeckName, readonly CardEffect[]>> = {
  news: [
    { type: "advance", to: 0 },
    { type: "advance", to: 39 },
    { type: "advance", to: 24 },
    { type: "advance", to: 11 },
    { type: "next", kind: "station" },
    { type: "next", kind: "station" },
    { type: "next", kind: "utility" },
    { type: "advance", to: 5 },
    { type: "back", steps: 3 },
    { type: "detain" },
    { type: "keep" },
    { type: "receive", amount: 50 },
    { type: "receive", amount: 150 },
    { type: "pay", amount: 15 },
    { type: "repairs", house: 25, hotel: 100 },
    { type: "payEach", amount: 50 },
  ],
  fund: [
    { type: "advance", to: 0 },
    { type: "detain" },
    { type: "keep" },
    { type: "receive", amount: 200 },
    { type: "receive", amount: 50 },
    { type: "receive", amount: 100 },
    { type: "receive", amount: 20 },
    { type: "receive", amount: 100 },
    { type: "receive", amount: 25 },
    { type: "receive", amount: 10 },
    { type: "receive", amount: 100 },
    { type: "pay", amount: 50 },
    { type: "pay", amount: 100 },
    { type: "pay", amount: 50 },
    { type: "payEach", amount: -10 },
    { type: "repairs", house: 40, hotel: 115 },
  ],
};

/** By deck, the index of the card that players keep. */
export const KEPT_CARD: Readonly<Record<DeckName, number>> = {
  news: CARDS.news.findIndex(({ type }) => type === "keep"),
  fund: CARDS.fund.findIndex(({ type }) => type === "keep"),
};

export const DECK_SIZE = CARDS.news.length;
