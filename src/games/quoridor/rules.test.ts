/*
 * Checks the Quoridor rules and the board functions under them. Scenarios start from `fresh`,
 * which `table` overlays with pawns, walls and other changes and passes through `readState`, so
 * the legal moves are computed as for a stored game. The list of legal walls is compared with a
 * plain search over random positions. The random stream has fixed starting words, so a full run
 * repeats the same positions.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import {
  buildGraph,
  cellOf,
  type Graph,
  goalRow,
  listLegalWalls,
  pawnTargets,
  rowOf,
  type WallSlot,
  wallConflicts,
  withWall,
} from "./board";
import rules, { type QuoridorState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * Player 1 holds seat 0 and moves first, whatever the die in `initialState` gave.
 */
const fresh = { ...rules.initialState([1, 2], {}, random), openingSeat: 0 as const, turn: 1 };

/**
 * Reads a wall such as "34h": anchor row 3, column 4, horizontal, so it lies between rows 3 and 4
 * across columns 4 and 5.
 */
const wall = (name: string): WallSlot => {
  const [row, col, orientation] = name.split("");
  return { row: Number(row), col: Number(col), orientation: orientation as "h" | "v" };
};
const move = (row: unknown, col: unknown): GameMove => ({ type: "move", row, col });
const build = (name: string): GameMove => ({ type: "wall", ...wall(name) });

const table = (pawns: [number, number], walls = "", changes: Partial<QuoridorState> = {}) =>
  rules.readState({
    ...fresh,
    pawns,
    walls: walls.split(" ").filter(Boolean).map(wall),
    ...changes,
  })!;

it.each([
  ["steps in three directions at the edge", [76, 4], "", [67, 77, 75]],
  ["jumps straight over the rival", [49, 40], "", [31, 50, 58, 48]],
  ["steps beside the rival when a wall closes the way on", [49, 40], "34h", [41, 39, 50, 58, 48]],
  ["steps beside the rival at the edge of the board", [13, 4], "", [5, 3, 14, 22, 12]],
  ["never goes through a wall between the pawns", [49, 40], "44h", [50, 58, 48]],
] as const)("a pawn %s", (_name, pawns, walls, targets) => {
  const graph = buildGraph(walls ? [wall(walls)] : []);
  // The order counts too: directions run up, right, down, left, and the cells reached by a jump
  // take the place of the rival's cell.
  expect(pawnTargets(graph, pawns, 0)).toEqual(targets);
});

/** A plain search without optimizations, to compare with. */
function reaches(graph: Graph, from: number, row: number): boolean {
  const seen = new Set([from]);
  // A Set's iterator also visits members added during the loop, so this goes on until no new cell
  // turns up.
  for (const cell of seen) for (const next of graph[cell]!) seen.add(next);
  return [...seen].some((cell) => rowOf(cell) === row);
}

it("offers exactly the walls that leave a path for both players", () => {
  for (let round = 0; round < 150; round++) {
    const walls: WallSlot[] = [];
    let graph = buildGraph([]);
    // The ranges keep seat 0 off row 0 and seat 1 off row 8, their goals.
    const pawns = [random.intBetween(9, 80), random.intBetween(0, 71)];
    if (pawns[0] === pawns[1]) continue;
    const isOpen = (walled: Graph) =>
      pawns.every((cell, seat) => reaches(walled, cell, goalRow(seat)));
    for (let built = 0; built < round % 19; built++) {
      const legal = listLegalWalls(graph, walls, pawns);
      const next = random.oneOf(legal);
      walls.push(next);
      graph = withWall(graph, next);
    }
    const expected: WallSlot[] = [];
    // `toEqual` compares the order as well: anchors row by row, "h" before "v".
    for (let anchor = 0; anchor < 64; anchor++) {
      for (const orientation of ["h", "v"] as const) {
        const slot = { row: Math.floor(anchor / 8), col: anchor % 8, orientation };
        if (!wallConflicts(walls, slot) && isOpen(withWall(graph, slot))) expected.push(slot);
      }
    }
    expect(listLegalWalls(graph, walls, pawns)).toEqual(expected);
  }
});

it("arriving at the goal wins, even if the position repeats or the limit is reached", () => {
  // Cell 13 is row 1, column 4, one step from seat 0's goal, and the next move is number 300.
  const state = table([13, 40], "", { moveNumber: 299, moveSeq: 299 });
  expect(rules.applyMove(state, 1, move(0, 4), random)).toMatchObject({
    winner: 1,
    endReason: "reached_goal",
  });
  expect(rules.applyMove(state, 1, move(1, 5), random)).toMatchObject({
    winner: "draw",
    endReason: "move_limit",
  });
});

it("the third repetition of a position is a draw, unless a wall was placed in between", () => {
  const round = [move(7, 4), move(1, 4), move(8, 4), move(0, 4)];
  const play = (state: QuoridorState, moves: GameMove[]) =>
    moves.reduce((now, next) => rules.applyMove(now, now.turn!, next, random), state);
  // The start counts as the first occurrence, so four moves bring the second and eight the third.
  expect(play(fresh, [...round, ...round])).toMatchObject({
    winner: "draw",
    endReason: "repetition",
  });
  // Each wall empties the counts, so the start layout is back at 1 after "70h" and reaches only 2
  // after the last round.
  const walled = play(fresh, [...round, build("00h"), build("70h")]);
  expect(play(walled, round).phase).toBe("move");
});

describe("refusals", () => {
  // Seat 0 is in the corner, and one more wall would enclose it.
  const corner = table([cellOf(8, 0), 4], "70h");
  // The out-of-bounds wall also has an invalid direction, which fixes the order of those two
  // checks. In the corner, "70h" closes the top of columns 0 and 1, and "71v" would close the side
  // towards column 2.
  it.each([
    ["not_in_match", fresh, 3, move(7, 4)],
    ["not_your_turn", fresh, 2, move(1, 4)],
    ["unknown_move", fresh, 1, { type: "jump" }],
    ["out_of_bounds", fresh, 1, { type: "wall", row: 8, col: 0, orientation: "d" }],
    ["illegal_step", fresh, 1, move(6, 4)],
    ["invalid_orientation", fresh, 1, { type: "wall", row: 0, col: 0, orientation: "d" }],
    ["no_walls", table([76, 4], "", { reserves: [0, 10] }), 1, build("00h")],
    ["wall_overlap", corner, 1, build("71h")],
    ["wall_overlap", corner, 1, build("70v")],
    ["path_blocked", corner, 1, build("71v")],
  ])("%s", (code, state, player, intent) => {
    expect(() => rules.validateMove(state, player, intent as GameMove)).toThrow(
      `quoridor.errors.${code}`,
    );
    expect(() => rules.applyMove(state, player, intent as GameMove, random)).toThrow(code);
  });
});

it.each([
  ["pawns on one cell", { pawns: [40, 40] }],
  ["a pawn that has arrived", { pawns: [4, 40] }],
  ["walls that cross", { walls: [wall("00h"), wall("00v")] }],
  ["a third repetition", { positions: { "76:4:0": 3 } }],
  ["a last move without a seat", { lastMove: { type: "move", row: 7, col: 4 } }],
  ["a last wall without a direction", { lastMove: { type: "wall", seat: 0, row: 7, col: 4 } }],
])("reads no running game with %s", (_name, damage) => {
  expect(rules.readState({ ...fresh, ...damage })).toBeNull();
  // Without the damage the state is read, even with an empty list in place of the position counts.
  expect(rules.readState({ ...fresh, positions: [] })).not.toBeNull();
});
