/*
 * Tests the dominoes rules from the deal to the final ranking, including refused moves and hidden
 * views. Most tests lay out a small position with `table`, apply moves to it and compare the
 * resulting state. Such positions leave out most tiles, so they suit `applyMove` and
 * `legalActions` but not `readState`, which wants the full set.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules, { type DominoesState } from "./rules";
import { ALL_TILES, type DominoTile, tileKey } from "./tiles";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * Reads "3-5 5-2" as two tiles and keeps their orientation. An empty string gives an empty list.
 */
const tiles = (names: string) =>
  names
    .split(" ")
    .filter(Boolean)
    .map((name) => name.split("-").map(Number) as unknown as DominoTile);

/** `stock` is the boneyard. Tiles that are not named are missing. */
function table(
  hands: string[],
  chain: string,
  stock: string,
  changes: Partial<DominoesState> = {},
) {
  const players = hands.map((_, seat) => seat + 1);
  const fresh = rules.initialState(players, {}, random);
  const secret = Object.fromEntries(hands.map((hand, seat) => [seat + 1, tiles(hand)]));
  const laid = tiles(chain);
  const ends = laid.length > 0 ? { left: laid[0]![0], right: laid.at(-1)![1] } : null;
  const boneyard = tiles(stock);
  const counts = { boneyardCount: boneyard.length, ends };
  // With an empty chain, the opening tile of the random deal stays in place, so such a test has to
  // name its own in `changes`.
  const opening = laid.length > 0 ? { openingTile: null } : {};
  // `boneyardCount` and `ends` are set by hand because `legalActions` reads them. `handCounts`
  // still describes the random deal until `applyMove` derives it again.
  return { ...fresh, ...opening, turn: 1, secret, chain: laid, boneyard, ...counts, ...changes };
}

const place = (tile: string, end?: string): GameMove => ({
  type: "place",
  tile: tiles(tile)[0],
  end,
});
const draw: GameMove = { type: "draw" };

// Each row adds up to the full set of 28: 2 * 7 + 14, 3 * 5 + 13 and 4 * 5 + 8.
it.each([
  [2, 7, 14],
  [3, 5, 13],
  [4, 5, 8],
])("deals to %i players %i tiles each and leaves %i", (seats, held, left) => {
  const players = Array.from({ length: seats }, (_, seat) => seat + 1);
  const state = rules.initialState(players, {}, random);
  expect(Object.values(state.handCounts)).toEqual(players.map(() => held));
  expect(state.boneyardCount).toBe(left);
  const all = [...Object.values(state.secret).flat(), ...state.boneyard].map(tileKey);
  expect(new Set(all).size).toBe(ALL_TILES.length);
  expect(rules.legalActions(state, state.turn!)).toEqual([
    { type: "place", tile: state.openingTile, end: "left" },
  ]);
});

it("turns tiles so that equal numbers meet, at either end", () => {
  let state = table(["2-5 1-3 0-6", "0-0"], "3-5", "");
  expect(rules.legalActions(state, 1)).toEqual([
    { type: "place", tile: [2, 5], end: "right" },
    { type: "place", tile: [1, 3], end: "left" },
  ]);
  state = rules.applyMove(state, 1, place("2-5", "right"), random);
  // The hand holds 1-3 but the move names 3-1: orientation doesn't matter in a move, and the chain
  // turns the tile so that its 3 meets the open 3.
  state = rules.applyMove({ ...state, turn: 1 }, 1, place("3-1", "left"), random);
  expect(state.chain).toEqual(tiles("1-3 3-5 5-2"));
  expect(state.ends).toEqual({ left: 1, right: 2 });
});

it("skips players who can neither place nor draw, and can return to the same player", () => {
  // After 4-5 the ends are 3 and 4. Neither 0-0 nor 1-1 fits, and the boneyard is empty, so the
  // turn comes back to player 1 with 4-6.
  const state = table(["4-5 4-6", "0-0", "1-1"], "3-5", "");
  const after = rules.applyMove(state, 1, place("4-5", "right"), random);
  expect(after).toMatchObject({ turn: 1, passed: [2, 3], moveNumber: 1 });
});

