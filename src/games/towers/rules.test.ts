/*
 * Checks the rules of Towers from the first position to the end of a game, and the reading of
 * stored states. Boards are drawn as seven rows from r = −3 to 3, each starting at its lowest q: a
 * digit is a tower of player 1 with that height, and a to c are heights 1 to 3 of player 2. Most
 * tests play a placement through applyMove and compare the state it returns.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { connectDistance, floorsOf } from "./board";
import rules from "./rules";
import { position } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const place = (q: unknown, r: unknown): GameMove => ({ type: "place", q, r });
const play = (state: ReturnType<typeof position>, q: number, r: number) =>
  rules.applyMove(state, state.turn!, place(q, r), random);

/** The starting position; player 1 moves next. */
const opening = (middle = "") => `.a.. ..... .....1 ${middle.padEnd(7, ".")} 1..... ..... ..a.`;

it("starts with two towers each, which can grow and spread", () => {
  const state = position(opening());
  expect(rules.initialState([1, 2], {}, random)).toMatchObject({ board: state.board });
  // Two floors plus a largest group of 1 make an influence of 3.
  expect([state.scores, state.reserves]).toEqual([
    { 1: 3, 2: 3 },
    { 1: 14, 2: 14 },
  ]);
  const floors = floorsOf(state);
  // A route has to cross seven columns or rows. Each seat already holds a tower at both ends, so 5
  // blocks are missing.
  expect([connectDistance(floors, 0), connectDistance(floors, 1)]).toEqual([5, 5]);
  expect(state.legalTargets.map(({ q, r, kind }) => `${q},${r} ${kind}`)).toEqual([
    "-3,0 expand",
    "-3,1 build",
    "-3,2 expand",
    "-2,0 expand",
    "-2,1 expand",
    "2,-1 expand",
    "2,0 expand",
    "3,-2 expand",
    "3,-1 build",
    "3,0 expand",
  ]);
});

it("a tower can be captured from a neighbour of at least the same height, and grows by a floor", () => {
  // The own tower at −2, 0 has height 1, too low for the rival's height 2 beside it; a second
  // floor makes them level.
  const low = position(opening(".1b"));
  expect(() => play(low, -1, 0)).toThrow("towers.errors.capture_unsupported");
  const level = position(opening(".2b"));
  const taken = play(level, -1, 0);
  expect(taken.lastMove).toEqual({
    q: -1,
    r: 0,
    player: 1,
    kind: "capture",
    previousOwner: 2,
    previousHeight: 2,
    height: 3,
  });
  expect(taken.board).toContainEqual({ q: -1, r: 0, owner: 1, height: 3 });
  expect(taken).toMatchObject({ turn: 2, reserves: { 1: 13, 2: 14 }, winner: null });
});

it("connecting both edges wins, even with the last block, and the shortest path is shown", () => {
  // The middle row lacks one tower. There is also a longer route around it.
  const state = position(".a.. ..... .111.. 1111a11 ...... ..... ..a.", {
    reserves: { 1: 1, 2: 0 },
  });
  // Capturing 1, 0 closes the gap with the last block in the game, so a connection has to count
  // before the empty supply does.
  const won = play(state, 1, 0);
  expect(won).toMatchObject({ winner: 1, endReason: "connection", legalMoveCount: 0 });
  expect(won.winningRoute).toEqual([-3, -2, -1, 0, 1, 2, 3].map((q) => ({ q, r: 0 })));
  // Player 2 can resign out of turn, and this doesn't count as a move.
  const given = rules.applyMove(position(opening()), 2, { type: "resign" }, random);
  expect(given).toMatchObject({ winner: 1, endReason: "resign", winningRoute: [], moveNumber: 0 });
});

describe("an end without a connection", () => {
  it.each([
    ["the last block is placed", opening(), { 1: 1, 2: 0 }, "supply_exhausted", 1],
    [
      "both players have the same influence",
      opening().replace(/a.$/, "b."),
      { 1: 1, 2: 0 },
      "supply_exhausted",
      "draw",
    ],
    ["the rival has no tower left", ".... ..... ...... .1a....", { 1: 5, 2: 5 }, "blocked", 1],
  ])("%s", (_, rows, reserves, endReason, winner) => {
    const state = position(rows, { reserves });
    // Without a capture, player 1 builds at −3, 1 and reaches an influence of 3 + 1 = 4. The rival
    // has 3 in the opening and 4 with its taller tower, hence the draw.
    const { q, r } = state.legalTargets.find(({ kind }) => kind === "capture") ?? { q: -3, r: 1 };
    expect(play(state, q, r)).toMatchObject({ endReason, winner, turn: null });
  });
});

describe("refusals", () => {
  const state = position(opening(".3c"));
  it.each([
    ["not_in_match", 3, place(-3, 0)],
    ["not_your_turn", 2, place(-3, 0)],
    ["unknown_move", 1, { type: "pass" }],
    ["out_of_bounds", 1, place(1.5, 0)],
    ["out_of_bounds", 1, place("0", 0)],
    ["out_of_bounds", 1, place(3, 1)],
    ["expansion_disconnected", 1, place(0, 2)],
    ["tower_complete", 1, place(-2, 0)],
    ["tower_complete", 1, place(-1, 0)],
  ])("%s", (code, player, move) => {
    const refusal = `towers.errors.${code}`;
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

it("refuses a running game that is decided or stuck, and impossible boards", () => {
  const state = position(opening());
  const [tower] = state.board;
  expect(() => position(opening("1111111"))).toThrow("No running game");
  // Reserves of 0 or a board without own towers leave player 1 no legal cell, 15 blocks are more
  // than the 14 at the start, and the repeated tower fills one cell twice.
  for (const damage of [
    { reserves: { 1: 0, 2: 3 } },
    { reserves: { 1: 15, 2: 3 } },
    { board: state.board.filter(({ owner }) => owner === 2) },
    { board: [...state.board, tower] },
    { lastMove: {} },
    { endReason: undefined },
  ]) {
    expect(rules.readState({ ...state, ...damage })).toBeNull();
  }
  // Computed fields are replaced on reading, so wrong stored ones leave no trace.
  expect(rules.readState({ ...state, scores: { 1: 99 }, legalTargets: [] })).toEqual(state);
});
