/*
 * Tests the tile race from the deal to the saved result. The shared states are built in steps:
 * `starting` has a clock, `running` has entered the race, and `race` swaps the dealt boards for
 * the known `TILES`. Tests pass these states through `play` and its helpers, which return new
 * states, so the shared ones stay usable. Several tests use `toBe` to require the very same object
 * when a move or a clock check changes nothing.
 */
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { freePairs, isFreeTile, isMatchingPair, type TilePair, withoutPair } from "./board";
import rules from "./rules";
import { readTiles } from "./savedState";
import type { TilePairsState } from "./state";

/**
 * A fixed seed makes each run deal the same boards. The tests share the stream, so drawing more
 * from it earlier changes the later deals.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const START = 1_000_000;
const phases = rules.timedPhases!;

// biome-ignore format: a board, row by row.
const TILES = [
  1, 2, 3, 4, 5, 1,
  2, 6, 7, 8, 9, 6,
  3, 10, 4, 5, 11, 12,
  7, 12, 8, 9, 11, 10,
];

/** After the pair of elevens, no other pair can be taken. */
// biome-ignore format: a board, row by row.
const LOCKED = [
  1, 3, 4, 5, 6, 2,
  7, 1, 8, 9, 2, 10,
  8, 7, 3, 4, 10, 9,
  11, 5, 6, 12, 12, 11,
];

/**
 * The clock starts 3000 ms early so that the next line can enter the race at `START`. That needs a
 * starting phase no longer than this, since `advancePhase` does nothing before the clock closes.
 */
const starting = phases.initializeClock(rules.initialState([7, 9], {}, random), START - 3000);
const running = phases.advancePhase(starting, START, random);
const race: TilePairsState = {
  ...running,
  secret: {
    7: { tiles: TILES, hint: null, hintsUsed: 0 },
    9: { tiles: TILES, hint: null, hintsUsed: 0 },
  },
};

const play = (state: TilePairsState, player: number, move: GameMove) => {
  // The move is spread last, so a test case can replace the phase key or the time with a wrong
  // one.
  const stamped = { phaseKey: "race:0", serverTimeMs: START, ...move };
  rules.validateMove(state, player, stamped);
  return rules.applyMove(state, player, stamped, random);
};
const take = (state: TilePairsState, player: number, pair: TilePair) =>
  play(state, player, { type: "pair", pair });
const hint = (state: TilePairsState, hintRevision: number, alternate?: boolean) =>
  play(state, 7, { type: "hint", hintRevision, alternate });

/** Takes this many pairs, always the first possible one. */
function clear(state: TilePairsState, player: number, count: number): TilePairsState {
  for (let left = count; left > 0; left--) {
    // Fails if no pair is free, so a count is only usable if taking the first pair each time gets
    // that far.
    state = take(state, player, freePairs(state.secret[player]!.tiles)[0]!);
  }
  return state;
}

it("a tile is free at the end of its row or beside a gap", () => {
  expect([0, 5, 6, 11].every((index) => isFreeTile(TILES, index))).toBe(true);
  // Tiles 1, 4 and 7 have neighbours on both sides. The others are no positions: 24 is just past
  // the end, −1 before the start, and 0.5 isn't whole.
  expect([1, 4, 7, 24, -1, 0.5].some((index) => isFreeTile(TILES, index))).toBe(false);
  expect(freePairs(TILES)).toEqual([[0, 5]]);
  const opened = withoutPair(TILES, [0, 5]);
  // Removing 0 and 5 opens tile 1, which has kind 2 like tile 6 at the start of the next row.
  expect(freePairs(opened)).toEqual([[1, 6]]);
  // Both places are now null and so equal, yet a gap can't be taken.
  expect(isMatchingPair(opened, [0, 5])).toBe(false);
});

it("both players get the same board, which can be cleared in any order of pairs", () => {
  for (let deal = 0; deal < 50; deal++) {
    const { secret } = rules.initialState([7, 9], {}, random);
    expect(secret[7]).toEqual(secret[9]);
    let tiles = secret[7]!.tiles;
    for (let pair = 0; pair < 12; pair++) {
      const pairs = freePairs(tiles);
      expect(pairs).not.toEqual([]);
      // Takes a random free pair each time, so the test covers many orders and not just the one
      // used to build the deal.
      tiles = withoutPair(tiles, random.oneOf(pairs));
    }
    expect(readTiles(secret[7]!.tiles)).toEqual(secret[7]!.tiles);
  }
});

it("accepts a pair in either order, and ends with the twelfth", () => {
  const once = take(race, 7, [5, 0]);
  expect(once).toMatchObject({
    racers: { 7: { pairs: 1 }, 9: { pairs: 0 } },
    lastMove: { player: 7, type: "pair", pair: [0, 5] },
    moveSeq: 1,
  });
  expect(once.secret[9]!.tiles).toEqual(TILES);
  // Three moves by player 9 and twelve by player 7 give the 15 in `moveSeq`.
  const cleared = clear(clear(race, 9, 3), 7, 12);
  expect(cleared).toMatchObject({ winner: 7, endReason: "cleared", clock: null, moveSeq: 15 });
  expect(rules.readState(JSON.parse(JSON.stringify(cleared)))).toEqual(cleared);
});

