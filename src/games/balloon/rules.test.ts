/*
 * Checks the balloon rules by playing real moves through them, with the burst fixed by a stubbed
 * die. The cases cover scoring, the secrecy of the first stop, the ways a match ends, and which
 * moves and saves are refused. They share one opening state, so they also depend on moves leaving
 * their input unchanged.
 */
import { expect, it } from "vitest";
import { openRandomStream, type RulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules, { type BalloonState, roundWinner } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/** Makes the balloon burst at this tick. */
const burstAt = (tick: number) => ({ ...random, rollDie: () => tick - 300 }) as RulesRandom;
const stop = (tick: unknown): GameMove => ({ type: "stop", tick });
const opened = rules.initialState([1, 2], {}, random);

/**
 * Player 1 stops first in each round, and the burst at 523 goes with the second stop, the one that
 * draws it. A stop of 523 or more is therefore worth nothing here.
 */
function playRounds(...rounds: [one: number, other: number][]): BalloonState {
  return rounds.reduce((state, [one, other]) => {
    const half = rules.applyMove(state, 1, stop(one), random);
    return rules.applyMove(half, 2, stop(other), burstAt(523));
  }, opened);
}

it.each<[number, number, number | null]>([
  [522, 300, 1],
  [523, 300, 2],
  [523, 600, null],
  [450, 450, null],
])("a stop at %i against one at %i", (one, other, winner) => {
  expect(roundWinner([1, 2], { stops: { 1: one, 2: other }, burst: 523 })).toBe(winner);
});

it("hides a stop until both players have stopped", () => {
  // Player 2 stops although `turn` is 1: within a round, either player may go first.
  const half = rules.applyMove(opened, 2, stop(444), random);
  expect(half).toMatchObject({ turn: 1, secret: { 2: 444 }, chosen: { 1: false, 2: true } });
  expect(rules.forPlayer!(half, 1).secret).toEqual({});
  expect(rules.forPlayer!(half, 2).secret).toEqual({ 2: 444 });
  expect(rules.forPublic!(half).secret).toEqual({});
  expect(rules.currentActors(half)).toEqual([1]);
  // The burst at 700 equals player 1's stop, which makes it worthless, so 444 wins the round.
  const whole = rules.applyMove(half, 1, stop(700), burstAt(700));
  expect(whole).toMatchObject({ round: 2, turn: 2, scores: { 1: 0, 2: 1 }, secret: {} });
  expect(whole.rounds).toEqual([{ stops: { 1: 700, 2: 444 }, burst: 700, winner: 2 }]);
});

it("ends with the third win, or as a draw after the fifteenth round", () => {
  // In round two, 600 is past the burst at 523, so player 2 takes it. Player 1 wins rounds one,
  // three and four.
  const won = playRounds([400, 300], [600, 300], [400, 300], [500, 300]);
  expect(won).toMatchObject({ winner: 1, endReason: "three_wins", round: 4 });
  // One win and fourteen equal rounds make fifteen, with nobody at three wins. The lead of 1 to 0
  // doesn't count, and the match is a draw.
  const drawn = playRounds([400, 300], ...Array(14).fill([400, 400]));
  expect(drawn).toMatchObject({ winner: "draw", endReason: "limit", round: 15 });
  for (const state of [won, drawn, playRounds([1, 2])]) {
    expect(rules.readState(JSON.parse(JSON.stringify(state)))).toEqual(state);
  }
});

it("allows a player to resign after stopping", () => {
  const half = rules.applyMove(opened, 1, stop(444), random);
  const left = rules.applyMove(half, 1, { type: "resign" }, random);
  // The stop stays in `moveSeq` although `secret` is emptied, and reading the state back must
  // accept that difference of one.
  expect(left).toMatchObject({ winner: 2, endReason: "resign", secret: {}, moveSeq: 1 });
  expect(rules.readState(left)).toEqual(left);
});

it("refuses other stops and damaged saves", () => {
  const half = rules.applyMove(opened, 1, stop(444), random);
  const refused: [string, GameMove][] = [
    ["already_chosen", stop(5)],
    ["unknown_move", { type: "pass" }],
  ];
  for (const [code, move] of refused) {
    expect(() => rules.validateMove(half, 1, move)).toThrow(`balloon.errors.${code}`);
  }
  for (const tick of [0, 701, 12.5, "300"]) {
    expect(() => rules.validateMove(half, 2, stop(tick))).toThrow("balloon.errors.bad_stop");
  }
  // An empty array in place of the empty record is still read, and comes back as a record.
  expect(rules.readState({ ...opened, secret: [] })).toEqual(opened);
  // Each change breaks one link in a state where player 1 has stopped at 444: no stop behind the
  // `chosen` flag, two stops in an open round, a score without a round, a wrong move count, a
  // round too many, and the turn given to the player who has stopped.
  const damaged: object[] = [
    { secret: {} },
    { secret: { 1: 444, 2: 3 } },
    { scores: { 1: 1, 2: 0 } },
    { moveSeq: 2 },
    { round: 2 },
    { turn: 1 },
  ];
  for (const change of damaged) {
    expect(rules.readState({ ...half, ...change }), JSON.stringify(change)).toBeNull();
  }
});
