/*
 * Tests the two-player rules together with the card they score on. The cases build a state with
 * position, apply or validate a move, and compare the result with totals worked out by hand.
 * Several also pass states through readState, so scoring and the checks on saved games have to
 * agree.
 */
import { describe, expect, it } from "vitest";
import type { GameMove } from "@/runtime/rules/state";
import { type Category, cardTotal, categoryPoints, openCategories, type ScoreCard } from "./card";
import rules from "./rules";
import { cardWith, chance, position } from "./testPosition";

/**
 * Passed along with moves that draw no dice, namely records and refused moves.
 */
const random = chance();
const FIVE = { fiveKind: 50 } as const;
/** The highest possible card. */
const FULL: ScoreCard = {
  ones: 5,
  twos: 10,
  threes: 15,
  fours: 20,
  fives: 25,
  sixes: 30,
  threeKind: 30,
  fourKind: 30,
  fullHouse: 25,
  smallStraight: 30,
  largeStraight: 40,
  fiveKind: 50,
  chance: 30,
};

// Scored without a joker, which is why five fours give 0 as a full house.
it.each<[number[], Partial<Record<Category, number>>]>([
  [[2, 2, 3, 3, 3], { fullHouse: 25, threeKind: 13, fourKind: 0, twos: 4, chance: 13 }],
  [[4, 4, 4, 4, 4], { fullHouse: 0, fiveKind: 50, fourKind: 20, fours: 20 }],
  [[1, 2, 3, 4, 4], { smallStraight: 30, largeStraight: 0, fullHouse: 0 }],
  [[6, 4, 1, 5, 3], { smallStraight: 30, largeStraight: 0 }],
  [[2, 3, 4, 5, 6], { smallStraight: 30, largeStraight: 40, ones: 0 }],
])("scores %j", (dice, points) => {
  for (const [category, expected] of Object.entries(points)) {
    expect(categoryPoints(dice, category as Category), category).toBe(expected);
  }
});

describe("five of a kind once more", () => {
  const threes = [3, 3, 3, 3, 3];
  // Fills every lower box except fullHouse and fiveKind. With threes used as well, a joker may go
  // only to fullHouse, although other upper boxes are still open.
  const lower = { threeKind: 5, fourKind: 5, smallStraight: 30, largeStraight: 0, chance: 9 };
  it.each<[string, Partial<ScoreCard>, string[]]>([
    ["goes to its own number", FIVE, ["threes"]],
    ["then to any pattern", { ...FIVE, ...lower, threes: 9 }, ["fullHouse"]],
    [
      "then to other numbers, for nothing",
      { ...FIVE, ...lower, fullHouse: 25, threes: 9, twos: 4, ones: 1, fives: 10 },
      ["fours", "sixes"],
    ],
  ])("%s", (_name, card, open) => {
    expect(openCategories(cardWith(card), threes)).toEqual(open);
  });

  it("must be recorded at once, and earns a bonus", () => {
    const state = position(
      [
        { ...FIVE, threes: 9 },
        { ones: 1, twos: 2 },
      ],
      threes,
    );
    expect(() => rules.validateMove(state, 1, { type: "roll", keepMask: 0 })).toThrow("must_score");
    // The threes box is used, so the joker may go to any open lower box, and counts as a large
    // straight although the dice show none.
    const next = rules.applyMove(state, 1, { type: "score", category: "largeStraight" }, random);
    expect(next.lastScore).toMatchObject({ points: 40, fiveKindBonus: 100 });
    // 199 is 50 + 9 + 40 for the boxes and 100 for the bonus.
    expect(next).toMatchObject({ scores: { 1: 199 }, fiveKindBonuses: { 1: 1 }, turn: 2 });
    expect(rules.readState(next)).toEqual(next);
    // A stored score has to equal the total derived from the card and its bonuses.
    expect(rules.readState({ ...next, scores: { ...next.scores, 1: 99 } })).toBeNull();
  });

  it("is worth nothing special if the first one was recorded as zero", () => {
    // Only fiveKind is filled, so 12 of the 13 categories stay open and threes isn't forced.
    expect(openCategories(cardWith({ fiveKind: 0 }), threes)).toHaveLength(12);
  });
});

