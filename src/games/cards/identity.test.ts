import { expect, it } from "vitest";
import { fullDeck, isCardCode, reconcileHand, suitOf } from "./identity";

it("accepts exactly the 52 cards of a deck", () => {
  const deck = fullDeck();
  expect(new Set(deck).size).toBe(52);
  expect(deck.every(isCardCode)).toBe(true);
  expect([...deck.slice(0, 2), ...deck.slice(-2)]).toEqual(["S2", "S3", "C13", "C14"]);
  const others = ["S1", "S15", "S02", "s2", " S2", "S2 ", "S2\n", "X5", "", 12, null];
  expect(others.filter(isCardCode)).toEqual([]);
  expect([suitOf("X5"), suitOf("")]).toEqual(["S", "S"]);
});

it.each([
  ["takes the cards of an update", ["S2"], ["H5", "C9"], [], 2, ["H5", "C9"], false],
  ["notices that an update lacks some", [], ["H5", "C9"], [], 13, ["H5", "C9"], true],
  ["keeps what it held when none come", ["S2", "H5", "C9"], [], ["H5"], 2, ["S2", "C9"], false],
  ["notices a deal it has not seen", ["S2", "H5", "C9"], [], ["H5"], 3, ["S2", "C9"], true],
  ["has nothing to keep at first", [], [], [], 5, [], true],
  ["ends with an empty hand", ["S2"], [], [], 0, [], false],
])("%s", (_, held, shown, gone, expected, hand, stale) => {
  expect(reconcileHand(held, shown, gone, expected)).toEqual({ hand, stale });
});
