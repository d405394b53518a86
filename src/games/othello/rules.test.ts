/*
 * Plays Othello through its rules object: the opening, captures, skipped turns, endings, refusals
 * and damaged saves. Boards are written as rows of `B`, `W` and dots from the top, where black is
 * player 1 and white is player 2.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { squareName } from "./board";
import rules from "./rules";
import { position } from "./testPosition";

/**
 * Fixed words make the stream repeatable. The opening test still looks black up through
 * `blackSeat`, so it holds for either seat.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The coordinates are `unknown` so that the refusal tests can pass malformed ones such as "2" or
 * 2.5.
 */
const place = (row: unknown, col: unknown): GameMove => ({ type: "move", row, col });

it("starts with four possible moves for black, each turning one disc", () => {
  const state = rules.initialState([7, 9], {}, random);
  expect(state.turn).toBe(state.players[state.blackSeat]);
  // Moves come row by row from the top: row 2, column 3 is d3, and row 5, column 4 is e6.
  expect(state.legalMoves.map(squareName)).toEqual(["d3", "c4", "f5", "e6"]);
  expect(state.legalMoves.every(({ flipped }) => flipped.length === 1)).toBe(true);
  expect(state).toMatchObject({ counts: { 7: 2, 9: 2 }, emptyCount: 60 });
});

it("turns every enclosed line from the new disc", () => {
  const state = position("B..B..B. .W.W.W.. ..WWW..W BWW.WW.W ..W..... ........ .WW.....", {});
  const after = rules.applyMove(state, 1, place(3, 3), random);
  // The lines run up-left, up, up-right and left, each from the new disc outwards. This pins the
  // order of `OTHELLO_DIRECTIONS`.
  const turned = "c3 b2 d3 d2 e3 f2 c4 b4".split(" ");
  expect(after.lastFlipped.map(squareName)).toEqual(turned);
  // The two white discs to the right end at an empty square, so they are not enclosed and stay
  // white.
  expect(after.board[3]!.slice(4, 8)).toEqual([2, 2, null, 2]);
  // The state passed in must stay as it was.
  expect(state.board[3]![3]).toBeNull();
});

it("skips a player who can't move, as one action", () => {
  const state = position("BW.WWWW. ........ ........ BW......");
  // Black turns b1 and then holds a1 to c1. White finds no black disc to enclose, so black is on
  // turn again, and the skip adds nothing to the move counters.
  const after = rules.applyMove(state, 1, place(0, 2), random);
  expect(after).toMatchObject({ turn: 1, lastPass: { player: 2 }, moveSeq: 1, moveNumber: 1 });
  // Each move clears `lastPass` first, so seeing player 2 here means that white was skipped a
  // second time.
  const next = rules.applyMove(after, 1, place(3, 2), random);
  expect(next).toMatchObject({ turn: 1, lastPass: { player: 2 } });
});

// The final counts are 3 to 0, 3 to 5 and 4 to 4. The second case shows that the count decides,
// not who moved last.
it.each([
  ["the last disc of a colour is flipped", "BW......", [0, 2], 1],
  ["the player who moved last has fewer discs", "BW.WWWWW", [0, 2], 2],
  ["both have the same number of discs", "BW.BWWWW", [0, 2], "draw"],
])("ends with the count when nobody can move: %s", (_name, rows, [row, col], winner) => {
  const ended = rules.applyMove(position(rows), 1, place(row, col), random);
  expect(ended).toMatchObject({ winner, endReason: "complete", turn: null, legalMoves: [] });
  expect(rules.checkResult(ended)).toMatchObject({ finished: true, draw: winner === "draw" });
});

describe("refusals", () => {
  const opening = position("........ ........ ........ ...WB... ...BW...");
  // The first three rows carry a second fault as well, which pins the order of the checks: a
  // finished game comes before a stranger, a stranger before the turn, and the turn before the
  // kind of move.
  it.each([
    ["game_over", { ...opening, phase: "finished", turn: null, winner: 1 }, 3, place(2, 3)],
    ["not_in_match", opening, 3, place(2, 3)],
    ["not_your_turn", opening, 2, { type: "pass" }],
    ["unknown_move", opening, 1, { type: "pass" }],
    ["out_of_bounds", opening, 1, place("2", 3)],
    ["out_of_bounds", opening, 1, place(2.5, 3)],
    ["cell_occupied", opening, 1, place(3, 3)],
    ["no_flips", opening, 1, place(0, 0)],
  ])("%s", (code, state, player, move) => {
    const refusal = `othello.errors.${code}`;
    const given = state as typeof opening;
    expect(() => rules.validateMove(given, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(given, player, move as GameMove, random)).toThrow(refusal);
  });
});

// The empty board has valid cells but offers no move, so it fails only after the legal moves have
// been computed.
it.each([
  ["a player on turn who cannot place", { board: Array(8).fill(Array(8).fill(null)) }],
  ["a stranger's disc", { board: Array(8).fill([3, ...Array(7).fill(null)]) }],
  ["a pass without a player", { lastPass: {} }],
  ["an end without an outcome", { phase: "finished", turn: null }],
])("reads no save with %s", (_name, damage) => {
  const state = position("........ ........ ........ ...WB... ...BW...");
  expect(rules.readState({ ...state, ...damage })).toBeNull();
});
