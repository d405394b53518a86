/*
 * Checks the rules through their public functions: moves go in, and the tests inspect the
 * resulting state, the views made from it and the saves read back. Most cases start from one
 * shared opening state and reach their position by applying moves, so they rely on `applyMove`
 * leaving its input unchanged. The refusal and save tables instead feed in moves and fields that
 * don't fit.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules, { type RpsState } from "./rules";
import type { Throw } from "./throws";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);

const choose = (choice: unknown): GameMove => ({ type: "choose", choice });

/**
 * Plays a script: `rs pp` means that player 1 throws rock and player 2 scissors, then both throw
 * paper.
 */
function play(rounds: string, state = fresh): RpsState {
  const names: Record<string, Throw> = { r: "rock", p: "paper", s: "scissors" };
  // The position of a letter in its pair gives the player: `rs` becomes [1, rock] and [2,
  // scissors], applied in that order.
  return rounds
    .split(" ")
    .flatMap((round) => [...round].map((letter, seat) => [seat + 1, names[letter]] as const))
    .reduce((now, [player, choice]) => rules.applyMove(now, player, choose(choice), random), state);
}

it("reveals the throws only when both players have chosen", () => {
  // Player 2 throws first, which is allowed because either player may open a round.
  const open = rules.applyMove(fresh, 2, choose("rock"), random);
  expect(open).toMatchObject({ turn: 1, rounds: [], chosen: { 1: false, 2: true } });
  expect(rules.forPlayer!(open, 2).secret).toEqual({ 2: "rock" });
  for (const view of [rules.forPlayer!(open, 1), rules.forPublic!(open)]) {
    expect(view).toMatchObject({ secret: {}, chosen: { 2: true } });
    // Searches the whole serialized view, so a throw leaking through any other field would fail
    // too.
    expect(JSON.stringify(view)).not.toContain("rock");
  }
  const next = rules.applyMove(open, 1, choose("paper"), random);
  // Player 1 completed the round, so the turn passes to player 2.
  expect(next).toMatchObject({ round: 2, turn: 2, secret: {}, scores: { 1: 1, 2: 0 } });
  expect(next.lastRound).toEqual({ round: 1, choices: { 1: "paper", 2: "rock" }, winner: 1 });
});

it.each([
  ["rs rs rs sr sr", { winner: 1, scores: { 1: 3, 2: 2 } }],
  ["rs rs pp sr sr", { winner: "draw", scores: { 1: 2, 2: 2 } }],
])("plays all five rounds: %s", (rounds, result) => {
  // The first eight characters are three rounds. In the first script the score is then 3:0 with
  // two rounds left, yet play goes on.
  const decided = play(rounds.slice(0, 8));
  expect(decided.phase).toBe("choose");
  const ended = play(rounds);
  // Five rounds of two throws make 10 moves, and the round number stays at 5 instead of advancing
  // to 6.
  expect(ended).toMatchObject({
    ...result,
    endReason: "rounds",
    turn: null,
    moveSeq: 10,
    round: 5,
  });
  expect(rules.readState(ended)).toEqual(ended);
});

it("ends when a player resigns, and never reveals the pending throw", () => {
  const open = rules.applyMove(fresh, 1, choose("rock"), random);
  const ended = rules.applyMove(open, 1, { type: "resign" }, random);
  // The throw counts as the one move; resigning adds none.
  expect(ended).toMatchObject({
    winner: 2,
    endReason: "resign",
    secret: {},
    rounds: [],
    moveSeq: 1,
  });
});

describe("refusals", () => {
  const thrown = rules.applyMove(fresh, 1, choose("rock"), random);
  // `toString` exists on ordinary objects by inheritance, so a careless key lookup would accept it
  // as a throw.
  it.each([
    ["game_over", play("rs rs rs rs rs"), 1, { type: "resign" }],
    ["not_in_match", fresh, 3, choose("rock")],
    ["unknown_move", fresh, 1, { type: "wave" }],
    ["bad_choice", fresh, 1, choose("toString")],
    ["already_chosen", thrown, 1, choose("rock")],
  ])("%s", (code, state, player, move) => {
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(`rps.errors.${code}`);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(code);
  });
});

it.each([
  ["both throws and no reveal", { secret: { 1: "rock", 2: "rock" } }],
  ["three rounds in all", { totalRounds: 3 }],
  ["an end without an outcome", { phase: "finished", turn: null }],
  ["a score of six", { scores: { 1: 6, 2: 0 } }],
])("reads no save with %s", (_name, damage) => {
  expect(rules.readState({ ...fresh, ...damage })).toBeNull();
  // An empty list in place of the `secret` record is still readable and becomes an empty record.
  expect(rules.readState({ ...fresh, secret: [] })).toEqual(fresh);
});