it.each<[string, GameMove]>([
  ["stale_phase", { type: "pair", pair: [0, 5], phaseKey: "starting:0" }],
  ["phase_closed", { type: "pair", pair: [0, 5], serverTimeMs: START + 120_000 }],
  ["invalid_pair", { type: "pair", pair: [1.5, 2] }],
  ["blocked_pair", { type: "pair", pair: [0, 0] }],
  ["blocked_pair", { type: "pair", pair: [30, 31] }],
  ["blocked_pair", { type: "pair", pair: [1, 6] }],
  ["invalid_hint", { type: "hint", hintRevision: 0, alternate: 1 }],
  ["stale_hint", { type: "hint", hintRevision: 1 }],
  ["unknown_move", { type: "shuffle" }],
])("refuses with %s: %o", (code, move) => {
  // The three blocked pairs fail for different reasons: the same tile twice, positions outside the
  // board, and two tiles of kind 2 of which tile 1 is still shut in.
  expect(() => play(race, 7, move)).toThrow(`tilepairs.errors.${code}`);
  // Before the race the same moves all get one answer, because the phase is checked before the
  // key, the time and the content.
  expect(() => play(starting, 7, move)).toThrow("tilepairs.errors.not_started");
});

it("a hint costs something only for a pair that wasn't shown yet, and there are three", () => {
  let state = hint(race, 0);
  expect(state.secret[7]).toMatchObject({ hint: [0, 5], hintsUsed: 1 });
  // The request still names revision 0 although one hint is used, so it counts as a repeat and
  // costs nothing.
  expect(hint(state, 0)).toBe(state);
  expect(hint(state, 1)).toBe(state);
  // There is no other pair to show.
  expect(hint(state, 1, true)).toBe(state);
  // The shown pair is gone, so this request needs a new hint and uses the second.
  state = hint(take(state, 7, [0, 5]), 1);
  expect(state.secret[7]).toMatchObject({ hint: [1, 6], hintsUsed: 2 });
  state = take(state, 7, [1, 6]);
  // With only one pair left, asking for another would return the same hint and not reach the
  // limit.
  expect(freePairs(state.secret[7]!.tiles).length).toBeGreaterThan(1);
  state = hint(state, 2);
  // The third hint can still be asked for again; only a different one is refused.
  expect(hint(state, 3)).toBe(state);
  expect(() => hint(state, 3, true)).toThrow("tilepairs.errors.no_hints");
});

it.each([
  [2, 1, 7],
  [1, 2, 9],
  [2, 2, "draw"],
])("when time is up, %i pairs against %i: %s", (first, second, winner) => {
  // Player 7 also uses a hint, which must not affect the result: two pairs each is still a draw.
  const state = clear(clear(hint(race, 0), 7, first), 9, second);
  const bell = state.clock!.closesAtMs;
  // The race is open until the last millisecond before the bell and ends exactly on it.
  expect(phases.advancePhase(state, bell - 1, random)).toBe(state);
  const closed = phases.advancePhase(state, bell, random);
  expect(closed).toMatchObject({ winner, endReason: "deadline", clock: null });
  expect(rules.readState(closed)).toEqual(closed);
});

it("a player can resign at any time, and nothing is played for an absent one", () => {
  // Resigning works before the race and even with `standIn`, whereas a pair with `standIn` leaves
  // the state as it was.
  const resigned = play(starting, 7, { type: "resign", standIn: true });
  expect(resigned).toMatchObject({ winner: 9, endReason: "resign", round: 0, moveNumber: 1 });
  expect(rules.readState(resigned)).toEqual(resigned);
  expect(play(race, 7, { type: "pair", pair: [0, 5], standIn: true })).toBe(race);
});

it("players see no tiles before the start, and then only their own", () => {
  expect(rules.forPlayer!(starting, 7)).toMatchObject({ secret: {}, privateBoard: [] });
  // The hint stays in the state after its pair is taken, so the player's own view still shows it.
  const state = take(hint(race, 0), 7, [0, 5]);
  const own = rules.forPlayer!(state, 7);
  expect(own).toMatchObject({ myPlayer: 7, myHint: [0, 5], myHintsUsed: 1, lastMove: {} });
  expect(own.privateBoard).toEqual(state.secret[7]!.tiles);
  const rivals = rules.forPlayer!(state, 9);
  // The rival learns nothing of the move itself; only the pair counts in `racers` are public.
  expect(rivals).toMatchObject({ privateBoard: TILES, myHint: null, lastMove: null });
  expect(rivals.secret).toEqual({ 9: state.secret[9] });
  const spectators = rules.forPublic!(state);
  expect(spectators).toMatchObject({ secret: {}, privateBoard: [], myPlayer: null });
  expect(spectators.racers).toEqual(state.racers);
});

it.each<[string, object]>([
  ["a kind three times", { secret: boards(TILES.with(1, 1)) }],
  ["a board that nobody can clear", { secret: boards(LOCKED) }],
  ["more pairs than gaps", { racers: { 7: { pairs: 1 }, 9: { pairs: 0 } }, moveNumber: 1 }],
  [
    "two different deals",
    { secret: { ...race.secret, 9: { ...race.secret[9]!, tiles: TILES.toReversed() } } },
  ],
  [
    "a hint that was never asked for",
    { secret: { ...race.secret, 9: { ...race.secret[9]!, hint: [0, 5] } } },
  ],
  ["a clock of another length", { clock: { ...race.clock!, closesAtMs: START + 5 } }],
  ["a winner while the race runs", { winner: 7 }],
])("refuses a save with %s", (_name, damage) => {
  // The undamaged state must load first, so that the refusal below is due to the damage alone.
  expect(rules.readState(race)).toEqual(race);
  expect(rules.readState({ ...race, ...damage })).toBeNull();
});

/**
 * Gives both players the same tiles, so a bad board isn't refused merely because the two deals
 * differ.
 */
function boards(tiles: number[]) {
  return { 7: { ...race.secret[7]!, tiles }, 9: { ...race.secret[9]!, tiles } };
}

it("drops unknown fields of a saved board", () => {
  const secret = { ...race.secret, 9: { ...race.secret[9]!, more: 1 } };
  expect(rules.readState({ ...race, secret })).toEqual(race);
});
