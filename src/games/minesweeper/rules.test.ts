/*
 * Checks the Minesweeper rules without a table, from dealing a field to reading a save. Moves go
 * through `play`, which stamps them with a server time before applying them, as the penalty for a
 * mine depends on that clock. The tests start from a fresh game or a prepared race and share these
 * states, so applying a move must leave its input unchanged.
 */
import { describe, expect, it } from "vitest";
import { sha256Hex } from "@/games/seal/sha256";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { type Cell, drawMines, SPOTS } from "./board";
import rules from "./rules";
import { type MinesweeperState, START_AREA } from "./state";
import { FIELD, race, SAFE } from "./testPosition";

/**
 * The fixed seed gives the same fields on each run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);
/**
 * Moves name a row and a column, so cell 72 becomes row 8, column 0.
 */
const at = (type: string, cell: Cell): GameMove => ({ type, ...SPOTS[cell] });
const play = (state: MinesweeperState, player: number, move: GameMove, nowMs = 1000) =>
  rules.applyMove(state, player, rules.withServerTime!(move, nowMs), random);

it("creates the same sealed field for both players, without mines in the open middle", () => {
  for (let game = 0; game < 50; game++) {
    const state = rules.initialState([1, 2], {}, random);
    // Ten mines and nine open cells make 19 different cells only if no mine repeats or lies in the
    // middle.
    expect(new Set([...state.minefield, ...START_AREA]).size).toBe(19);
    expect(state.minefield).toEqual([...state.minefield].sort((a, b) => a - b));
    // The hash covers the salt and the mines in their stored order, so a reordered field would no
    // longer match its commitment.
    const text = `${state.sealSalt}|${state.minefield.map(String).join(",")}`;
    expect(sha256Hex(text)).toBe(state.commitment);
  }
  const view = rules.forPlayer!(fresh, 2);
  expect(view.privateBoard.flatMap((cell, index) => (cell === "covered" ? [] : index))).toEqual(
    START_AREA,
  );
  // Every cell can hold a mine, and none holds two.
  expect(drawMines([...Array(10).keys()], () => 0)).toEqual([...Array(10).keys()]);
  // Each draw moves the first cell into the gap and then shortens the list. Taking the last place
  // gives 9 and leaves 1 to 8 and then 0, so 0 comes next, then 1.
  expect(drawMines([...Array(10).keys()], (n) => n - 1)).toEqual([9, 0, 1, 2, 3, 4, 5, 6, 7, 8]);
});

it("starts when both players are ready", () => {
  const first = play(fresh, 2, { type: "ready" });
  expect(first).toMatchObject({ phase: "ready", turn: 1, ready: { 1: false, 2: true } });
  // Only the player who isn't ready yet can still act.
  expect(rules.currentActors(first)).toEqual([1]);
  expect(play(first, 1, { type: "ready" })).toMatchObject({ phase: "race", turn: 2, moveSeq: 2 });
});

it("opens the area around an empty cell, including the open middle and flagged cells", () => {
  // Opens every cell except the corner behind the mines.
  const flagged = play(race(), 1, at("toggle_flag", 80));
  expect(flagged.lastMove).toMatchObject({ row: 8, col: 8, outcome: "flagged" });
  // Cell 80 is opened by the spread from 72, which also removes its flag. A direct reveal of a
  // flagged cell is refused.
  const opened = play(flagged, 1, at("reveal", 72));
  expect(opened.secret[1]).toMatchObject({ flags: [], detonated: [] });
  // Of 71 safe cells, 70 are open: the nine from the start and 61 new ones.
  expect(opened.secret[1]!.revealed).toHaveLength(70);
  expect(opened.lastMove).toMatchObject({ outcome: "safe", revealed: 61 });
  // Progress leaves out the open middle, so the rival stands at 0, and 61 of the other 62 cells
  // give 98 percent.
  expect(opened.racers).toMatchObject({ 1: { progress: 98 }, 2: { progress: 0 } });
});

