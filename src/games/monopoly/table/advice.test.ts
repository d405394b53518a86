/*
 * Checks which title, reason and action the advice functions choose for given game states. Rows of
 * a table pair a state with one summary string. The context made by contextOf echoes translation
 * keys and their values, so the expected strings expose the computed numbers and not the wording.
 * Seat 1 is the viewer unless a case changes it.
 */
import { expect, it } from "vitest";
import type { PropertyState } from "../state";
import { position, positions } from "../testPosition";
import { estateAdvice, turnAdvice } from "./advice";
import { NOTHING_UNSENT, type PaneContext, type TableAdvice } from "./paneContext";

function contextOf(state: PropertyState, changes: Partial<PaneContext> = {}): PaneContext {
  return {
    state,
    doc: undefined as never,
    // Keeps the last part of the key and appends the values in insertion order: cost 50 and gain
    // 12 read "rentGain 50 12". Reordering the values in the advice code therefore changes the
    // expected strings.
    t: (key, values) => [key.split(".").at(-1), ...Object.values(values ?? {})].join(" ").trim(),
    counted: (key, count) => `${key.split(".").at(-1)} ${count}`,
    name: String,
    num: String,
    mySeat: 1,
    join: (...parts) => parts.join(" "),
    enabled: true,
    ...NOTHING_UNSENT,
    ...changes,
  };
}

/**
 * A missing action joins as an empty string, so advice without a move ends in a bare slash.
 */
const summaryOf = (advice: TableAdvice | null) =>
  advice && [advice.title, advice.reason, advice.purchaseAction ?? advice.action].join(" / ");

const { estate, buy, auction, counteredOffer, lastHouse, insolvent } = positions;
const onDeed = (deed: number, cash: number, mine: number[] = []) =>
  position({ phase: "buy", owned: { 1: mine }, positions: { 1: deed }, cash: { 1: cash } });
/**
 * Seat 1 holds 10, so a debt of 150 leaves a gap of 140. The changes are spread last and can
 * replace the phase.
 */
const owing = (amount: number, mine: number[], changes: Parameters<typeof position>[0] = {}) =>
  position({
    phase: "debt",
    owned: { 1: mine },
    cash: { 1: 10 },
    debt: { payer: 1, creditor: 2, amount, reason: "rent", tradeUsed: true, bankUsed: false },
    ...changes,
  });
const poorAuction = { ...auction, cash: { ...auction.cash, 1: 100 } };
/**
 * The staged mortgage brings 175, which lifts the cash from 10 to 185 and covers the 150. The
 * origin "debt" keeps estateAdvice on its debt branch during a bankDraft.
 */
const staged = owing(150, [37, 39], {
  phase: "bankDraft",
  bankOrder: {
    origin: "debt",
    ops: [{ type: "mortgage", position: 37 }],
    limit: 112,
    editsLeft: 223,
  },
});

it.each<[string, PropertyState, string | null]>([
  ["the last street of a district", onDeed(3, 900, [1]), "buy / completes market / buy"],
  ["a deed that an auction may bring for less", onDeed(15, 900), "auction / price 186 / decline"],
  ["too little cash", onDeed(39, 150), "auction / short 250 / decline"],
  ["cash that the next rent may need", onDeed(39, 430), "auction / reserve 40 / decline"],
  ["a bid below what it is worth", auction, "bidCap 206 / bidIncome / "],
  ["a bid beyond one's cash", poorAuction, "pass / pastCap 131 45 / "],
  ["an offer that completes a district", counteredOffer, "accept / completes foothills / "],
])("advises on %s", (_name, state, expected) => {
  expect(summaryOf(turnAdvice(contextOf(state)))).toBe(expected);
});

it.each<[string, PropertyState, string | null]>([
  ["a street to build on", estate, "buildHouse molavi / rentGain 50 12 / build"],
  ["a claim to the last house", lastHouse, "buildHouse molavi / lastPiece 12 / claim"],
  [
    "a debt that either street covers",
    owing(150, [37, 39]),
    "mortgage tajrish foothills / protectRent 175 140 0 / mortgage",
  ],
  [
    "a debt beyond one deed",
    owing(250, [1, 39]),
    "mortgage zafaraniyeh foothills / partialCash 200 240 40 / mortgage",
  ],
  ["nothing left to sell", insolvent, "debtGap 50 / noAssets / "],
  ["a staged order that covers the debt", staged, "orderCovers / afterCommit / "],
])("advises on %s", (_name, state, expected) => {
  expect(summaryOf(estateAdvice(contextOf(state)))).toBe(expected);
});

it("gives no advice to players who don't decide", () => {
  // Any one of these makes the decider null, before the phase is looked at.
  for (const changes of [{ enabled: false }, { mySeat: 2 }, { mySeat: null }]) {
    expect(turnAdvice(contextOf(buy, changes))).toBeNull();
    expect(estateAdvice(contextOf(estate, changes))).toBeNull();
  }
});
