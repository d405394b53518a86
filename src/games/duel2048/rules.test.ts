/*
 * Plays the duel through its public rules object: slides, refusals, the end of a match, hidden
 * views and saved states. Most tests start from `race`, which goes through the real countdown and
 * then replaces some fields. `slide` and `legal` then make moves without depending on the boards
 * that were drawn.
 */
import { expect, it } from "vitest";
import type { Direction } from "@/runtime/grid/directions";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { sha256Hex } from "../seal/sha256";
import type { Board } from "./board";
import rules from "./rules";
import { carryPrivateBoard, type Duel2048State, MAX_MOVES } from "./state";

/**
 * The seed is fixed, but the tests share this one stream. What a test draws therefore depends on
 * the draws made before it, so a test shouldn't expect a certain board.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const START = 1_000_000;
const phases = rules.timedPhases!;

function race(changes: Partial<Duel2048State> = {}): Duel2048State {
  // The countdown takes 3000 ms, so it closes exactly at START and the race opens at that moment.
  const starting = phases.initializeClock(rules.initialState([7, 9], {}, random), START - 3000);
  // The changes replace whole fields, so `racers` or `secret` must name both players.
  return { ...phases.advancePhase(starting, START, random), ...changes };
}

const slide = (state: Duel2048State, player: number, direction: Direction, at = START) =>
  rules.applyMove(state, player, { type: "slide", direction, serverTimeMs: at }, random);

/**
 * The first direction that changes the player's board. It fails for a player who can't move, as
 * the list is then empty.
 */
const legal = (state: Duel2048State, player: number) =>
  (rules.legalActions(state, player) as GameMove[])[0]!.direction as Direction;

/** One slide before the end: only one pair can still merge. */
const LAST_PAIR: Board = [4, 4, 16, 32, 64, 128, 256, 512, 8, 16, 32, 64, 128, 256, 512, 1024];
/**
 * A full board whose neighbours all differ, so no direction changes it.
 */
const STUCK: Board = [2, 4, 2, 4, 4, 2, 4, 2, 2, 4, 2, 4, 4, 2, 4, 2];
const racer = (score: number, largest: number, moves = 50, finished = true) => ({
  score,
  largest,
  moves,
  finished,
});

it("gives both players the same board, and the same tile after the same move", () => {
  let state = race();
  expect(state.secret[7]).toEqual(state.secret[9]);
  state = slide(state, 7, legal(state, 7));
  const { spawnedValue, spawnedAt } = state.lastMove!;
  expect(state.secret[7]![spawnedAt!]).toBe(spawnedValue);
  // Player 7 gets ahead before player 9 moves. This shows that a tile depends on the player's own
  // number of moves, not on the order of play.
  state = slide(state, 7, legal(state, 7));
  state = slide(state, 9, legal(state, 9));
  expect(state.lastMove!.spawnedValue).toBe(spawnedValue);
  expect(state.racers[7]!.moves).toBe(2);
  // The counters include the moves of both players: two of player 7 and one of player 9.
  expect(state).toMatchObject({ moveSeq: 3, moveNumber: 3, turn: null });
});

it("accepts slides while the race clock is running", () => {
  const state = race();
  const direction = legal(state, 7);
  const { closesAtMs } = state.clock!;
  expect(closesAtMs - START).toBe(420_000);
  expect(() => slide(state, 7, direction, START)).not.toThrow();
  expect(() => slide(state, 7, direction, closesAtMs - 1)).not.toThrow();
  // The closing time itself is already too late, and a slide without a time is refused too.
  for (const late of [closesAtMs, START - 1, undefined]) {
    const move = { type: "slide", direction, serverTimeMs: late };
    expect(() => rules.validateMove(state, 7, move)).toThrow("duel2048.errors.phase_closed");
  }
  // A time set by the player is replaced.
  const claimed = { type: "slide", direction, serverTimeMs: START };
  expect(rules.withServerTime!(claimed, closesAtMs).serverTimeMs).toBe(closesAtMs);
  // A move that isn't a slide loses its time altogether.
  expect(rules.withServerTime!({ ...claimed, type: "x" }, 5)).toEqual({ type: "x", direction });
});

it.each<[string, string, Partial<Duel2048State>, unknown]>([
  ["not_started", "up", { phase: "starting" }, "slide"],
  ["unknown_move", "up", {}, "jump"],
  ["invalid_direction", "north", {}, "slide"],
  ["board_finished", "up", { racers: { 7: racer(0, 4), 9: racer(0, 4) } }, "slide"],
  ["no_change", "up", { secret: { 7: STUCK, 9: STUCK } }, "slide"],
])("refuses with %s", (code, direction, changes, type) => {
  const move = { type: type as string, direction, serverTimeMs: START };
  expect(() => rules.validateMove(race(changes), 7, move)).toThrow(`duel2048.errors.${code}`);
});