it("rolls only dice that aren't held, from left to right", () => {
  // A mask of 5 is binary 101, which holds places 0 and 2; places 1, 3 and 4 are rolled.
  const before = position([{}, {}], [6, 1, 6, 2, 3]);
  const after = rules.applyMove(before, 1, { type: "roll", keepMask: 5 }, chance(9));
  // A second source with the same argument is expected to repeat the draws that the move used.
  const drawn = chance(9).dice(3);
  expect(after.dice).toEqual([6, drawn[0], 6, drawn[1], drawn[2]]);
  expect(after.lastRoll).toMatchObject({ rolled: [1, 3, 4], keepMask: 5, number: 2 });
});

it("adds the upper bonus once, with the entry that reaches 63", () => {
  // These add up to 45. Three sixes bring 18 more, which is exactly 63, and the bonus makes 98.
  const near = { ones: 3, twos: 6, threes: 9, fours: 12, fives: 15 };
  const state = position([near, near], [6, 6, 6, 1, 2]);
  const next = rules.applyMove(state, 1, { type: "score", category: "sixes" }, random);
  expect(next.lastScore).toMatchObject({ points: 18, upperBonus: 35 });
  expect(next.scores[1]).toBe(98);
  // The boxes hold 105 above and 235 below, the upper bonus adds 35, and twelve further fives of a
  // kind add 1200. Twelve is the limit because the first one takes a box of its own.
  expect(cardTotal(FULL, 12)).toBe(1575);
});

it.each<[string, number, number | "draw"]>([
  ["to the higher total", 30, 2],
  ["level", 6, "draw"],
])("ends with the last category, %s", (_name, points, winner) => {
  const { chance: _, ...open } = FULL;
  const opened = position([open, open], [1, 1, 1, 1, 2], 3);
  const second = { ...FULL, chance: points };
  // Player 2 started and has already filled the last box.
  const state = rules.readState({
    ...opened,
    openingSeat: 1,
    cards: { ...opened.cards, 2: second },
    scores: { ...opened.scores, 2: cardTotal(second, 0) },
    moveNumber: 25,
    moveSeq: 60,
  })!;
  // Player 1 records 1 + 1 + 1 + 1 + 2 = 6 in the last open box. That loses to a chance of 30 and
  // draws level with a chance of 6.
  const over = rules.applyMove(state, 1, { type: "score", category: "chance" }, random);
  expect(over).toMatchObject({ phase: "finished", turn: null, endReason: "complete", winner });
  expect(rules.checkResult(over).draw).toBe(winner === "draw");
});

describe("refusals", () => {
  // Before the first roll there is nothing to hold, so any mask but 0 is refused. After it, 31 is
  // refused because it would hold all five dice.
  const fresh = position([{}, {}]);
  const rolled = position([{ twos: 4 }, { ones: 1 }], [2, 2, 3, 4, 6]);
  it.each<[string, typeof fresh, object]>([
    ["invalid_keep", fresh, { type: "roll", keepMask: 4 }],
    ["invalid_keep", rolled, { type: "roll", keepMask: 31 }],
    ["invalid_keep", rolled, { type: "roll", keepMask: "0" }],
    ["must_score", { ...rolled, rolls: 3 }, { type: "roll", keepMask: 0 }],
    ["roll_first", fresh, { type: "score", category: "ones" }],
    ["invalid_category", rolled, { type: "score", category: "constructor" }],
    ["category_used", rolled, { type: "score", category: "twos" }],
    ["unknown_move", rolled, { type: "pass" }],
  ])("%s", (code, state, move) => {
    const refusal = `dicescore.errors.${code}`;
    // Both entry points are tested because applyMove has to refuse a bad move even when
    // validateMove wasn't called. The name "constructor" shows that categories are matched against
    // the list, not looked up as object properties.
    expect(() => rules.validateMove(state, 1, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, 1, move as GameMove, random)).toThrow(refusal);
  });
});

it.each<[string, object]>([
  ["a box that holds no such points", { cards: { 1: cardWith({ twos: 3 }), 2: cardWith({}) } }],
  ["a bonus that was never earned", { fiveKindBonuses: { 1: 1, 2: 0 } }],
  ["a turn that is not due", { turn: 2 }],
  ["a choice without dice", { phase: "choose" }],
])("refuses a save with %s", (_name, damage) => {
  // Each case overrides a field or two of a starting position, so the refusal comes from that
  // change.
  expect(rules.readState({ ...position([{}, {}]), ...damage })).toBeNull();
});
