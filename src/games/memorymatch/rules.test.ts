/*
 * Checks the two-player rules by playing card numbers through `flip` from a dealt position and
 * comparing the resulting state. In that deal the cards of a pair lie eight apart, such as 3 and
 * 11, so the lists of numbers show which turns hit and which miss. The later cases cover what
 * viewers see and which saves are refused.
 */
import { expect, it } from "vitest";
import { CARDS, type MemoryMatchState } from "./board";
import rules from "./rules";
import { deal, flip, random } from "./testPosition";

/**
 * Returns a function, because `toThrow` has to make the call itself. `move` is spread last so that
 * a case can replace the type.
 */
const refusalOf = (state: MemoryMatchState, player: number, move: object) => () =>
  rules.validateMove(state, player, { type: "flip", ...move });

it("a pair belongs to its finder, who continues", () => {
  const state = flip(deal(), 3, 11);
  expect(state).toMatchObject({
    turn: 1,
    first: null,
    open: [],
    matched: [3, 11],
    scores: { 1: 1, 2: 0 },
    matchedPairs: [{ player: 1, cards: [3, 11] }],
    moveNumber: 1,
    moveSeq: 2,
    lastMove: { index: 11, player: 1, pair: [3, 11], matched: true },
  });
});

it("a missed pair stays open until the next flip, which can use one of its cards", () => {
  const missed = flip(deal(), 3, 4);
  expect(missed).toMatchObject({ turn: 2, first: null, open: [3, 4], matched: [], moveNumber: 1 });
  // Card 4 becomes the new first card while 3 closes. The turn is unfinished, so `moveSeq` rises
  // to 3 and `moveNumber` stays 1.
  expect(flip(missed, 4)).toMatchObject({
    turn: 2,
    first: 4,
    open: [4],
    moveNumber: 1,
    moveSeq: 3,
  });
});

it.each([
  ["the first card again", [3], { index: 3 }, "already_open"],
  ["a matched card", [3, 11], { index: 3 }, "already_open"],
  ["a card outside the board", [], { index: 16 }, "out_of_bounds"],
  ["no card", [], {}, "out_of_bounds"],
  ["something else", [], { type: "peek", index: 3 }, "unknown_move"],
])("refuses %s", (_name, played, move, code) => {
  // Player 1 is on turn in these positions, also after finding a pair, so the refusals concern the
  // move and not the turn.
  expect(refusalOf(flip(deal(), ...played), 1, move)).toThrow(`memorymatch.errors.${code}`);
});

it("offers every card that can be turned to the player on turn", () => {
  const state = flip(deal(), 3, 11, 0);
  expect(rules.legalActions(state, 2)).toEqual([]);
  const offered = CARDS.filter((index) => ![3, 11, 0].includes(index));
  expect(rules.legalActions(state, 1)).toEqual(offered.map((index) => ({ type: "flip", index })));
});

// Player 1 finds four pairs, then misses with 4 and 5, and player 2 finds the other four. In the
// second case the miss comes after three pairs, so the score is 3 to 5.
it.each([
  ["draw", [0, 8, 1, 9, 2, 10, 3, 11, 4, 5, 4, 12, 5, 13, 6, 14, 7, 15], "draw"],
  ["player 2", [0, 8, 1, 9, 2, 10, 4, 5, 3, 11, 4, 12, 5, 13, 6, 14, 7, 15], 2],
])("ends with the last pair: %s", (_name, cards, winner) => {
  const state = flip(deal(), ...cards);
  expect(state).toMatchObject({ phase: "finished", turn: null, winner, endReason: "complete" });
  expect(refusalOf(state, 1, { type: "resign" })).toThrow("memorymatch.errors.game_over");
});

it("lets a player resign off turn", () => {
  const state = rules.applyMove(flip(deal(), 3), 2, { type: "resign" }, random);
  expect(state).toMatchObject({ winner: 1, endReason: "resign", first: 3, moveSeq: 1 });
});

it("both players see only open cards", () => {
  const state = flip(deal(), 3, 11, 0, 5);
  const view = rules.forPlayer!(state, 1);
  expect(view.deck).toEqual([]);
  expect(Object.entries(view.cards).filter(([, face]) => face !== null)).toEqual([
    ["0", 0],
    ["3", 3],
    ["5", 5],
    ["11", 3],
  ]);
  expect(rules.forPublic!(state)).toEqual(view);
  expect(rules.readState(view)).toBeNull();
});

it.each<[string, object]>([
  ["three cards of a face", { deck: [0, 0, 0, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7] }],
  ["half a pair", { matched: [3] }],
  ["an owner of a pair that is still hidden", { matchedPairs: [{ player: 1, cards: [0, 8] }] }],
  ["a card in two pairs", { matched: [3, 11], matchedPairs: [{ player: 1, cards: [3, 3] }] }],
  ["a stranger's pair", { matched: [3, 11], matchedPairs: [{ player: 9, cards: [3, 11] }] }],
  ["nine pairs", { scores: { 1: 9, 2: 0 } }],
  ["an open first card that is matched", { matched: [3, 11], first: 3 }],
  ["nobody on turn", { turn: null }],
])("refuses a save with %s", (_name, changes) => {
  expect(rules.readState({ ...deal(), ...changes })).toBeNull();
});
