/*
 * Checks the rules module through its public calls: opening, turns, endings, the cube, refusals
 * and saved states. Most tests build a state with `position`, apply one or two moves and match
 * only the fields that matter. Each side is written in its own numbering, so a second player's
 * point n is the first player's 25 − n. Dice that matter are scripted with `rolling`; elsewhere
 * the shared `random` is passed along. Several tests also send the resulting state through
 * `readState`, which ties the rules to the checks on saves.
 */
import { describe, expect, it } from "vitest";
import { makeRulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import type { BackgammonState, DicePair } from "./state";
import { chance, position, type Side } from "./testPosition";

const random = chance();
/** Rolls these dice in order, repeating them endlessly. */
const rolling = (...dice: number[]) => {
  // The callback gives a zero-based face, hence the `- 1`: a scripted 3 is passed on as 2 and
  // rolled as 3.
  let next = 0;
  return makeRulesRandom(() => dice[next++ % dice.length]! - 1);
};
const move = (from: unknown, to: unknown, die: unknown): GameMove => ({
  type: "move",
  from,
  to,
  die,
});
/**
 * Fifteen checkers worth 24 × 2 + 13 × 5 + 8 × 3 + 6 × 5 = 167 pips, the count expected for both
 * players below.
 */
const START: Side = { 24: 2, 13: 5, 8: 3, 6: 5 };
const cube = (changes: object) => ({
  cube: { enabled: true, value: 1, owner: null, pendingBy: null, ...changes },
});

describe("the opening", () => {
  it("starts with the player of the higher die, who plays both dice", () => {
    // The pair 3-3 is a tie and is rolled again. Then 2-5 gives the second seat the higher die, so
    // player 9 starts.
    const state = rules.initialState([7, 9], {}, rolling(3, 3, 2, 5));
    expect(state).toMatchObject({ turn: 9, phase: "move", remainingDice: [2, 5], lastRoll: null });
    expect(state.openingRoll).toEqual({ rolls: [2, 5], ties: [[3, 3]] });
    expect(state.pips).toEqual({ 7: 167, 9: 167 });
    // The second player's checkers move from 1 to 24.
    expect(state.allowedMoves).toContainEqual({ from: 1, to: 3, die: 2, hit: false });
  });

  it("has a limited number of rolls", () => {
    // Every pair is 4-4, so the limit on ties is reached and the second die is changed from 4 to
    // 3.
    const state = rules.initialState([7, 9], {}, rolling(4));
    expect(state.openingRoll.rolls).toEqual([4, 3]);
    expect(rules.readState(state)).toEqual(state);
    // One tie more than the limit makes the save unreadable, although the rest of the state is
    // valid.
    const ties = [...state.openingRoll.ties, [4, 4]];
    expect(rules.readState({ ...state, openingRoll: { rolls: [4, 3], ties } })).toBeNull();
  });
});

describe("a turn", () => {
  it("hits a checker, and ends when no die is left", () => {
    // The lone checker on the second player's 20 stands on the first player's 5, because 25 − 20 =
    // 5.
    const before = position([START, { 20: 1, 6: 14 }], [3, 1]);
    // The false `hit` sent by the client has no effect: the move is looked up by `from`, `to` and
    // `die`, and the stored one says that it hits.
    const hit = rules.applyMove(before, 1, { ...move(6, 5, 1), hit: false }, random);
    expect(hit).toMatchObject({ turn: 1, remainingDice: [3], bar: { 1: 0, 2: 1 }, moveSeq: 1 });
    expect(hit.lastMove).toEqual({ move: { from: 6, to: 5, die: 1, hit: true }, seat: 0 });
    // This plays the last die, so the same call also passes the turn and moves the finished roll
    // to `lastRoll`.
    const passed = rules.applyMove(hit, 1, move(8, 5, 3), random);
    expect(passed).toMatchObject({ turn: 2, phase: "roll", dice: null, moveNumber: 1 });
    expect(passed.lastRoll).toEqual({ dice: [3, 1], by: 1, noMove: false });
  });

  it("ends at once if the roll can't be played", () => {
    // Two or more checkers on each of the six home points block every entry from the bar, whatever
    // is rolled.
    const closed: Side = { 1: 2, 2: 2, 3: 2, 4: 2, 5: 2, 6: 5 };
    const barred = position([{ bar: 1, 6: 14 }, closed], null);
    const passed = rules.applyMove(barred, 1, { type: "roll" }, rolling(6, 2));
    // `moveSeq` stays 0 because no checker moved, while `moveNumber` counts the lost turn.
    expect(passed).toMatchObject({ turn: 2, phase: "roll", moveNumber: 1, moveSeq: 0 });
    expect(passed.lastRoll).toEqual({ dice: [6, 2], by: 1, noMove: true });
  });

  it("has four moves after a double", () => {
    const rolled = rules.applyMove(position([START, START], null), 1, { type: "roll" }, rolling(4));
    expect(rolled.remainingDice).toEqual([4, 4, 4, 4]);
  });
});

describe("the end", () => {
  // The cube stands at 2, so the scores are 2 × 1, 2 × 2 and 2 × 3. In the third case the loser's
  // 22 is the winner's 3, which lies in the winner's home.
  it.each<[string, Side, DicePair, string, number]>([
    ["normal", { 6: 14 }, [3, 1], "normal", 2],
    ["a gammon, with dice left", { 6: 15 }, [5, 5], "gammon", 4],
    ["a backgammon in the winner's home", { 6: 14, 22: 1 }, [3, 1], "backgammon", 6],
    ["a backgammon on the bar", { 6: 14, bar: 1 }, [3, 1], "backgammon", 6],
  ])("is %s", (_name, loser, dice, winType, score) => {
    const owned = cube({ value: 2, owner: 1 });
    const state = position([{ 1: 1 }, loser], dice, owned);
    // Destructuring takes the first legal action; one checker is left, so only one die can be
    // used.
    const [last] = rules.legalActions(state, 1) as GameMove[];
    // Both dice bear the checker off; the higher one must be used.
    expect(last).toEqual(move(1, "off", dice[0]));
    const won = rules.applyMove(state, 1, last!, random);
    expect(won).toMatchObject({ winner: 1, winType, score, endReason: "borne_off", turn: null });
    expect(rules.readState(won)).toEqual(won);
    // The score must equal the cube value times the factor of the win type, so one point more is
    // refused.
    expect(rules.readState({ ...won, score: score + 1 })).toBeNull();
  });

  it("is a single loss for a player who resigns, also out of turn", () => {
    // Player 2 has borne off nothing, which would be a gammon if the game were played out, but
    // resigning counts as a normal loss. It is player 1's turn.
    const state = position([{ 1: 1 }, { 6: 15 }], [3, 1]);
    const left = rules.applyMove(state, 2, { type: "resign" }, random);
    expect(left).toMatchObject({ winner: 1, winType: "normal", score: 1, endReason: "resign" });
    expect(rules.readState(left)).toEqual(left);
  });
});

describe("the doubling cube", () => {
  // Built once for the group. Applying a move works on a copy, so `opened` and `offered` can serve
  // as starting points without being changed.
  const opened = position([START, START], null, cube({}));
  const offered = rules.applyMove(opened, 1, { type: "double" }, random);

  it("belongs to the player who accepted it, and the one who doubled rolls", () => {
    expect(offered).toMatchObject({ phase: "double", turn: 2, cube: { pendingBy: 1 } });
    const taken = rules.applyMove(offered, 2, { type: "take" }, random);
    expect(taken).toMatchObject({ phase: "roll", turn: 1, cube: { value: 2, owner: 2 } });
    // Player 1 has the turn again but can't double, since the cube now belongs to player 2.
    expect(rules.legalActions(taken, 1)).toEqual([{ type: "roll" }]);
    expect(rules.readState(taken)).toEqual(taken);
  });

  it("refusing a double loses the value before it", () => {
    // The value becomes 8 only when the double is accepted, so dropping costs the 4 that the cube
    // shows.
    const redoubled = position([START, START], null, cube({ value: 4, owner: 1 }));
    const again = rules.applyMove(redoubled, 1, { type: "double" }, random);
    const dropped = rules.applyMove(again, 2, { type: "drop" }, random);
    expect(dropped).toMatchObject({ winner: 1, endReason: "drop", score: 4 });
    expect(rules.checkResult(dropped).rankings).toEqual([1, 2]);
  });

  // Covers each form in which the option may arrive. Empty containers need their own case because
  // they are truthy in JavaScript.
  it.each([
    [undefined, false],
    ["0", false],
    ["", false],
    [[], false],
    [{}, false],
    [1, true],
    ["on", true],
  ])("with the option %j, it is in play: %s", (option, enabled) => {
    expect(rules.initialState([1, 2], { cube: option }, random).cube.enabled).toBe(enabled);
  });
});

describe("refusals", () => {
  // The second player holds the first player's 5 with two checkers. Moving 6 to 5 is therefore
  // well formed but blocked, which separates `illegal_move` from `invalid_move`.
  const moving = position([START, { 20: 2, 6: 13 }], [3, 1]);
  const waiting = position([START, START], null);
  const doubling = (changes: object) => position([START, START], null, cube(changes));
  // Some states break more than one rule, so the order of the checks matters: doubling in `moving`
  // reports the disabled cube and not the wrong phase.
  it.each<[string, BackgammonState, GameMove]>([
    ["already_rolled", moving, { type: "roll" }],
    ["must_roll_first", waiting, move(6, 5, 1)],
    ["invalid_move", moving, move(0, 5, 1)],
    ["invalid_move", moving, move(25, 5, 1)],
    ["invalid_move", moving, move("rail", 5, 1)],
    ["illegal_move", moving, move(6, 5, 1)],
    ["cube_disabled", moving, { type: "double" }],
    ["double_only_before_roll", { ...moving, ...cube({}) }, { type: "double" }],
    ["cube_not_yours", doubling({ value: 2, owner: 2 }), { type: "double" }],
    ["cube_maxed", doubling({ value: 64, owner: 1 }), { type: "double" }],
    ["no_double_pending", waiting, { type: "take" }],
    ["unknown_move", waiting, { type: "pass" }],
  ])("%s", (code, state, intent) => {
    const refusal = `backgammon.errors.${code}`;
    // Both entry points must refuse with the same code, since `applyMove` can be called without
    // `validateMove`.
    expect(() => rules.validateMove(state, 1, intent)).toThrow(refusal);
    expect(() => rules.applyMove(state, 1, intent, random)).toThrow(refusal);
  });
});

// Each entry damages a valid state in one respect. In the first, the dice 2 and 1 lead from 24 to
// 22 and 23, which the opponent's 3 and 2 points block, so the turn should already have ended.
it.each([
  ["nothing to play in a turn", { points: position([{ 24: 15 }, { 3: 2, 2: 13 }], null).points }],
  ["a checker too many", { borneOff: { 1: 1, 2: 0 } }],
  ["dice that were not rolled", { remainingDice: [6] }],
  ["a cube that nobody turned", cube({ value: 2 })],
])("refuses a save with %s", (_name, damage) => {
  const valid = position([START, START], [2, 1]);
  expect(rules.readState({ ...valid, ...damage })).toBeNull();
});

it("drops unknown fields of a save", () => {
  const valid = position([START, START], [2, 1]);
  // Compared with the reading of the clean save, so that the extra field is the only difference.
  expect(rules.readState({ ...valid, more: 1 })).toEqual(rules.readState(valid));
});
