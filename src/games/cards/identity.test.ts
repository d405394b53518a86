/*
 * Checks which values count as cards, the order of the deck and how a held hand is combined with
 * an update.
 */
import { expect, it } from "vitest";
import { fullDeck, isCardCode, reconcileHand, suitOf } from "./identity";

it("accepts exactly the 52 cards of a deck", () => {
  const deck = fullDeck();
  expect(new Set(deck).size).toBe(52);
  expect(deck.every(isCardCode)).toBe(true);
  expect([...deck.slice(0, 2), ...deck.slice(-2)]).toEqual(["S2", "S3", "C13", "C14"]);
  // Near misses: ranks just outside 2 to 14, a leading zero, a lowercase suit, stray whitespace,
  // an unknown suit and values that aren't strings.
  const others = ["S1", "S15", "S02", "s2", " S2", "S2 ", "S2\n", "X5", "", 12, null];
  expect(others.filter(isCardCode)).toEqual([]);
  expect([suitOf("X5"), suitOf("")]).toEqual(["S", "S"]);
});

// Columns after the name: held, shown, gone, expected, then the resulting hand and `stale`. An
// empty `shown` falls back to the held cards.
it.each([
  ["uses the cards of an update", ["S2"], ["H5", "C9"], [], 2, ["H5", "C9"], false],
  ["reports missing cards in an update", [], ["H5", "C9"], [], 13, ["H5", "C9"], true],
  [
    "keeps the held cards if an update has none",
    ["S2", "H5", "C9"],
    [],
    ["H5"],
    2,
    ["S2", "C9"],
    false,
  ],
  ["reports missing cards after a new deal", ["S2", "H5", "C9"], [], ["H5"], 3, ["S2", "C9"], true],
  ["reports missing cards if none were held", [], [], [], 5, [], true],
  ["returns an empty hand at the end", ["S2"], [], [], 0, [], false],
])("%s", (_, held, shown, gone, expected, hand, stale) => {
  expect(reconcileHand(held, shown, gone, expected)).toEqual({ hand, stale });
});
