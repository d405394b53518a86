/*
 * Tests the Morris rules from adjacency and placing to mills, flying, endings, refused moves and
 * damaged saves. Most cases build a state with `position` and send moves through `play`, then
 * compare a few fields of the result. Player 1 has the white men, listed first, and player 2 the
 * black ones.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { MORRIS_NEIGHBOURS } from "./board";
import rules, { type MorrisState } from "./rules";
import { position } from "./testPosition";

/**
 * Fixed words make the random stream the same on each run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The points are `unknown` so that the refusal cases can also pass malformed values, such as the
 * string "3".
 */
const place = (point: unknown): GameMove => ({ type: "place", point });
const slide = (from: unknown, to: unknown): GameMove => ({ type: "move", from, to });
const take = (point: unknown): GameMove => ({ type: "remove", point });

/**
 * Each move is made by whoever is to move at that point, so a removal after a mill needs no
 * player. A sequence can't go on after the end of the game, when `turn` is null.
 */
const play = (state: MorrisState, ...moves: GameMove[]) =>
  moves.reduce((after, move) => rules.applyMove(after, after.turn!, move, random), state);

it("connects the squares only at the middle of their sides", () => {
  expect(MORRIS_NEIGHBOURS[0]).toEqual([1, 9]);
  expect(MORRIS_NEIGHBOURS[4]).toEqual([1, 3, 5, 7]);
  expect(MORRIS_NEIGHBOURS[16]).toEqual([15, 17, 19]);
  // The 16 mill lines have two edges each, and each of these 32 edges is listed from both ends.
  expect(MORRIS_NEIGHBOURS.flat()).toHaveLength(64);
});

it("players place nine men each, and then move them", () => {
  let state = rules.initialState([7, 9], {}, random);
  expect(state.turn).toBe(state.white);
  expect(state.legalMoves).toHaveLength(24);
  // The points alternate between the colours and are ordered so that neither closes a mill. A mill
  // would call for a removal, and the next placement would be refused.
  for (const point of [0, 1, 2, 3, 5, 4, 7, 6, 11, 8, 9, 10, 12, 13, 14, 15, 16, 17]) {
    state = play(state, place(point));
  }
  expect(state).toMatchObject({ phase: "moving", moveNumber: 18, hands: { w: 0, b: 0 } });
});

it("a mill removes one man before the turn ends, and so do two mills at once", () => {
  // Point 1 is the gap in both 0-1-2 and 1-4-7, so one man closes two mills.
  const state = position([0, 2, 4, 7, 9], [12, 13, 14, 20, 21], {
    hands: { w: 4, b: 4 },
    phase: "placing",
  });
  const closed = play(state, place(1));
  // `moveSeq` counts the placement at once, but `moveNumber` waits until the removal completes the
  // turn.
  expect(closed).toMatchObject({ phase: "removing", turn: 1, moveNumber: 0, moveSeq: 1 });
  expect(closed.lastMove?.mills).toEqual([
    [0, 1, 2],
    [1, 4, 7],
  ]);
  // Points 12 to 14 form a mill.
  expect(closed.legalMoves).toEqual([take(20), take(21)]);
  // One removal is enough to pass the turn, although two mills were closed.
  expect(play(closed, take(20))).toMatchObject({ phase: "placing", turn: 2, moveNumber: 1 });
});

it("a man in a mill can be removed only if there is no other", () => {
  // Sliding from 4 to 1 closes 0-1-2. The rival's three men all stand in the mill 12-13-14, so
  // each of them can be taken.
  const state = position([0, 2, 4, 9], [12, 13, 14], { phase: "moving" });
  expect(play(state, slide(4, 1)).legalMoves).toEqual([take(12), take(13), take(14)]);
});

it("the last three men can fly", () => {
  // Points 5 and 2 aren't adjacent, so this move needs flying. It also closes 0-1-2, which shows
  // that a flown man can make a mill.
  const state = position([0, 1, 5], [12, 13, 20, 21]);
  expect(state.flying).toEqual({ w: true, b: false });
  expect(play(state, slide(5, 2))).toMatchObject({ phase: "removing" });
});