it("a mine costs five seconds and counts as a separate step", () => {
  const hit = play(race(), 1, at("reveal", FIELD[0]!), 10_000);
  expect(hit).toMatchObject({ racers: { 1: { recoveryPending: true } }, phase: "race" });
  // Hit at 10,000 ms plus the penalty of 5,000. The limit itself is allowed: 14,999 is refused
  // below and 15,000 accepted.
  expect(rules.actionNotBeforeMs!(hit, 1)).toBe(15_000);
  expect(rules.legalActions(hit, 1)).toEqual([{ type: "recover", serverTimeMs: 15_000 }]);
  for (const move of [at("reveal", 80), at("toggle_flag", 80), { type: "recover" }]) {
    expect(() => play(hit, 1, move, 14_999)).toThrow("recovery_pending");
  }
  // The time in the client's move is ignored, so nobody can recover early.
  expect(() => play(hit, 1, { type: "recover", serverTimeMs: 20_000 }, 14_999)).toThrow();
  const back = play(hit, 1, { type: "recover" }, 15_000);
  expect(rules.readState(back)).toEqual(back);
  expect(() => play(back, 1, { type: "recover" }, 15_000)).toThrow("no_recovery_pending");
  expect(play(back, 1, at("reveal", 80)).lastMove?.outcome).toBe("safe");
});

it("ends with the last safe cell, and then reveals the mines", () => {
  // Cell 8 is the corner that the mines cut off, so it needs its own reveal.
  const almost = race({ open: SAFE.filter((cell) => cell !== 8) });
  expect(rules.forPublic!(almost)).toMatchObject({ minefield: [], sealSalt: "", secret: {} });
  const won = play(almost, 2, at("reveal", 8));
  expect(won).toMatchObject({ winner: 2, endReason: "cleared", turn: null, phase: "finished" });
  expect(rules.readState(won)).toEqual(won);
  // After the end, the loser and the public also get the mines and the salt, with which the
  // commitment can be checked.
  for (const view of [rules.forPublic!(won), rules.forPlayer!(won, 1)]) {
    expect(view).toMatchObject({ minefield: FIELD, sealSalt: won.sealSalt });
  }
  expect(() => play(won, 1, at("reveal", 8))).toThrow("game_over");
});

it("shows rival and spectators only who moved", () => {
  const moved = play(race(), 1, at("reveal", 72));
  const hiddenMove = {
    player: 1,
    type: "hidden",
    row: null,
    col: null,
    outcome: null,
    revealed: 0,
  };
  expect(rules.forPlayer!(moved, 2)).toMatchObject({ lastMove: hiddenMove, secret: { 2: {} } });
  // Needs its own check, because `toMatchObject` ignores extra properties.
  expect(rules.forPlayer!(moved, 2).secret).not.toHaveProperty("1");
  expect(rules.forPublic!(moved).lastMove).toEqual(hiddenMove);
  expect(rules.forPlayer!(moved, 1).lastMove).toEqual(moved.lastMove);
});

it("a resignation lets the other player win, even before the start", () => {
  const ended = play(fresh, 1, { type: "resign" });
  // A resignation ends the game without being counted or recorded as a move.
  expect(ended).toMatchObject({ winner: 2, endReason: "resign", moveNumber: 0, lastMove: null });
});

describe("refusals", () => {
  const flagged = play(race(), 1, at("toggle_flag", 80));
  // Each move breaks one rule. Cell 40 is the centre, open from the start, and row 9 is just past
  // the last row, 8.
  it.each([
    ["not_in_match", race(), 3, at("reveal", 80)],
    ["not_started", fresh, 1, at("reveal", 80)],
    ["already_ready", play(fresh, 1, { type: "ready" }), 1, { type: "ready" }],
    ["unknown_move", race(), 1, { type: "ready" }],
    ["out_of_bounds", race(), 1, { type: "reveal", row: 9, col: 0 }],
    ["already_revealed", race(), 1, at("toggle_flag", 40)],
    ["cell_flagged", flagged, 1, at("reveal", 80)],
  ])("%s", (code, state, player, move) => {
    expect(() => rules.validateMove(state, player, move as GameMove)).toThrow(
      `minesweeper.errors.${code}`,
    );
  });
});

// Each change is laid over a valid race, so only the named damage can be the reason. The open mine
// replaces another one, which keeps the count at ten.
it.each([
  ["an open mine", { minefield: [...FIELD.slice(0, 9), 40] }],
  ["nine mines", { minefield: FIELD.slice(0, 9) }],
  ["a commitment in capitals", { commitment: fresh.commitment.toUpperCase() }],
  ["a race for which a player is not ready", { ready: { 1: true, 2: false } }],
  [
    "a flag on an open cell",
    { secret: { ...race().secret, 1: { ...race().secret[1], flags: [40] } } },
  ],
  ["a last move off the field", { lastMove: { player: 1, type: "reveal", row: 9, col: 0 } }],
  ["a player's view", rules.forPlayer!(race(), 1)],
])("reads no save with %s", (_name, damage) => {
  expect(rules.readState({ ...race(), ...damage })).toBeNull();
});
