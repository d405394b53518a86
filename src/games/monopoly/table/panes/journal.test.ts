// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { RESIGN_INTENT } from "@/runtime/rules/state";
import rules from "../../rules";
import type { PropertyState } from "../../state";
import { positions } from "../../testPosition";
import { NOTHING_UNSENT, type PaneContext } from "../paneContext";
import { createJournal } from "./journal";
import { parseAmount } from "./kit";
import { finalStandings } from "./standings";

/**
 * The seed is fixed, so runs repeat. All cases share this one stream, and a move that draws from
 * it changes what later moves get.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** `t` returns the key of each text. */
const contextOf = (state: PropertyState): PaneContext => ({
  state,
  doc: document,
  t: (key) => key,
  counted: (key) => key,
  name: (player) => `p${player}`,
  num: String,
  mySeat: 1,
  // Drops empty and false parts, which lets panes pass conditions straight into `join`.
  join: (...parts) => parts.filter(Boolean).join(" "),
  enabled: true,
  ...NOTHING_UNSENT,
});

/**
 * Returns each journal line as its text key without the "ui." prefix, followed by its tone, such
 * as "feed.bidYou plain". The viewer goes to the journal separately, while `mySeat` in the context
 * stays 1.
 */
function journalOf(before: PropertyState, state: PropertyState, viewer = 1): string[] {
  const journal = createJournal();
  journal.absorb(contextOf(state), viewer, before);
  // The same state a second time must not add lines.
  journal.absorb(contextOf(state), viewer, state);
  return journal.lines.map(({ text, tone }) => `${text.replace("ui.", "")} ${tone}`);
}

/**
 * The move is made by the player on turn, so the state must have one.
 */
const moved = (state: PropertyState, move: Parameters<typeof rules.applyMove>[2]) =>
  rules.applyMove(state, state.turn!, move, random);

/**
 * Nobody has bid and players 2, 3 and 4 are out, so a pass by player 1 ends the auction with the
 * deed unsold.
 */
const lastBid: PropertyState = {
  ...positions.auction,
  auction: { ...positions.auction.auction!, highBid: 0, highBidder: null, passed: [2, 3, 4] },
};

it.each<[string, PropertyState, Parameters<typeof rules.applyMove>[2], string[]]>([
  ["a bid", positions.auction, { type: "bid", amount: 200 }, ["feed.bidYou plain"]],
  ["the last withdrawal", lastBid, { type: "pass" }, ["feed.passYou plain", "feed.unsold plain"]],
  ["a resignation during an auction", lastBid, { type: RESIGN_INTENT }, []],
  ["a deed left to the others", positions.buy, { type: "decline" }, ["feed.declinedYou plain"]],
  ["a purchase", { ...positions.buy }, { type: "buy" }, ["receiptYou.purchase plain"]],
])("describes %s", (_name, before, move, lines) => {
  expect(journalOf(before, moved(before, move))).toEqual(lines);
});

it("doesn't guess what happened in states that were missed", () => {
  // The sequence is 5 ahead of the earlier state, not 1, so the steps between are unknown. Only
  // the receipt may give a line.
  const paid: PropertyState = {
    ...positions.estate,
    moveSeq: lastBid.moveSeq + 5,
    receipts: [{ type: "rent", player: 2, other: 1, amount: 20 }],
  };
  expect(journalOf(lastBid, paid)).toEqual(["receiptToYou.rent gain"]);
});

it("describes rent for both players", () => {
  const { estate } = positions;
  const paid: PropertyState = {
    ...estate,
    moveSeq: estate.moveSeq + 1,
    receipts: [{ type: "rent", player: 2, other: 1, amount: 20 }],
  };
  // One receipt is seen from three sides: player 1 receives the rent, player 2 pays it, and player
  // 3 merely watches.
  expect(journalOf(estate, paid, 1)).toEqual(["receiptToYou.rent gain"]);
  expect(journalOf(estate, paid, 2)).toEqual(["receiptYou.rent loss"]);
  expect(journalOf(estate, paid, 3)).toEqual(["receipt.rent plain"]);
});

it("after two players who share second place comes the fourth", () => {
  const { rankings: ranking, tiers } = positions.finished;
  const places: unknown[] = [];
  // Records the rank given to each standings row. `push` returns the new length, which the
  // template turns into the string that `t` has to return.
  const t: PaneContext["t"] = (key, values) =>
    key === "ui.standings.rank" ? `${places.push(values?.n)}` : key;
  finalStandings({ ...contextOf(positions.finished), t }, { ranking, tiers });
  // The ranks are strings because `num` is `String` in this context. Two players at 2 use up
  // places 2 and 3, so the next is 4.
  expect(places).toEqual(["1", "2", "2", "4"]);
});

// Persian and Arabic digits, group separators, outer spaces and the typographic minus are
// accepted. Fractions, exponents and empty text give null, and so does the last number, which lies
// above the largest safe integer, 9007199254740991.
it.each([
  [" ۱۲٬۵۰۰ ", 12500],
  ["١٢٠", 120],
  ["1,200", 1200],
  ["−40", -40],
  ["1.5", null],
  ["1e3", null],
  ["", null],
  ["99999999999999999", null],
])("reads %j as an amount", (text, amount) => {
  expect(parseAmount(text)).toBe(amount);
});
