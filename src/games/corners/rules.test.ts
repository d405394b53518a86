/*
 * These tests drive the rules through whole states: a state is built, read back by readState,
 * pushed on with applyMove and compared. One seeded random stream serves the file, so adding or
 * moving a test that draws from it changes the numbers that later tests get. Moves are built
 * unchecked, which lets the same helpers make legal and faulty ones.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { handScore, type Placement } from "./board";
import { orientationIndex, orientationsOf, PIECE_ORDER } from "./pieces";
import rules, { type CornersState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * Replaces the randomly drawn opening seat with a fixed one. The passage through readState
 * recomputes anchors and legalMoveCount, which still belong to the drawn seat in the fresh state.
 */
function opening(players: number[], openingSeat = 0): CornersState {
  const fresh = rules.initialState(players, {}, random);
  return rules.readState({ ...fresh, openingSeat, turn: players[openingSeat]! })!;
}

function place(piece: string, cells: string): GameMove {
  const read = cells.split(" ").map((cell) => cell.split(",").map(Number));
  return { type: "place", piece, cells: read };
}

it("has 91 orientations of 21 pieces, and recognizes turned and mirrored ones", () => {
  expect(PIECE_ORDER.flatMap((piece) => orientationsOf(piece))).toHaveLength(91);
  // No turn of the base shape gives index 0 here, and -1 means that no orientation fits.
  const mirroredF = [
    [7, 3],
    [7, 4],
    [8, 4],
    [8, 5],
    [9, 4],
  ] as const;
  expect(orientationIndex("F5", mirroredF)).toBeGreaterThan(0);
  expect(orientationIndex("P5", mirroredF)).toBe(-1);
  // Two equal squares have the right count for I2 but cover only one square, so a check of the
  // length alone would let them through.
  expect(
    orientationIndex("I2", [
      [0, 0],
      [0, 0],
    ]),
  ).toBe(-1);
});

it.each([
  [2, 14, 414],
  [3, 20, 58],
  [4, 20, 58],
])("starts for %i players on a board of %i with %i placements", (seats, size, placements) => {
  // The first and last seats have different start squares but must have equally many openings. The
  // stored count and the listed actions are computed separately and must agree.
  for (const seat of [0, seats - 1]) {
    const state = opening(
      Array.from({ length: seats }, (_, index) => index + 1),
      seat,
    );
    expect(state).toMatchObject({ size, legalMoveCount: placements });
    expect(rules.legalActions(state, seat + 1)).toHaveLength(placements);
  }
});

describe("a second piece", () => {
  // The cases share this state, so they rely on applyMove leaving its input unchanged.
  let state = opening([1, 2]);
  // The square 5,5 has a free diagonal neighbour at 6,6, while 6,5 touches it along an edge. A
  // legal I2 brings player 1 to 3 + 2 = 5.
  state = rules.applyMove(state, 1, place("V3", "4,4 5,4 5,5"), random);
  state = rules.applyMove(state, 2, place("I1", "9,9"), random);

  it.each([
    ["touches a corner", place("I2", "6,6 6,7"), null],
    ["lies beside an own edge", place("I2", "6,5 7,5"), "touches_own_edge"],
    ["lies apart", place("I2", "0,0 0,1"), "no_corner_contact"],
    ["covers a taken square", place("I2", "5,5 6,5"), "cell_occupied"],
    ["sticks out", place("I2", "0,13 0,14"), "out_of_bounds"],
    ["is another shape", place("I2", "6,6 7,7"), "wrong_shape"],
    ["lacks a square", place("I2", "6,6"), "bad_cells"],
    ["was placed before", place("V3", "6,6 7,6 7,7"), "piece_used"],
    ["is none", place("toString", "6,6"), "unknown_piece"],
  ])("that %s", (_name, move, fault) => {
    const play = () => rules.applyMove(state, 1, move, random);
    if (fault) expect(play).toThrow(`corners.errors.${fault}`);
    else expect(play().scores).toEqual({ 1: 5, 2: 1 });
  });
});

it("must cover the player's own start square first", () => {
  expect(() => rules.applyMove(opening([1, 2]), 1, place("I1", "9,9"), random)).toThrow(
    "corners.errors.must_cover_start",
  );
});

it("ranks the player who resigned last, and the others by placed squares", () => {
  let state = opening([1, 2, 3, 4]);
  state = rules.applyMove(state, 1, place("I1", "0,0"), random);
  state = rules.applyMove(state, 2, place("I2", "0,18 0,19"), random);
  // It is player 3's turn, so this also shows that a player may resign out of turn. Players 3 and
  // 4 both have 0 squares and keep their seating order.
  const ended = rules.applyMove(state, 1, { type: "resign" }, random);
  expect(ended).toMatchObject({ winner: 2, rankings: [2, 3, 4, 1], endReason: "resign" });
  expect(rules.readState(ended)).toEqual(ended);
});

/** Plays random placements until nobody has room. */
function playOut(seats: number[]): CornersState {
  let state = opening(seats);
  while (state.turn !== null) {
    const actions = rules.legalActions(state, state.turn) as (Placement & GameMove)[];
    // Draws from the first 400 listed placements at most. The loop ends because each placement
    // uses up a piece.
    const move = actions[random.intBetween(0, Math.min(actions.length, 400) - 1)]!;
    state = rules.applyMove(state, state.turn, move, random);
  }
  return state;
}

it("ends when nobody can place a piece, with shared places for equal scores", () => {
  const ended = playOut([1, 2, 3]);
  const scores = ended.rankings.map((player) => ended.scores[player]!);
  expect(scores).toEqual([...scores].sort((a, b) => b - a));
  expect(ended.stuck.length).toBeGreaterThan(0);
  // Scores are derived, so emptied ones are filled in again, whereas a false winner or exchanged
  // hands make the state unreadable.
  expect(rules.readState({ ...ended, scores: {} })).toEqual(ended);
  expect(rules.readState({ ...ended, winner: ended.rankings[1] })).toBeNull();
  expect(rules.readState({ ...ended, remaining: ended.remaining.toReversed() })).toBeNull();
});

it("gives 15 points for the whole set, and 5 more if the single square came last", () => {
  // The 21 pieces have 89 squares: 89 + 15 = 104, and 104 + 5 = 109.
  expect([handScore([], "I5"), handScore([], "I1"), handScore(PIECE_ORDER, null)]).toEqual([
    104, 109, 0,
  ]);
});
