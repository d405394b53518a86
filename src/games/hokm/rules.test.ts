/*
 * Checks the Hokm rules by driving them as a table would: start a match, apply moves, and look at
 * the state that comes back. The small helpers turn strings such as "H9 H12" into cards or plays,
 * and `play` sends one card through `applyMove`. Most cases start from `position`, which sets up a
 * hand in progress, so a single move is enough to reach a trick win, a score, the end of a match
 * or a refusal. The last cases damage a good state and expect `readState` to return null.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import type { Suit } from "../cards/identity";
import rules, { type HokmState } from "./rules";
import { position } from "./testPosition";
import { followCards, sortHand, trickWinnerSeat } from "./tricks";

/**
 * The fixed words make the shuffles repeatable, but this one stream is shared by the tests below,
 * so adding a draw in one test changes the cards dealt in later ones.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const PLAYERS = [1, 2, 3, 4];
const cardsOf = (text: string) => text.split(" ");
/**
 * The index of a card becomes its seat, so the first card is the lead and comes from seat 0.
 */
const playsOf = (text: string) => cardsOf(text).map((card, seat) => ({ seat, card }));
const play = (state: HokmState, card: string, player = 1) =>
  rules.applyMove(state, player, { type: "play", card }, random);

// In the first row S14 is neither trump nor of the led suit, so it loses in spite of its rank and
// H12 at seat 1 wins.
it.each<[string, string, Suit, number]>([
  ["the highest of the led suit", "H9 H12 S14 H10", "C", 1],
  ["a trump over everything", "H9 H12 C2 H14", "C", 2],
  ["the higher of two trumps", "H9 C5 C2 H14", "C", 1],
])("gives a trick to %s", (_, cards, trump, seat) => {
  expect(trickWinnerSeat(playsOf(cards), trump)).toBe(seat);
});

// With diamonds led the hand has no diamond, so the whole hand is legal. Sorting puts trumps first
// and runs from high to low within a suit.
it("players must follow the led suit if they can", () => {
  const hand = cardsOf("S2 H5 H9 C3");
  expect(followCards(hand, [])).toEqual(hand);
  expect(followCards(hand, playsOf("H2"))).toEqual(["H5", "H9"]);
  expect(followCards(hand, playsOf("D2"))).toEqual(hand);
  expect(sortHand(cardsOf("S2 D5 H14 C3 D14 S13"), "D")).toEqual(cardsOf("D14 D5 S13 S2 H14 C3"));
});

it("deals five cards, lets the hakem choose a trump suit, and deals the rest", () => {
  const opening = rules.initialState(PLAYERS, {}, random);
  const hakem = opening.turn!;
  expect(opening).toMatchObject({ phase: "trump", handSizes: [5, 5, 5, 5], targetScore: 7 });
  expect(opening.players[opening.hakemSeat]).toBe(hakem);
  const playing = rules.applyMove(opening, hakem, { type: "trump", suit: "C" }, random);
  expect(playing).toMatchObject({ phase: "playing", turn: hakem, deck: [], trump: "C" });
  expect(playing.handSizes).toEqual([13, 13, 13, 13]);
  // Later rounds are appended to the hands, so the first five cards must still be the ones the
  // hakem chose from.
  for (const [seat, hand] of opening.hands.entries()) {
    expect(playing.hands[seat]!.slice(0, 5)).toEqual(hand);
  }
});

// The string "7" is refused, which shows that the target is compared without conversion.
it.each([
  [[1, 2, 3], {}, "Hokm needs exactly 4 players, got 3"],
  [PLAYERS, { target: 5 }, "Hokm target must be one of 3/7, got 5."],
  [PLAYERS, { target: "7" }, "Hokm target must be one of 3/7, got 7."],
])("refuses to start with %j and %j", (players, options, message) => {
  expect(() => rules.initialState(players, options, random)).toThrow(new RangeError(message));
});

describe("the seventh trick", () => {
  // Player 1 sits at seat 0 and plays fourth; S14 tops the three spades and brings team 0 from six
  // tricks to seven.
  const last = { hand: "S14 H2", trick: "S2 S3 S4" };

  it.each([
    ["counts one point", 0, [6, 3], { points: 1, kot: false, hakemKot: false }],
    ["counts two for a sweep", 2, [6, 0], { points: 2, kot: true, hakemKot: false }],
    ["counts three when the hakem is swept", 1, [6, 0], { points: 3, kot: false, hakemKot: true }],
  ])("%s", (_, hakemSeat, tricks, result) => {
    const after = play(position(last, { hakemSeat, tricks }), "S14");
    expect(after.lastHand).toMatchObject({ winnerTeam: 0, ...result });
    expect(after).toMatchObject({ phase: "trump", handNumber: 2, scores: [result.points, 0] });
    // The hakem changes only when the hakem's team loses.
    expect(after.hakemSeat).toBe(hakemSeat === 1 ? 2 : hakemSeat);
  });

  it("ends the match at the target", () => {
    const short = { targetScore: 3, options: { target: 3 }, hakemSeat: 1, tricks: [6, 0] };
    const after = play(position(last, short), "S14");
    expect(after).toMatchObject({ winner: 1, winnerTeam: 0, endReason: "target", turn: null });
    expect(after.handSizes).toEqual([0, 0, 0, 0]);
    // A finished state has no cards left in its hands, yet it must survive a round trip through
    // `readState`.
    expect(rules.readState(after)).toEqual(after);
  });
});

it("ranks the team that resigned last, and the player who resigned behind the partner", () => {
  const state = position({ hand: "S14 H2" });
  const after = rules.applyMove(state, 2, { type: "resign" }, random);
  // Resigning ends the match without counting as a move, so `moveSeq` stays as it was.
  expect(after).toMatchObject({ winner: 1, endReason: "resign", moveSeq: state.moveSeq });
  expect(rules.checkResult(after)).toMatchObject({ rankings: [1, 3, 4, 2], tiers: [2, 2] });
});

// S1 is no card at all, S2 is a card the player lacks, and S14 is held but illegal because H2 can
// follow H5.
it.each<[string, GameMove]>([
  ["wrong_phase", { type: "trump", suit: "S" }],
  ["bad_card", { type: "play", card: "S1" }],
  ["not_your_card", { type: "play", card: "S2" }],
  ["follow_suit", { type: "play", card: "S14" }],
])("refuses with %s", (code, move) => {
  const state = position({ hand: "S14 H2", trick: "H5" });
  expect(() => rules.validateMove(state, 1, move)).toThrow(`hokm.errors.${code}`);
});

// Each kind of damage breaks a different rule: the full deck, the turn that follows from the
// leader and the plays, and the hand size that belongs to the phase.
it.each([
  ["a card missing", { hands: [["S14"], [], [], []] }],
  ["somebody out of order on turn", { turn: 3 }],
  ["a trump phase after the deal", { phase: "trump" }],
])("reads no save with %s", (_, damage) => {
  const state = position({ hand: "S14 H2", trick: "H5" });
  expect(rules.readState({ ...state, ...damage })).toBeNull();
});
