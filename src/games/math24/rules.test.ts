/*
 * Plays whole matches through the rules with a fixed random stream, so the hands are the same in
 * each run. Short scripts are turned into moves one at a time, each built from the state before
 * it. The tests then look at scores, at what views hide, at refused moves, and at which states can
 * be read back from a save.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import { firstSolution, PROGRAM_COUNT } from "./arithmetic";
import rules, { type Math24State } from "./rules";

/**
 * Each call restarts the stream from the same words; two states made from separate calls are
 * therefore equal.
 */
const chance = () => openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] }).random;
const random = chance();
const fresh = rules.initialState([1, 2], {}, chance());

const apply = (state: Math24State, player: PlayerId, move: GameMove) =>
  rules.applyMove(state, player, move, random);
const pass = ({ round }: Math24State): GameMove => ({ type: "pass", round });
/**
 * Built from the current state, because both the round number and the solving code change with
 * each hand.
 */
const solve = ({ round, numbers }: Math24State): GameMove => ({
  type: "answer",
  round,
  program: firstSolution(numbers),
});
/** Divides all numbers in a row, which solves none of these hands. */
const err = ({ round }: Math24State): GameMove => ({ type: "answer", round, program: 7679 });

/**
 * Applies a script: `1+2-` means that player 1 answers correctly, then player 2 wrongly; `.` is a
 * pass.
 */
function play(steps: string, state = fresh): Math24State {
  const moves = { "+": solve, "-": err, ".": pass };
  // Splits the script into pairs of a player digit and a sign: "1+2-" gives "1+" and "2-".
  return (steps.match(/\d./g) ?? []).reduce(
    (now, [player, kind]) => apply(now, Number(player), moves[kind as "+"](now)),
    state,
  );
}

it("the same random numbers give the same five hands, and later hands are hidden", () => {
  expect(rules.initialState([1, 2], {}, chance())).toEqual(fresh);
  expect(fresh.deck).toHaveLength(5);
  expect(fresh.numbers).toEqual(fresh.deck[0]);
  const next = play("1.2.");
  expect(next).toMatchObject({
    round: 2,
    numbers: fresh.deck[1],
    submitted: { 1: false, 2: false },
  });
  for (const view of [rules.forPlayer!(next, 1), rules.forPublic!(next)])
    expect(view.deck).toEqual([]);
});

it("hides the answers until both players have answered", () => {
  const open = play("2+");
  const { program } = solve(fresh);
  expect(rules.forPlayer!(open, 2).secret).toEqual({ 2: program });
  // A pass is stored as null, which differs from having no entry.
  expect(rules.forPlayer!(play("2."), 2).secret).toEqual({ 2: null });
  for (const view of [rules.forPlayer!(open, 1), rules.forPublic!(open)]) {
    expect(view).toMatchObject({ secret: {}, rounds: [], submitted: { 1: false, 2: true } });
  }
  expect(rules.currentActors(open)).toEqual([1]);
  expect(play("1+", open).lastRound!.answers).toEqual({ 1: program, 2: program });
});

// A wrong answer or a pass doesn't use up first place: in "1-2+" player 2 answers later but still
// gets 3 points.
it.each([
  ["2+1+", { 1: 2, 2: 3 }, 2],
  ["1-2+", { 1: 0, 2: 3 }, 2],
  ["1.2+", { 1: 0, 2: 3 }, 2],
  ["1-2.", { 1: 0, 2: 0 }, null],
])("scores %s", (steps, points, firstCorrect) => {
  const next = play(steps);
  expect(next.lastRound).toMatchObject({ points, firstCorrect });
  expect(next).toMatchObject({ scores: points, round: 2, moveSeq: 2, secret: {} });
});

// In the first script the totals go 3:2, 5:5, 8:5, 8:8, and the last round adds nothing, so it is
// a draw.
it.each([
  ["1+2+2+1+1+2.1.2+1.2.", "draw", { 1: 8, 2: 8 }],
  ["1.2.1.2.1.2.1.2.1+2.", 1, { 1: 3, 2: 0 }],
])("ends after five rounds: %s", (steps, winner, scores) => {
  const ended = play(steps);
  expect(ended).toMatchObject({ winner, scores, phase: "finished", endReason: "rounds", round: 5 });
  expect(ended).toMatchObject({ turn: null, deck: [], secret: {} });
  expect(rules.readState(ended)).toEqual(ended);
});

// The round under way isn't recorded, so the answer already given appears nowhere in the final
// state.
it("ends when a player resigns, without revealing the hidden answer", () => {
  const ended = apply(play("1+"), 1, { type: "resign" });
  expect(ended).toMatchObject({
    winner: 2,
    endReason: "resign",
    secret: {},
    rounds: [],
    moveSeq: 1,
  });
  expect(rules.readState(ended)).toEqual(ended);
});

it("counts the substitute move for an absent player as a pass", () => {
  const sent = { ...solve(fresh), standIn: true };
  // The flag is removed when the caller doesn't confirm it, so a player can't set it in a move.
  expect(rules.withStandIn!(sent, false)).toEqual(solve(fresh));
  const played = apply(fresh, 1, rules.withStandIn!(solve(fresh), true));
  expect(played.secret).toEqual({ 1: null });
});

// Where two reasons apply, the order of the checks decides: the `already_submitted` move also
// names the wrong round.
describe("refusals", () => {
  const answer = (program: unknown, round = 1): GameMove => ({ type: "answer", round, program });
  it.each([
    ["game_over", play("1.2.".repeat(5)), 1, { type: "resign" }],
    ["not_in_match", fresh, 3, answer(0)],
    ["unknown_move", fresh, 1, { type: "draft" }],
    ["already_submitted", play("1."), 1, answer(0, 2)],
    ["stale_round", play("1.2."), 1, answer(0)],
    ...[PROGRAM_COUNT, -1, 2.5, undefined].map(
      (program) => ["bad_expression", fresh, 1, answer(program)] as const,
    ),
  ] as const)("%s", (code, state, player, move) => {
    expect(() => rules.validateMove(state, player, move)).toThrow(`math24.errors.${code}`);
    // Applying must refuse the same moves, even if nobody validated them first.
    expect(() => apply(state, player, move)).toThrow(code);
  });
});

// A view fails because its deck is empty. The later cases break the link between `submitted` and
// `secret`, or hold two answers, a state that scoring never leaves behind.
it.each([
  ["a player's view", rules.forPlayer!(fresh, 1)],
  ["another number of rounds", { ...fresh, totalRounds: 4 }],
  ["an answer that does not exist", { ...play("1+"), secret: { 1: PROGRAM_COUNT } }],
  [
    "both answers and no end of the round",
    { ...fresh, submitted: { 1: true, 2: true }, secret: { 1: 0, 2: 0 } },
  ],
  ["an answer of a stranger", { ...fresh, secret: { 3: 0 } }],
  ["a missing answer", { ...play("1+"), secret: {} }],
])("reads no save with %s", (_name, saved) => {
  expect(rules.readState(saved)).toBeNull();
  // An empty list in place of the `secret` record is accepted and read as an empty record.
  expect(rules.readState({ ...fresh, secret: [] })).toEqual(fresh);
});