// In the second case, the slide to 14 blocks the last exit of the black men and also brings the
// count without a mill to 60. The win has to take precedence over the draw.
it.each([
  ["two men are left", position([0, 2, 4, 9], [12, 13, 21]), [slide(4, 1), take(12)], 1, "reduced"],
  [
    "nobody can move, even when a draw is due",
    position([1, 10, 13, 22], [0, 2, 9, 21], { noProgress: 59 }),
    [slide(13, 14)],
    1,
    "no_moves",
  ],
  [
    "no mill was made for long enough",
    position([0, 2, 4, 9], [12, 13, 20, 21], { noProgress: 59 }),
    [slide(4, 3)],
    "draw",
    "no_progress",
  ],
])("ends when %s", (_name, state, moves, winner, endReason) => {
  expect(play(state, ...moves)).toMatchObject({ winner, endReason, turn: null, legalMoves: [] });
});

describe("refusals", () => {
  // Black has a free man on 20 next to the mill 12-13-14 here and in `removing`, so taking 13
  // there is refused.
  const moving = position([0, 1, 4, 9], [2, 12, 13, 14, 20]);
  const placing = position([0], [2], { phase: "placing", hands: { w: 8, b: 8 } });
  const removing = position([0, 1, 2], [12, 13, 14, 20], { phase: "removing" });
  // Each row gives the error code, the state, the player and the move. Sliding from 4 to 4 counts
  // as a taken point, because the man itself stands there.
  it.each([
    ["game_over", { ...moving, phase: "finished", turn: null, winner: 1 }, 1, slide(4, 3)],
    ["not_in_match", moving, 3, slide(4, 3)],
    ["not_your_turn", moving, 2, slide(20, 19)],
    ["unknown_move", moving, 1, { type: "pass" }],
    ["wrong_phase", moving, 1, place(3)],
    ["wrong_phase", placing, 1, slide(0, 1)],
    ["no_removal", placing, 1, take(2)],
    ["must_remove", removing, 1, slide(0, 9)],
    ["bad_point", moving, 1, slide(4, 24)],
    ["bad_point", placing, 1, place("3")],
    ["point_taken", placing, 1, place(2)],
    ["point_taken", moving, 1, slide(4, 4)],
    ["no_piece", moving, 1, slide(3, 10)],
    ["not_your_piece", moving, 1, slide(20, 19)],
    ["not_adjacent", moving, 1, slide(4, 8)],
    ["remove_own", removing, 1, take(0)],
    ["in_mill", removing, 1, take(13)],
  ])("%s", (code, state, player, move) => {
    const refusal = `morris.errors.${code}`;
    const given = state as MorrisState;
    expect(() => rules.validateMove(given, player, move as GameMove)).toThrow(refusal);
    // Applying a move must refuse it with the same code as validating it, so a caller that skips
    // validation can't get it through.
    expect(() => rules.applyMove(given, player, move as GameMove, random)).toThrow(refusal);
  });
});

// Each entry replaces one field of a valid position. Six men in hand and four on the board, for
// example, make ten, one more than a player has.
it.each([
  ["ten men of a colour", { hands: { w: 6, b: 0 } }],
  ["men in hand after the placing", { hands: { w: 1, b: 0 } }],
  ["nothing to place", { phase: "placing" }],
  ["a player who cannot move", { board: Array(24).fill(null) }],
  ["a game that should have been drawn", { noProgress: 60 }],
  ["a last move without a target", { lastMove: { type: "move", from: 3, mills: [] } }],
])("reads no save with %s", (_name, damage) => {
  const state = position([0, 1, 4, 9], [2, 12, 13, 20]);
  // A damaged save is answered with null instead of an exception.
  expect(rules.readState({ ...state, ...damage })).toBeNull();
});
