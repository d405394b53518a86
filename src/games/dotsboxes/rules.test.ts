/*
 * Checks the rules from outside: turns and scores, the end of a game, refused moves and damaged
 * saves. `position` builds a state from the names of the drawn lines, and the tests compare what
 * the rules make of it.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import { lineOf, position } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * A name is the orientation, the row and the column: `h54` is the horizontal line in row 5, column
 * 4.
 */
const draw = (name: string): GameMove => ({ type: "line", ...lineOf(name) });

/** All sides of the boxes (0, 0) and (0, 1) except the one between them. */
const PAIR = "h00 h01 h10 h11 v00 v02";

it("a line can complete two boxes, and gives another turn", () => {
  // Both boxes have three sides, and `v01` is the fourth of each. The turn goes on, so
  // `moveNumber` stays at 0 while `moveSeq` counts the line.
  const after = rules.applyMove(position(PAIR), 1, draw("v01"), random);
  expect(after).toMatchObject({
    turn: 1,
    chain: 1,
    scores: { 1: 2, 2: 0 },
    moveNumber: 0,
    moveSeq: 1,
  });
  expect(after.lastClosed).toEqual([
    { row: 0, col: 0 },
    { row: 0, col: 1 },
  ]);
  // This line at the lower border completes nothing, so the turn passes and `chain` starts again
  // at 0.
  const next = rules.applyMove(after, 1, draw("h54"), random);
  expect(next).toMatchObject({ turn: 2, chain: 0, lastClosed: [], moveNumber: 1, moveSeq: 2 });
});

it("ends with the last line; the player with more boxes wins", () => {
  let state = position("");
  while (state.turn !== null) {
    // Taking the first open line draws all 60 in a fixed order, whoever's turn it is.
    const [first] = rules.legalActions(state, state.turn) as GameMove[];
    state = rules.applyMove(state, state.turn, first!, random);
  }
  const { scores, winner } = state;
  // All 25 boxes have an owner at the end. The number is odd, so the scores can't be equal.
  expect(scores[1]! + scores[2]!).toBe(25);
  expect(winner).toBe(scores[1]! > scores[2]! ? 1 : 2);
  expect(state).toMatchObject({ moveSeq: 60, endReason: "complete", remaining: 0 });
});

// Some rows break several rules and so fix the order of the checks: player 3 in a finished game
// gets `game_over`, and orientation `d` is refused before row 9. A row given as text is out of
// bounds, even if its number would fit.
describe("refusals", () => {
  it.each([
    ["game_over", position("", { phase: "finished", turn: null, winner: 1 }), 3, draw("h00")],
    ["not_in_match", position(""), 3, draw("h00")],
    ["not_your_turn", position(""), 2, draw("h00")],
    ["unknown_move", position(""), 1, { type: "box" }],
    ["bad_orientation", position(""), 1, { type: "line", orientation: "d", row: 9, col: 0 }],
    ["out_of_bounds", position(""), 1, draw("h05")],
    ["out_of_bounds", position(""), 1, draw("v50")],
    ["out_of_bounds", position(""), 1, { type: "line", orientation: "h", row: "1", col: 0 }],
    ["line_taken", position("h00"), 1, draw("h00")],
  ])("%s", (code, state, player, move) => {
    const refusal = `dotsboxes.errors.${code}`;
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    // `applyMove` must refuse by itself, without a call to `validateMove` before it.
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

// The values have a plausible form but contradict the rules: 25 boxes can't be split evenly, 3
// isn't a player, and a game without open lines can't be waiting for a move.
it.each([
  ["a draw", { phase: "finished", turn: null, winner: "draw" }],
  ["a stranger's box", { boxes: Array(5).fill([3, null, null, null, null]) }],
  [
    "no line left and a player to draw",
    { hEdges: Array(6).fill(Array(5).fill(1)), vEdges: Array(5).fill(Array(6).fill(2)) },
  ],
])("reads no save with %s", (_name, damage) => {
  expect(rules.readState({ ...position(PAIR), ...damage })).toBeNull();
});