it("lets a player draw until a tile fits or the boneyard is empty", () => {
  let state = table(["0-0", "3-3"], "3-5", "1-1 2-2");
  state = rules.applyMove(state, 1, draw, random);
  // 2-2 doesn't fit, but a tile is left to draw. The turn therefore stays, and only `moveSeq` goes
  // up.
  expect(state).toMatchObject({ turn: 1, moveNumber: 0, moveSeq: 1, passed: [] });
  state = rules.applyMove(state, 1, draw, random);
  expect(state).toMatchObject({
    turn: 2,
    moveNumber: 1,
    moveSeq: 2,
    passed: [1],
    boneyardCount: 0,
  });
  // 2-2 comes before 1-1 because tiles are drawn from the end of the boneyard.
  expect(state.secret[1]).toEqual(tiles("0-0 2-2 1-1"));
});

describe("the end", () => {
  it("comes with the last tile", () => {
    const ended = rules.applyMove(
      table(["5-6", "0-3", "0-1"], "3-5", ""),
      1,
      place("5-6", "right"),
      random,
    );
    // Player 3 has 1 pip left and player 2 has 3, so player 3 comes second.
    expect(ended).toMatchObject({ winner: 1, endReason: "domino", rankings: [1, 3, 2] });
    expect(ended.pipTotals).toEqual({ 1: 0, 2: 3, 3: 1 });
  });

  it("shares places by pips if nobody can move, without counting a pass", () => {
    const state = table(["5-6 3-4", "0-0 1-6", "6-6"], "2-5", "");
    const ended = rules.applyMove(
      { ...state, secret: { ...state.secret, 2: tiles("0-0 3-4"), 1: tiles("5-5 3-4") } },
      1,
      place("5-5", "right"),
      random,
    );
    // 5-5 leaves the ends 2 and 5, which no remaining tile fits. Players 1 and 2 both keep 7 pips
    // against 12 for player 3, hence the tiers 2 and 1. Player 1 is named winner for holding one
    // tile instead of two.
    expect(ended).toMatchObject({ endReason: "blocked", winner: 1, tiers: [2, 1], passed: [] });
    expect(rules.checkResult(ended).tiers).toEqual([2, 1]);
  });

  it("ends for all when one player resigns, who is last", () => {
    const ended = rules.applyMove(
      table(["0-0", "6-6", "1-1"], "3-5", ""),
      1,
      { type: "resign" },
      random,
    );
    // Player 1 has 0 pips, the fewest of all, and is still last for resigning.
    expect(ended).toMatchObject({
      winner: 3,
      rankings: [3, 2, 1],
      endReason: "resign",
      moveSeq: 1,
    });
  });
});

describe("refusals", () => {
  // The ends are 3 and 5, so 3-4 fits on the left only. As it can be placed, drawing is refused
  // although the boneyard has a tile.
  const running = table(["3-4 0-0", "1-1"], "3-5", "6-6");
  const opening = table(["3-4 0-0", "1-1"], "", "6-6", { openingTile: [0, 0] });
  it.each([
    ["invalid_tile", running, place("3-7", "left")],
    ["tile_not_in_hand", running, place("1-1", "left")],
    ["wrong_opening_tile", opening, place("3-4", "left")],
    ["invalid_end", opening, place("0-0", "right")],
    ["invalid_end", running, place("3-4")],
    ["tile_does_not_fit", running, place("3-4", "right")],
    ["must_play", running, draw],
    ["must_play", opening, draw],
    ["boneyard_empty", table(["0-0", "1-1"], "3-5", ""), draw],
    ["unknown_move", running, { type: "pass" }],
  ])("%s", (code, state, move) => {
    // Both entry points must refuse a move with the same code. `toThrow` looks for a part of the
    // message, so the bare code is enough for the second check.
    expect(() => rules.validateMove(state, 1, move as GameMove)).toThrow(`dominoes.errors.${code}`);
    expect(() => rules.applyMove(state, 1, move as GameMove, random)).toThrow(code);
  });
});

it("shows players only their own hand until the end", () => {
  const state = rules.initialState([1, 2], {}, random);
  const view = rules.forPlayer!(state, 1);
  expect(view.secret).toEqual({ 1: state.secret[1] });
  // The counts stay correct in a view although the boneyard itself is emptied.
  expect([view.boneyard, view.boneyardCount, view.handCounts[2]]).toEqual([[], 14, 7]);
  expect(rules.forPublic!(state).secret).toEqual({});
  const ended = rules.applyMove(state, 1, { type: "resign" }, random);
  expect(rules.forPublic!(ended).secret).toEqual(ended.secret);
  expect(rules.readState(view)).toBeNull();
  // The list still has 28 different tiles, so the check of the single tile has to refuse 0-7.
  expect(rules.readState({ ...state, boneyard: [...state.boneyard.slice(1), [0, 7]] })).toBeNull();
});
