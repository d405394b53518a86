/*
 * Tests the game through its `rules` object: the deal, what each view reveals, the effects of
 * cards, the ways to end, refused moves and the moves for an absent player. Most tests set up a
 * `position` from short strings, in which a card is its suit letter and rank, and play on with
 * `moved`, which takes the actions in turn order. The others play from a random deal. Expected
 * states are mostly partial, so a case names just the fields that it is about.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { rankOf } from "../cards/identity";
import rules from "./rules";
import { moved, position } from "./testPosition";

/**
 * Fixed words make every run repeat the same games. The tests share this stream, so an added draw
 * changes the deals of those after it.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

// The stock is what remains of 52 cards after seven for each player and the one turned up: 52 − 2
// × 7 − 1 = 37 for two.
it.each([
  [2, 37],
  [3, 30],
  [4, 23],
])("deals seven cards to %i players, and starts with a card without effect", (seats, deckCount) => {
  const players = [1, 2, 3, 4].slice(0, seats);
  for (let game = 0; game < 50; game++) {
    const state = rules.initialState(players, {}, random);
    // Players are numbered from 1 and seats from 0, hence the + 1.
    expect(state).toMatchObject({ deckCount, turn: state.openingSeat + 1, direction: 1 });
    expect(Object.values(state.handCounts)).toEqual(players.map(() => 7));
    // The ranks for which `isSpecial` is false, so nobody starts under the effect of a card.
    expect([3, 4, 5, 6, 9, 12, 13]).toContain(rankOf(state.topCard));
  }
});

/* To check a thousand games: GAMES=1000 npx vitest run --project unit haftkhabis/rules */
it("never shows a card of another hand or of the stock", () => {
  // Searches the whole serialised view for quoted card codes, so a card that leaks through any
  // field is found, not just one in `secret`.
  const cardsIn = (view: unknown) =>
    new Set(JSON.stringify(view).match(/(?<=")[SHDC]\d+(?=")/g) ?? []);
  for (let game = 0; game < Number(process.env.GAMES ?? 3); game++) {
    // Goes through two, three and four players, so the default of three games covers each number
    // once.
    const players = [1, 2, 3, 4].slice(0, 2 + (game % 3));
    let state = rules.initialState(players, {}, random);
    for (;;) {
      const { secret, discard, turn } = state;
      expect(cardsIn(rules.forPublic!(state))).toEqual(new Set(discard));
      for (const player of players) {
        const seen = new Set([...discard, ...secret[player]!]);
        expect(cardsIn(rules.forPlayer!(state, player))).toEqual(seen);
      }
      // Leaves after the checks, so that the views of a finished game are tested too.
      if (turn === null) break;
      const move = random.oneOf(rules.legalActions(state, turn) as GameMove[]);
      state = rules.applyMove(state, turn, move, random);
    }
  }
});

it("refuses one or five players, or the same player twice", () => {
  for (const players of [[1], [1, 2, 3, 4, 5], [1, 1]]) {
    expect(() => rules.initialState(players, {}, random)).toThrow(
      new RangeError("Haft Khabis needs two to four distinct players."),
    );
  }
});

describe("what a card does", () => {
  const two = ["S3 S8 S10 S14 S7 S2 H11", "H3 H4 H5"];
  const three = [...two, "D3 D4 D5"];

  // Each case gives the hands, the card with its choices, and the expected part of the state.
  // `moveSeq` counts the eight although `moveNumber` stays at 0, while an ace for two raises
  // `moveNumber` although the same player goes on. The two takes player 1 from seven cards to six
  // and player 3 from three to four, and the turn still passes to player 2.
  it.each<[string, string[], [string, object?], object]>([
    ["a plain one passes the turn", three, ["S3"], { turn: 2, moveNumber: 1 }],
    ["an eight keeps it", three, ["S8"], { turn: 1, moveNumber: 0, moveSeq: 1 }],
    ["an ace skips a player", three, ["S14"], { turn: 3 }],
    ["an ace for two plays again", two, ["S14"], { turn: 1, moveNumber: 1 }],
    ["a ten reverses", three, ["S10"], { turn: 3, direction: -1 }],
    ["a ten for two passes as usual", two, ["S10"], { turn: 2, direction: -1 }],
    ["a jack names the suit", three, ["H11", { suit: "D" }], { turn: 2, suit: "D" }],
    ["a seven adds a penalty", three, ["S7"], { turn: 2, pendingDraw: 2 }],
    [
      "a two makes somebody draw",
      three,
      ["S2", { target: 3 }],
      { turn: 2, handCounts: { 1: 6, 2: 3, 3: 4 } },
    ],
  ])("%s", (_, hands, move, outcome) => {
    expect(moved(position({ hands }), move)).toMatchObject(outcome);
  });
});

