import { expect, it } from "vitest";
import type { HaftKhabisState } from "../rules";
import { moved, position } from "../testPosition";
import { moveEffects } from "./effects";
import { cardHeight, handLayout } from "./handLayout";

const flightsOf = (before: HaftKhabisState, after: HaftKhabisState) =>
  moveEffects(before, after).flights.map(({ player, card, delay }) => [player, card, delay]);

const hands = ["S7 S2 S3", "H5 H6", "D3 D4"];

it.each<[string, HaftKhabisState, [string, object?], unknown[]]>([
  [
    "a penalty",
    position({ hands }, { pendingDraw: 2 }),
    ["draw"],
    [
      [1, null, 0],
      [1, null, 170],
    ],
  ],
  [
    "a two",
    position({ hands }),
    ["S2", { target: 3 }],
    [
      [1, "S2", 0],
      [3, null, 360],
    ],
  ],
  [
    "a seven that ends the game",
    position({ hands: ["S7", "H5"] }),
    ["S7"],
    [
      [1, "S7", 0],
      [2, null, 360],
      [2, null, 530],
    ],
  ],
])("animates the cards of %s one after the other", (_, before, move, flights) => {
  expect(flightsOf(before, moved(before, move))).toEqual(flights);
});

it("animates nothing after missed moves or a resignation", () => {
  const before = position({ hands });
  const next = moved(before, ["S3"]);
  expect(flightsOf(before, moved(next, ["draw"]))).toEqual([]);
  expect(flightsOf(next, moved(next, ["resign"]))).toEqual([]);
});

it.each([
  [7, 350, 190],
  [7, 308, 66],
  [13, 304, 220],
  [13, 304, 160],
  [20, 304, 240],
])("arranges %i cards in %i by %i, large enough for a thumb", (count, width, height) => {
  const { columns, cardWidth, gap, step } = handLayout(count, width, height);
  expect(Math.min(cardWidth, step)).toBeGreaterThanOrEqual(44);
  expect(columns * (cardWidth + gap)).toBeLessThanOrEqual(width);
  expect(columns * Math.ceil(count / columns) - count).toBeLessThan(Math.ceil(count / columns));
  const rows = Math.ceil(count / columns);
  expect(cardHeight(cardWidth) + (rows - 1) * step).toBeLessThanOrEqual(height);
});
