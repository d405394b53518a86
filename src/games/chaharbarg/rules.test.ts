/*
 * Runs the rules through whole moves and compares the resulting states. Most cases start from a
 * state built by `position`, with cards written as text separated by spaces, and let player 1 act
 * through `play` or `applyMove`. Expected scores combine card points, the bonus for clubs, surs
 * and earlier rounds. The random stream has a fixed seed and is shared, so what a test draws
 * depends on the tests that ran before it.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { JACK, rankOf } from "../cards/identity";
import { projectedTotal } from "./actions";
import { captureSets, cardPoints } from "./captures";
import rules, { type ChaharBargState } from "./rules";
import { position } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

const cardsOf = (text: string) => text.split(" ").filter(Boolean);
const play = (state: ChaharBargState, card: string, capture = "") =>
  rules.applyMove(state, 1, { type: "play", card, capture: cardsOf(capture) }, random);

it.each([
  ["an ace, by sum", "C14", "S14 H10 D4 C6", ["H10", "D4 C6"]],
  ["a five, in table order", "S5", "S3 H3 D6", ["S3 H3", "D6"]],
  ["a ten, only an ace", "S10", "H14 D2", ["H14"]],
  ["a jack, all but kings and queens", "C11", "S5 H13 D11", ["S5 D11"]],
  ["a jack among courts", "C11", "S12 H13", []],
  ["a queen, one of her kind", "C12", "S12 H13 D12", ["S12", "D12"]],
  ["a king without another", "C13", "S12 H11", []],
])("captures with %s", (_, card, table, sets) => {
  expect(captureSets(card, cardsOf(table))).toEqual(sets.map(cardsOf));
});

it("counts the points of a pile", () => {
  const clubs = [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14].map((rank) => `C${rank}`);
  // All clubs give 2 for C2, 1 each for jack and ace, and 7 for the bonus: 11. C3 to C8 are only
  // six clubs, so they earn nothing.
  expect([[], clubs, clubs.slice(1, 7), ["D10"]].map(cardPoints)).toEqual([0, 11, 0, 3]);
  const captured = [["D10", ...clubs.slice(0, 7)], []];
  // 40 from earlier rounds, 3 for D10, 2 for C2, 7 for seven clubs and 5 for the sur make 57.
  expect(projectedTotal({ captured, scores: [40, 0], surs: [1, 0] }, 0)).toBe(57);
});

it("deals a fair table without jacks", () => {
  for (let game = 0; game < 200; game++) {
    const { table, deck, hands, turn, openingSeat } = rules.initialState([1, 2, 3, 4], {}, random);
    expect([table.length, deck.length, ...hands.map((hand) => hand.length)]).toEqual([
      4, 32, 4, 4, 4, 4,
    ]);
    // `turn` holds a player id and `openingSeat` an index from 0; with the ids 1 to 4 they differ
    // by one.
    expect(turn).toBe(openingSeat + 1);
    const ranks = table.map(rankOf);
    expect(ranks).not.toContain(JACK);
    expect(ranks.filter((rank) => rank === 13).length).toBeLessThan(3);
  }
  expect(() => rules.initialState([1, 2, 3], {}, random)).toThrow(RangeError);
  expect(() => rules.initialState([1, 1], {}, random)).toThrow(RangeError);
});

describe("a cleared table", () => {
  const hands = ["S10 S11 S2", "S3 S4 S5"];
  // S10 takes the ace because 10 + 1 = 11. A sur first removes one from the other side, so [0, 2]
  // becomes [0, 1]; at 50 points it neither adds nor removes one.
  it.each([
    ["is a sur", "S10", {}, {}, "earned", [1, 0]],
    ["takes one away first", "S10", {}, { surs: [0, 2] }, "cancelled", [0, 1]],
    ["is none with a jack", "S11", {}, {}, "none", [0, 0]],
    ["is none in the last deal", "S10", { stock: 0 }, {}, "none", [0, 0]],
    ["is none from 50 on", "S10", {}, { scores: [50, 0], surs: [0, 1] }, "none", [0, 1]],
  ])("%s", (_, card, cards, changes, sur, surs) => {
    const after = play(position({ hands, table: "H14", ...cards }, changes), card, "H14");
    expect(after).toMatchObject({ lastMove: { sur }, surs, table: [], turn: 2 });
  });
});

describe("the end of a round", () => {
  const last = { hands: ["S10", ""], table: "H14 D5 C10", stock: 0 };

  it("gives the remaining cards to the player who captured last", () => {
    const { lastRound, round, dealerSeat } = play(position(last, { dealerSeat: 0 }), "S10", "H14");
    // The first side captures S10 and H14 and gets D5 and C10, which are left on the table: one ace
    // scores.
    expect(lastRound).toMatchObject({ points: [1, 19], clubs: [1, 12], claimed: false });
    expect([round, dealerSeat]).toEqual([2, 1]);
  });

  it.each([
    ["ends the match above 62", [60, 46], { winnerTeam: 1, winner: 2, endReason: "target" }],
    ["goes on when level", [64, 46], { winnerTeam: null, round: 2, scores: [65, 65] }],
  ])("%s", (_, scores, end) => {
    // The round adds 1 and 19, as in the test above. From [60, 46] that gives 61 to 65, so side 1
    // wins; from [64, 46] it gives 65 each, and a new round starts.
    const after = play(position(last, { scores }), "S10", "H14");
    expect(after).toMatchObject(end);
    expect(rules.readState(after)).toEqual(after);
  });

  it("comes at once with a claim, which can be wrong", () => {
    const claim = { type: "claim" };
    // D10 is worth 3 and the other pile 1 + 1 + 2 = 4. The totals are therefore 63 to 62 when
    // ahead and 63 to 65 when behind, while 58 + 3 = 61 is too low to claim.
    const cards = { hands: ["S2", "S3"], captured: ["D10", "C14 C11 C2"] as [string, string] };
    const ahead = position(cards, { scores: [60, 58] });
    expect(rules.legalActions(ahead, 1)).toContainEqual(claim);
    expect(rules.applyMove(ahead, 1, claim, random)).toMatchObject({ winnerTeam: 0, table: [] });
    const behind = position(cards, { scores: [60, 61] });
    expect(rules.applyMove(behind, 1, claim, random)).toMatchObject({ winnerTeam: 1 });
    const tooEarly = position(cards, { scores: [58, 61] });
    expect(() => rules.applyMove(tooEarly, 1, claim, random)).toThrow("cannot_claim");
    // Both sides already have 62 from finished rounds, and a claim needs at least one below that.
    const playedOut = position(cards, { scores: [62, 62] });
    expect(() => rules.applyMove(playedOut, 1, claim, random)).toThrow("cannot_claim");
  });
});

it("ranks sides, with the player who resigned last", () => {
  const four = position({ hands: ["S2", "S3", "S4", "S5"] });
  const after = rules.applyMove(four, 3, { type: "resign" }, random);
  // Players 2 and 4 win as a side. Player 1 comes before player 3, the partner who resigned.
  expect(rules.checkResult(after)).toMatchObject({ rankings: [2, 4, 1, 3], tiers: [2, 2] });
  const first = rules.applyMove(four, 1, { type: "resign" }, random);
  expect(rules.checkResult(first).rankings).toEqual([2, 4, 3, 1]);
});

// S2 needs cards that add up to 9, so D9 alone is its only capture. Naming it twice, taking H5 or
// leaving out the list is a bad capture; an empty list is refused because a capture exists.
it.each([
  ["bad_card", "S1", []],
  ["not_your_card", "S3", []],
  ["bad_capture", "S2", ["D9", "D9"]],
  ["bad_capture", "S2", ["H5"]],
  ["bad_capture", "S2", undefined],
  ["must_capture", "S2", []],
])("refuses a play as %s", (code, card, capture) => {
  const state = position({ hands: ["S2", "S3"], table: "D9 H5" });
  const move: GameMove = { type: "play", card, capture };
  expect(() => rules.validateMove(state, 1, move)).toThrow(`chaharbarg.errors.${code}`);
});

it("hides hands and stock; such a view isn't a valid save", () => {
  const state = rules.initialState([1, 2, 3, 4], {}, random);
  const view = rules.forPlayer!(state, 3);
  // Player 3 sits at index 2, the only hand that stays visible.
  expect(view.hands).toEqual([[], [], state.hands[2], []]);
  expect(view).toMatchObject({ deck: [], deckCount: 32, handSizes: [4, 4, 4, 4] });
  expect(rules.readState(view)).toBeNull();
});
