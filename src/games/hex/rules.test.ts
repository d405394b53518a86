import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import { position } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

const place = (row: unknown, col: unknown): GameMove => ({ type: "place", row, col });
/** A red column without its third stone, and a side branch. */
const COLUMN = `...R ...R .... ...RR ${"...R ".repeat(7)}`.trim();

it("a chain from top to bottom wins, and the state contains its whole group", () => {
  const state = position(COLUMN);
  expect(state.toConnect).toEqual([1, 11]);
  const won = rules.applyMove(state, 1, place(2, 3), random);
  expect(won).toMatchObject({ winner: 1, endReason: "connected", legalMoveCount: 0 });
  expect(won.winningChain).toHaveLength(12);
  expect(won.winningChain).toContainEqual([3, 4]);
});

it("connects only adjacent cells", () => {
  const steps = (lean: -1 | 1) =>
    Array.from(
      { length: 11 },
      (_, row) => ".".repeat(lean < 0 ? 10 - row : row) + (row === 5 ? "" : "R"),
    );
  const [touching, apart] = [position(steps(-1).join(" ")), position(steps(1).join(" "))];
  expect(touching.toConnect[0]).toBe(1);
  expect(rules.applyMove(touching, 1, place(5, 5), random).winner).toBe(1);
  expect(rules.applyMove(apart, 1, place(5, 5), random).winner).toBeNull();
});

it("red doesn't win by connecting left and right", () => {
  const state = position("RRRRRRRRRR.");
  expect(rules.applyMove(state, 1, place(0, 10), random)).toMatchObject({ winner: null, turn: 2 });
});

describe("refusals", () => {
  const state = position("B");
  it.each([
    ["not_in_match", 3, place(1, 1)],
    ["not_your_turn", 2, place(1, 1)],
    ["unknown_move", 1, { type: "pass" }],
    ["out_of_bounds", 1, place(2.5, 0)],
    ["out_of_bounds", 1, place("2", 0)],
    ["out_of_bounds", 1, place(0, 11)],
    ["cell_occupied", 1, place(0, 0)],
  ])("%s", (code, player, move) => {
    const refusal = `hex.errors.${code}`;
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

it("refuses a running game that is decided, and a draw", () => {
  const won = rules.applyMove(position(COLUMN), 1, place(2, 3), random);
  expect(rules.readState(won)).toEqual(won);
  expect(rules.readState({ ...won, phase: "move", turn: 1, winner: null })).toBeNull();
  expect(rules.readState({ ...won, winner: "draw" })).toBeNull();
});
