/*
 * Plays single moves on prepared races and compares the resulting states. `race` builds a state
 * and passes it through the rules' own reader, `roll` applies one chosen die value to it, and the
 * cases check positions, turn, counters and ranking. Further cases cover refused moves, damaged
 * saves and the bot's assessment.
 */
import { describe, expect, it } from "vitest";
import { makeRulesRandom } from "@/runtime/random";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import rules, { type SnakesLaddersState } from "./rules";
import { strategy } from "./strategy";

/**
 * The random source counts from 0 and the die from 1, hence the subtraction. Values are used up in
 * order.
 */
const rolling = (...rolls: number[]) => makeRulesRandom(() => rolls.shift()! - 1);

/** A race with pawns on these squares; the first player is on turn. */
function race(squares: number[], fields: Partial<SnakesLaddersState> = {}): SnakesLaddersState {
  const players = squares.map((_, seat) => seat + 1);
  const positions = Object.fromEntries(squares.map((square, seat) => [seat + 1, square]));
  // An opening roll of 1 selects seat 0, which puts player 1 on turn.
  const start = rules.initialState(players, {}, rolling(1));
  // Reading the state back rejects impossible squares, so a mistyped case fails here and not in a
  // later comparison.
  const state = rules.readState({ ...start, positions, ...fields });
  if (!state) throw new Error("No such position");
  return state;
}

const roll = (state: SnakesLaddersState, value: number) =>
  rules.applyMove(state, state.turn!, { type: "roll" }, rolling(value));

describe("a roll", () => {
  it.each([
    ["walks on", 0, 4, { landed: 4, to: 4, transition: null }, 2],
    ["climbs a ladder", 0, 3, { landed: 3, to: 22, transition: "ladder" }, 2],
    [
      "slides down a snake, and a six earns another roll",
      92,
      6,
      { to: 79, transition: "snake" },
      1,
    ],
    ["that is too high doesn't move the pawn", 97, 4, { landed: 97, to: 97, overshoot: true }, 2],
    ["of six earns another one, even if it is too high", 95, 6, { to: 95, extraTurn: true }, 1],
  ])("%s", (_name, from, value, lastMove, turn) => {
    const moved = roll(race([from, 50]), value);
    expect(moved).toMatchObject({ turn, lastMove: { from, roll: value, ...lastMove }, moveSeq: 1 });
    expect(moved.positions[1]).toBe(lastMove.to);
    // A six keeps the same player's move going, so `moveNumber` stays at 0 although `moveSeq` has
    // risen.
    expect(moved.moveNumber).toBe(turn === 1 ? 0 : 1);
  });

  it("that reaches the last square ends the game for all", () => {
    // 94 + 6 is exactly 100. The win takes precedence over the six, so `turn` becomes null.
    // Players 2 and 4 tie on 40 and keep their seat order behind player 3.
    const won = roll(race([94, 40, 60, 40]), 6);
    const end = { winner: 1, turn: null, phase: "finished", endReason: "reached_finish" };
    expect(won).toMatchObject({ ...end, ranking: [1, 3, 2, 4], moveNumber: 1 });
    expect(rules.readState(won)).toEqual(won);
  });
});

it("ranks a player who resigns last, also out of turn", () => {
  // Resigning needs no die, so the source is empty. Player 2 leads with 90 and still comes last.
  const ended = rules.applyMove(race([10, 90, 30]), 2, { type: "resign" }, rolling());
  expect(rules.checkResult(ended).rankings).toEqual([3, 1, 2]);
});

it.each<[string, PlayerId, GameMove]>([
  ["not_in_match", 5, { type: "roll" }],
  ["not_your_turn", 2, { type: "roll" }],
  ["unknown_move", 1, { type: "jump" }],
])("refuses with %s", (code, player, move) => {
  const refusal = `snakesladders.errors.${code}`;
  expect(() => rules.validateMove(race([1, 2]), player, move)).toThrow(refusal);
  expect(() => rules.applyMove(race([1, 2]), player, move, rolling(1))).toThrow(refusal);
});

it.each([
  ["a pawn at a ladder's foot", { positions: { 1: 3, 2: 0 } }],
  ["a pawn on a snake's head", { positions: { 1: 17, 2: 0 } }],
  ["a winner of a race that goes on", { winner: 1 }],
  ["a ranking without its winner", { phase: "finished", turn: null, winner: 1, ranking: [2, 1] }],
])("refuses a save with %s", (_name, damage) => {
  expect(rules.readState({ ...race([1, 2]), ...damage })).toBeNull();
});

it("uses its own board, whatever the save contains", () => {
  const state = race([1, 2]);
  // The extra ladder from 2 would change the race if the reader kept it.
  expect(rules.readState({ ...state, ladders: [{ from: 2, to: 99 }] })).toEqual(state);
});

it("the assessment depends on the positions", () => {
  const state = race([40, 10, 55]);
  // The best rival stands on 55, so the result is (40 - 55) / 100.
  expect(strategy.assess?.({ state, playerId: 1, seat: 0 }, { type: "roll" })).toEqual({
    standing: -0.15,
  });
});