it("ends a run at its last move or on a stuck board, and the match with the second run", () => {
  // One move is left, so the next slide ends the run whatever the board looks like.
  const open = racer(100, 8, MAX_MOVES - 1, false);
  const last = race({ racers: { 7: open, 9: open } });
  const done = slide(last, 7, legal(last, 7));
  expect(done.racers[7]).toMatchObject({ moves: MAX_MOVES, finished: true });
  // The race goes on for player 9 alone.
  expect(rules.currentActors(done)).toEqual([9]);
  expect(slide(done, 9, legal(done, 9))).toMatchObject({ endReason: "complete", clock: null });

  const filled = race({
    secret: { 7: LAST_PAIR, 9: LAST_PAIR },
    racers: { 7: racer(0, 1024, 5, false), 9: racer(900, 512) },
  });
  // The two 4s become 8, and the new tile fills the only gap, between 32 and 512. As it is 2 or 4,
  // nothing can merge. The run ends with 8 points against 900.
  const stuck = slide(filled, 7, "left");
  expect(stuck).toMatchObject({ phase: "finished", winner: 9, endReason: "complete" });
  expect(rules.checkResult(stuck).rankings).toEqual([9, 7]);
});

// In the first row 200 points beat 180 despite the smaller tile. In the second the points are
// equal, so 64 beats 32.
it.each([
  [racer(200, 32), racer(180, 64), 7],
  [racer(200, 32), racer(200, 64), 9],
  [racer(200, 64), racer(200, 64), "draw"],
])("when time is up, points decide, then the largest tile", (first, second, winner) => {
  // One run stays open, so that the clock ends the match and not the last slide.
  const open = race({ racers: { 7: { ...first, finished: false }, 9: second } });
  const bell = open.clock!.closesAtMs;
  // Before the closing time the very same object comes back.
  expect(phases.advancePhase(open, bell - 1, random)).toBe(open);
  const closed = phases.advancePhase(open, bell, random);
  expect(closed).toMatchObject({ winner, endReason: "deadline", lastMove: { type: "deadline" } });
  // A finished match must survive being saved as JSON and read again.
  expect(rules.readState(JSON.parse(JSON.stringify(closed)))).toEqual(closed);
});

it("hides the rival's board and the coming tiles, and reveals the sealed ones at the end", () => {
  const state = slide(race(), 7, legal(race(), 7));
  const [own, rivals, spectators] = [
    rules.forPlayer!(state, 7),
    rules.forPlayer!(state, 9),
    rules.forPublic!(state),
  ];
  expect(own).toMatchObject({ privateBoard: state.secret[7], lastMove: state.lastMove });
  // The rival learns who moved, but not the direction or the new tile.
  expect(rivals.lastMove).toEqual({ player: 7, type: "hidden" });
  expect(rivals.secret).toEqual({ 9: state.secret[9] });
  expect(spectators).toMatchObject({ secret: {}, privateBoard: [], myPlayer: null });
  for (const view of [own, rivals, spectators]) {
    // The commitment stays visible during the race, so it can be compared with the tiles at the
    // end.
    expect(view).toMatchObject({ spawnTokens: [], sealSalt: "", commitment: state.commitment });
  }
  const ended = rules.forPublic!(rules.applyMove(state, 7, { type: "resign" }, random));
  // The hash covers the exact JSON text, so the field order has to be `value`, then `slot`. The
  // template below joins the entries with commas.
  const opened = ended.spawnTokens.map(({ value, slot }) => `{"value":${value},"slot":${slot}}`);
  expect(ended).toMatchObject({ winner: 9, secret: {} });
  expect(sha256Hex(`[${opened}]${ended.sealSalt}`)).toBe(state.commitment);
});

it("keeps a player's board when a public state follows", () => {
  const state = race();
  const held = rules.forPlayer!(state, 7);
  const next = rules.forPublic!(slide(state, 9, legal(state, 9)));
  const kept = carryPrivateBoard(held, next);
  expect(kept).toMatchObject({ privateBoard: held.privateBoard, myPlayer: 7, moveSeq: 1 });
  // A public view has no board to carry over, so the next state is returned as it is.
  expect(carryPrivateBoard(rules.forPublic!(state), next)).toBe(next);
  const own = rules.forPlayer!(state, 9);
  expect(carryPrivateBoard(held, own)).toBe(own);
});

// Each case damages one thing. A race clock, for example, has a key that starts with "race" and
// doesn't fit the phase "starting".
it.each<[string, object]>([
  ["a missing board", { secret: { 7: STUCK } }],
  [
    "a run that goes on after its last move",
    { racers: { 7: racer(0, 2, 100, false), 9: racer(0, 2) } },
  ],
  ["a clock of another phase", { phase: "starting" }],
  ["fewer tiles to come", { spawnTokens: [] }],
  ["a winner while the race runs", { winner: 7 }],
])("refuses a save with %s", (_name, damage) => {
  // The undamaged state must be accepted, or the refusal below would prove nothing.
  expect(rules.readState(race())).not.toBeNull();
  expect(rules.readState({ ...race(), ...damage })).toBeNull();
});