it("a seven can be answered with a seven, and drawing the penalty ends the turn", () => {
  // The stock is drawn from its end: the penalty takes S5, S4, C5 and C4, and leaves C3.
  const state = position({ hands: ["S7 S3", "H7 H3", "D3 D4 S11"], stock: "C3 C4 C5 S4 S5" });
  // Both players go from two cards to one, so they announce it; otherwise the next player could
  // catch them.
  const charged = moved(state, ["S7", { lastCard: true }], ["H7", { lastCard: true }]);
  expect(charged).toMatchObject({ turn: 3, pendingDraw: 4 });
  expect(rules.legalActions(charged, 3)).toEqual([{ type: "draw" }]);
  // Not even a jack, which otherwise fits on anything, may answer a seven.
  expect(() => moved(charged, ["S11", { suit: "D" }])).toThrow("answer_seven");
  const paid = moved(charged, ["draw"]);
  expect(paid).toMatchObject({ turn: 1, pendingDraw: 0, phase: "playing", deckCount: 1 });
  expect(paid.lastMove).toEqual({ type: "draw", player: 3, count: 4 });
  expect(paid.secret[3]).toEqual(["D3", "D4", "S11", "S5", "S4", "C5", "C4"]);
});

it("a drawn card that fits can be played or kept, but no other card can be played", () => {
  const state = position({ hands: ["H3 D4", "H4 H5"], stock: "C3 S5" });
  const drawn = moved(state, ["draw"]);
  // `moveNumber` stays at 0 until the player has passed, because the draw hasn't ended the turn.
  expect(drawn).toMatchObject({ turn: 1, phase: "drawn", moveNumber: 0 });
  expect(rules.legalActions(drawn, 1)).toEqual([{ type: "play", card: "S5" }, { type: "pass" }]);
  expect(moved(drawn, ["pass"])).toMatchObject({ turn: 2, phase: "playing", moveNumber: 1 });
  // Player 2 draws C3, which doesn't fit, so the turn ends without a pass.
  const blank = moved(drawn, ["pass"], ["draw"]);
  expect(blank).toMatchObject({ turn: 1, phase: "playing", handCounts: { 2: 3 } });
});

it("only the next player can catch a last card that wasn't called", () => {
  const state = position({ hands: ["S3 H9 ", "S4 S5 S6", "D3 D4"], stock: "C3 C4" });
  const missed = moved(state, ["S3"]);
  const caught = moved(missed, ["catch_last_card"]);
  // The caught player draws one card, and the catcher keeps the turn for a normal action.
  expect(caught).toMatchObject({ turn: 2, handCounts: { 1: 2 }, moveNumber: 1 });
  expect(caught.lastMove).toEqual({ type: "catch_last_card", player: 2, target: 1, count: 1 });
  // The play of S4 has replaced `lastMove`, so player 3 comes too late.
  expect(() => moved(missed, ["S4"], ["catch_last_card"])).toThrow("cannot_catch");
  const called = moved(state, ["S3", { lastCard: true }]);
  expect(() => moved(called, ["catch_last_card"])).toThrow("cannot_catch");
});

