/*
 * Tests the rules through the public methods of `rules`, on boards drawn as text that `position`
 * turns into states. The cases cover the opening, gardens won and lost, the ways a match ends,
 * refused moves and damaged saved states. Coordinates count rows and columns from 0, with the
 * spring at (3, 3).
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules from "./rules";
import { position } from "./testPosition";

/**
 * Fixed words make the random stream the same in every run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * The parameters are `unknown` so that the refusal cases can pass malformed values, such as row
 * 0.5 or rotation "1".
 */
const lay = (row: unknown, col: unknown, tile: unknown, rotation: unknown): GameMove => ({
  type: "place",
  row,
  col,
  tile,
  rotation,
});

const OPENING = `
  .......
  .......
  .......
  ...┼...
  .......
  .......
  .......`;

/** The water can reach the north-western garden with the next tile. */
const NORTH_WEST = `
  .......
  .│.....
  .└─┓...
  ...┼...
  .......
  .......
  .......`;

/** After one more curve, no canal is open. */
const NEARLY_CLOSED = `
  .......
  .......
  ...┌┐..
  ..┏┼┛..
  ..┗....
  .......
  .......`;

/** Only the western garden is still dry. */
const LAST_GARDEN = `
  .│...│.
  .│...│.
  ┌┤...├┐
  .├─┼─┤└
  .│...│.
  .│...│.
  .│...│.`;

it("starts with six possible placements on each side of the spring", () => {
  const state = position(OPENING);
  // A cell beside the spring needs an arm towards it, which allows one straight, two curves and
  // three tees: 6 variants on 4 sides make 24.
  expect(state).toMatchObject({ legalMoveCount: 24, remainingGardens: 6, scores: { 1: 0, 2: 0 } });
  const actions = rules.legalActions(state, 1);
  expect(actions).toHaveLength(24);
  expect(actions).toMatchObject({ 0: lay(2, 3, "straight", 0) });
  expect(rules.legalActions(state, 2)).toEqual([]);
});

it("a garden belongs to the player who first leads a canal into its gate", () => {
  const watered = rules.applyMove(position(NORTH_WEST), 1, lay(0, 1, "tee", 1), random);
  expect(watered.lastMove).toMatchObject({ player: 1, claimedGardens: ["northwest"] });
  expect(watered).toMatchObject({ turn: 2, remainingGardens: 5, deadGardens: [] });
  // Player 1 now owns four tiles and one garden, 4 + 5 = 9; player 2 owns one tile.
  expect(watered.scores).toEqual({ 1: 9, 2: 1 });
});

it("a garden is lost if its gate is filled without a canal, or can't be reached any more", () => {
  // This curve opens right and down. It takes the water from below but leaves the top edge, where
  // the gate is, closed.
  const blocked = rules.applyMove(position(NORTH_WEST), 1, lay(0, 1, "curve", 1), random);
  expect(blocked).toMatchObject({ deadGardens: ["northwest"], remainingGardens: 5 });
  const enclosed = `
    ┌.┐....
    └┴┤....
    ..└┐...
    ...┼...
    .......
    .......
    .......`;
  // Canals open into the gate cell from the left, the right and below. A tile there would need a
  // fourth arm for the gate, and a tee has just three.
  expect(position(enclosed).deadGardens).toEqual(["northwest"]);
});

it("in a corner, only the bend that stays on the board fits", () => {
  const beside = `
    .┬.....
    .│.....
    .└─┐...
    ...┼...
    .......
    .......
    .......`;
  const actions = rules.legalActions(position(beside), 1) as readonly GameMove[];
  const inCorner = actions.filter(({ row, col }) => row === 0 && col === 0);
  // The neighbour on the right opens towards the corner. A straight or a tee would send an arm off
  // the board; the bend leads down instead.
  expect(inCorner).toEqual([lay(0, 0, "curve", 1)]);
});

describe("the end", () => {
  // Starting from move number 35, the move also reaches the limit of 36, so the first row shows
  // that `all_gardens` takes precedence. In the last row the curve closes the final loop at the
  // spring with three tiles on each side, hence the draw.
  it.each([
    ["all_gardens", 1, LAST_GARDEN, 35, lay(3, 0, "curve", 3)],
    ["canal_limit", 1, NORTH_WEST, 35, lay(0, 1, "tee", 1)],
    ["blocked", "draw", NEARLY_CLOSED, 5, lay(4, 3, "curve", 3)],
  ])("comes by %s", (endReason, winner, drawing, moveNumber, move) => {
    const end = rules.applyMove(position(drawing, { moveNumber }), 1, move, random);
    expect(end).toMatchObject({ endReason, winner, turn: null, legalMoveCount: 0 });
    expect(rules.readState(end)).toEqual(end);
    // The same board passed off as still running must be refused, because its end condition is
    // already met.
    const running = { ...end, phase: "move", turn: 2, winner: null, endReason: null };
    expect(rules.readState(running)).toBeNull();
  });

  it("the rival of a player who resigns wins, even out of turn and behind", () => {
    const ahead = position(LAST_GARDEN, { turn: 2 });
    const end = rules.applyMove(ahead, 1, { type: "resign" }, random);
    // Resigning doesn't count as a move, so `moveNumber` stays as it was.
    expect(end).toMatchObject({ winner: 2, endReason: "resign", moveNumber: ahead.moveNumber });
  });
});

describe("refusals", () => {
  const state = position(NORTH_WEST);
  it.each([
    ["not_in_match", 3, lay(0, 1, "tee", 1)],
    ["not_your_turn", 2, lay(0, 1, "tee", 1)],
    ["unknown_move", 1, { type: "pass" }],
    ["out_of_bounds", 1, lay(0.5, 1, "tee", 1)],
    ["out_of_bounds", 1, lay(0, 7, "tee", 1)],
    ["unknown_tile", 1, lay(1, 1, "source", 0)],
    ["invalid_rotation", 1, lay(0, 1, "straight", 2)],
    ["invalid_rotation", 1, lay(0, 1, "tee", "1")],
    ["cell_occupied", 1, lay(1, 1, "tee", 1)],
    ["illegal_connection", 1, lay(0, 1, "straight", 1)],
    ["illegal_connection", 1, lay(6, 6, "curve", 3)],
  ])("%s", (code, player, move) => {
    // Both entry points must refuse with the same code, so that `applyMove` can't be used to skip
    // the check.
    const refusal = `zedad.errors.${code}`;
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move as GameMove, random)).toThrow(refusal);
  });
});

it("refuses boards without the spring, with tiles of unknown players or inconsistent gardens", () => {
  const state = position(NORTH_WEST);
  const withTile = (row: number, col: number, tile: object | null) => ({
    board: state.board.map((cells, r) => cells.map((t, c) => (r === row && c === col ? tile : t))),
  });
  // Each entry breaks one stored field; the last one is a `lastMove` that lacks `claimedGardens`.
  for (const damage of [
    withTile(3, 3, null),
    withTile(3, 3, { tile: "source", rotation: 1, owner: null }),
    withTile(1, 1, { tile: "straight", rotation: 0, owner: null }),
    withTile(6, 6, { tile: "source", rotation: 0, owner: null }),
    { gardens: state.gardens.toReversed() },
    { maxMoves: 40 },
    { lastMove: { row: 1, col: 1, tile: "tee", rotation: 0, player: 1 } },
  ]) {
    expect(rules.readState({ ...state, ...damage })).toBeNull();
  }
  // Damaged computed fields are no reason to refuse: they are ignored and worked out again.
  expect(rules.readState({ ...state, scores: {}, legalMasks: [], deadGardens: 7 })).toEqual(state);
});
