/*
 * Tests the checkers rules through their public functions: the listed moves, the results of
 * playing them, the refusals and the loading of saves. Boards are drawn as strings with row 0
 * first, and moves are written in square names, which `moveOf` and `playable` convert in opposite
 * directions. Most cases are tables in which a row holds a position and what should come of it.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { initialBoard, squareName } from "./board";
import rules, { type CheckersState } from "./rules";
import { drawn, position } from "./testPosition";

/**
 * Fixed seed words make each run draw the same numbers.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** Parses moves like "b4xd6xf8". */
function moveOf(squares: string): GameMove {
  // The digit counts from the bottom and rows from the top: "b4" becomes row 8 - 4 = 4, column 1.
  const [from, ...path] = squares.split(/[-x]/).map((name) => ({
    row: 8 - Number(name[1]),
    col: "abcdefgh".indexOf(name[0]!),
  }));
  return { type: "move", from, path };
}

/**
 * Joins squares with "-" even for jumps, so expected captures read "b2-d4", not "b2xd4".
 */
const playable = ({ legalMoves }: CheckersState) =>
  legalMoves.map(({ from, path }) => [from, ...path].map(squareName).join("-"));

/**
 * Moves for whoever is on turn, so the state must not be finished.
 */
const play = (state: CheckersState, squares: string) =>
  rules.applyMove(state, state.turn!, moveOf(squares), random);

it("red starts with seven possible moves", () => {
  // Ids 7 and 9 differ from the seat numbers, so mixing up seats and ids would show in `counts`.
  const state = rules.initialState([7, 9], {}, random);
  expect(state.turn).toBe(state.red);
  expect(playable(state)).toEqual("a3-b4 c3-b4 c3-d4 e3-d4 e3-f4 g3-f4 g3-h4".split(" "));
  expect(state).toMatchObject({ mustCapture: false, counts: { 7: 12, 9: 12 } });
});

// The expected order is part of each test. In the first case b2 jumps c3, c5 and c7 while f2 jumps
// only g3; both chains are legal, since a longer capture has no priority.
it.each([
  [
    "chains of every length, side by side",
    "........ ..w..... ........ ..w..... ........ ..w...w. .r...r..",
    ["b2-d4-b6-d8", "f2-h4"],
  ],
  ["a man that is crowned in a chain, which ends there", "........ ..w.w... .r......", ["b6-d8"]],
  [
    "a king that jumps in a circle, back to where it began",
    "........ ........ ........ ..w.w... ........ ..w.w... ...R....",
    ["d2-b4-d6-f4-d2", "d2-f4-d6-b4-d2"],
  ],
  [
    "a king that cannot jump back over the same piece",
    "........ ........ ........ ........ ...w.... ..R.....",
    ["c3-e5"],
  ],
])("lists %s", (_name, rows, moves) => {
  expect(playable(position(rows))).toEqual(moves);
});

it("removes all jumped pieces of a chain, and leaves the king at its end", () => {
  // Four of the five white men stand around the circle; the one on b8 survives, hence a
  // `whiteCount` of 1.
  const circle = position(".w...... ........ ........ ..w.w... ........ ..w.w... ...R....");
  const after = play(circle, "d2xb4xd6xf4xd2");
  expect(after).toMatchObject({ whiteCount: 1, redKings: 1, turn: 2, noProgress: 0 });
  expect(after.board[6]![3]).toBe("R");
});

/**
 * White has a king on h8; red has a man on d2 and a king on a1, so red can make either kind of
 * quiet move.
 */
const KINGS = ".......W ........ ........ ........ ........ ........ ...r.... R.......";

// Starting at 79, one quiet king move reaches the limit of 80. In the second case that move also
// leaves the man on a3 without a move: b2 and the landing square c1 are both occupied, and the win
// takes precedence over the draw.
it.each([
  ["the last piece is taken", "........ ........ ...w.... ..r.....", 0, "c5xe7", 1, "captured_all"],
  [
    "only blocked ones are left, even when a draw is due",
    "........ ........ ........ ........ ........ w....... .r...... ..r...R.",
    79,
    "g1-h2",
    1,
    "no_moves",
  ],
  ["kings have moved for long enough", KINGS, 79, "a1-b2", "draw", "no_progress"],
])("ends when %s", (_name, rows, noProgress, squares, winner, endReason) => {
  const ended = play(position(rows, { noProgress }), squares);
  expect(ended).toMatchObject({ winner, endReason, turn: null, legalMoves: [] });
});

it("counts only moves of kings towards a draw, and restarts after a man's move", () => {
  const state = position(KINGS, { noProgress: 78 });
  expect(play(state, "a1-b2")).toMatchObject({ noProgress: 79, turn: 2 });
  expect(play(state, "d2-e3")).toMatchObject({ noProgress: 0, turn: 2 });
});

describe("refusals", () => {
  // The man on b2 can capture two men, so the one on g1 may not step.
  const forced = position(
    ".......w ........ ........ ....w... ........ ..w..... .r...... ......r.",
  );
  // The order of the checks shows here: player 3 isn't in the match, yet a finished game is
  // reported first.
  it.each([
    ["game_over", { ...forced, phase: "finished", turn: null, winner: 1 }, 3, moveOf("b2xd4xf6")],
    ["not_in_match", forced, 3, moveOf("b2xd4xf6")],
    ["not_your_turn", forced, 2, moveOf("h8-g7")],
    ["unknown_move", forced, 1, { type: "pass" }],
    ["bad_cell", forced, 1, { type: "move", from: { row: 6, col: "1" }, path: [] }],
    ["bad_cell", forced, 1, { type: "move", from: { row: 6, col: 1 }, path: [null] }],
    ["no_piece", forced, 1, moveOf("a1-b2")],
    ["not_your_piece", forced, 1, moveOf("c3-d2")],
    ["incomplete_capture", forced, 1, moveOf("b2xd4")],
    ["must_capture", forced, 1, moveOf("g1-h2")],
    ["illegal_move", forced, 1, moveOf("g1-g2")],
    ["illegal_move", forced, 1, moveOf("b2xd4xf6xh8")],
  ])("%s", (code, state, player, move) => {
    const refusal = `checkers.errors.${code}`;
    const given = state as CheckersState;
    // Both entry points must refuse with the same error, so applying a move can't skip validation.
    expect(() => rules.validateMove(given, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(given, player, move as GameMove, random)).toThrow(refusal);
  });
});

it.each([
  ["a piece on a light square", { board: drawn("r....... .w...... ........ r.......") }],
  ["thirteen pieces of a colour", { board: initialBoard().with(3, drawn("w.......")[0]!) }],
  ["nobody left on one side", { board: drawn("........ ........ ........ r.......") }],
  ["a game that should have been drawn", { noProgress: 80 }],
  ["a last move that leads nowhere", { lastMove: { from: { row: 5, col: 0 }, path: [] } }],
])("reads no save with %s", (_name, damage) => {
  const state = rules.initialState([1, 2], {}, random);
  // The undamaged state must load first; otherwise a null below would prove nothing about the
  // damage.
  expect(rules.readState(state)).toEqual(state);
  expect(rules.readState({ ...state, ...damage })).toBeNull();
});