describe("the end", () => {
  // Scores are the card points left in hand. H11 and C3 make 20 + 3 = 23, H14 and D12 make 11 + 3
  // = 14. After a final jack, 4 + 3 counts as 14 and 11 as 22. After a final seven, player 2 draws
  // D3 and D5 on top of H4.
  it.each<[string, string[], string, object?, object?]>([
    ["counts the hands", ["S5", "H11 C3", "H14 D12"], "S5", {}, { 1: 0, 2: 23, 3: 14 }],
    ["doubles them after a jack", ["S11", "H4 C3", "H14"], "S11", { suit: "H" }, { 2: 14, 3: 22 }],
    ["charges the next player for a seven", ["S7", "H4", "H14"], "S7", {}, { 2: 4 + 3 + 5 }],
  ])("%s", (_, hands, card, choice, scores) => {
    const over = moved(position({ hands, stock: "D6 D5 D3" }), [card, choice]);
    expect(over).toMatchObject({ endReason: "empty_hand", winner: 1, turn: null, scores });
    // A finished state must survive being read back unchanged.
    expect(rules.readState(over)).toEqual(over);
  });

  it("shares places between equal hands", () => {
    const over = moved(position({ hands: ["S5", "H11", "C11", "D3"] }), ["S5"]);
    // `tiers` holds the sizes of the groups in `rankings`: player 1 with 0 points, player 4 with
    // 3, then players 2 and 3 together with 20 each.
    expect(rules.checkResult(over)).toMatchObject({ rankings: [1, 4, 2, 3], tiers: [1, 1, 2] });
  });

  it("comes if nobody can play or draw", () => {
    const stuck = position({ hands: ["H3 H4", "H5", "D3"], discard: "S9", stock: "" }, {});
    // With a single discard and no stock, there is nothing to reshuffle. One empty draw by each
    // player ends the game, and the hands of 7, 5 and 3 points rank in reverse order.
    const lone = { ...stuck, discard: ["S9"], deck: [] };
    const over = moved(lone, ["draw"], ["draw"], ["draw"]);
    expect(over).toMatchObject({ endReason: "blocked", winner: 3, rankings: [3, 2, 1] });
  });

  it("comes after 800 actions", () => {
    // The next action is number 800. It leaves 4 points against 5, so player 1 wins without an
    // empty hand.
    const state = position({ hands: ["S3 S4", "H5"] }, { moveSeq: 799 });
    expect(moved(state, ["S3"])).toMatchObject({ endReason: "action_limit", winner: 1 });
  });

  it("ranks the player who resigned last, whatever the hands count", () => {
    // Player 2 has only 3 points, as few as player 3, but still comes last, behind the 40 points
    // of player 1.
    const state = position({ hands: ["S11 H11", "H3", "D3"] });
    const over = rules.applyMove(state, 2, { type: "resign" }, random);
    expect(over).toMatchObject({ rankings: [3, 1, 2], tiers: [1, 1, 1], endReason: "resign" });
  });
});

it("shuffles the played cards into a new stock, except for the top card", () => {
  const state = position({ hands: ["H3", "H4"], discard: "D5 C6 S9", stock: "" });
  const next = moved(state, ["draw"]);
  expect(next).toMatchObject({ discard: ["S9"], topCard: "S9", handCounts: { 1: 2 } });
  // Of 52 cards, two are now in the first hand, one in the second and one on top of the discards.
  expect(next.deckCount).toBe(48);
});

// Each case gives the error code, the move and any change to the position. Some codes cover two
// mistakes: a jack needs a suit and other cards may not name one, and a target must be another
// player and belongs to a two. H4 is in the opponent's hand, and in the drawn phase only H11, the
// last card, could be played.
it.each<[string, GameMove, object?]>([
  ["unknown_move", { type: "draw", target: 2 }],
  ["must_play", { type: "draw" }],
  ["cannot_pass", { type: "pass" }],
  ["cannot_catch", { type: "catch_last_card" }],
  ["bad_card", { type: "play", card: "S1" }],
  ["not_your_card", { type: "play", card: "H4" }],
  ["must_match", { type: "play", card: "D3" }],
  ["drawn_only", { type: "play", card: "S3" }, { phase: "drawn" }],
  ["bad_suit", { type: "play", card: "H11" }],
  ["bad_suit", { type: "play", card: "S3", suit: "S" }],
  ["bad_target", { type: "play", card: "S2", target: 1 }],
  ["bad_target", { type: "play", card: "S3", target: 2 }],
  ["bad_declaration", { type: "play", card: "S3", lastCard: true }],
])("refuses with %s", (code, move, changes) => {
  const state = position({ hands: ["S3 S2 D3 H11", "H4"] }, changes);
  expect(() => rules.validateMove(state, 1, move)).toThrow(`haftkhabis.errors.${code}`);
});

it.each<[string, string, object, object]>([
  ["draws rather than answers a seven", "S7 S3", { pendingDraw: 2 }, { type: "draw" }],
  ["keeps a card that it drew", "H3 S5", { phase: "drawn" }, { type: "pass" }],
  ["lays the plainest card", "S11 S8 S4 S3", {}, { type: "play", card: "S4" }],
  ["calls the last card", "S7 S2", {}, { type: "play", card: "S2", target: 2, lastCard: true }],
])("for an absent player %s", (_, hand, changes, move) => {
  const state = position({ hands: [hand, "H4"] }, changes);
  // The action passed in is a mere draw; the rules replace it with a move of their own choice,
  // which must then pass the same validation as a player's.
  const played = rules.standInAction!(state, 1, { type: "draw", standIn: true });
  rules.validateMove(state, 1, played);
  expect(played).toEqual({ ...move, standIn: true });
  // Players can't ask for a stand-in themselves: `standIn` is only accepted from the platform.
  expect(rules.withStandIn!(played, false)).toEqual(move);
});
