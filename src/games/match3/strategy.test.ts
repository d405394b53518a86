import { expect, it } from "vitest";
import type { BotBudget, BotLevel } from "@/runtime/bots/strategy";
import type { Match3State } from "./state";
import { strategy } from "./strategy";
import { boardOf, position } from "./testPosition";

const ATTENTIVE = 0.999;
/** A draw that triggers every mistake of the level and picks the first good swap. */
const ABSENT = 0;

const budgetOf = (draw: number, expired = false): BotBudget => ({
  random: () => draw,
  expired: () => expired,
  spend: () => expired,
  remainingMs: () => 1,
});

function decide(state: Match3State, level: BotLevel, draw = ATTENTIVE, expired = false) {
  const context = { state, playerId: state.turn!, seat: 0, level };
  const { from, to } = strategy.choose(context, strategy.actions(context), budgetOf(draw, expired));
  return [from, to];
}

/** Offers a line of three at the top, and a line of four for 60 points at the bottom. */
const CHOICE = boardOf("525", ".5.", "", "", "", ".0.", "0.00");
const THREE = [1, 8];
const FOUR = [36, 43];
/** The last swap that is still good enough for an easy bot. */
const CARELESS = [42, 43];

it.each([
  ["easy", CARELESS],
  ["medium", FOUR],
  ["expert", FOUR],
] as const)("picks randomly among good swaps: %s", (level, swap) => {
  expect(decide(position(CHOICE), level)).toEqual(swap);
});

it("returns the first swap if there is no time", () => {
  expect(decide(position(CHOICE), "expert", ATTENTIVE, true)).toEqual(THREE);
});

it.each([
  [20, ATTENTIVE, CARELESS],
  [30, ATTENTIVE, FOUR],
  [60, ATTENTIVE, FOUR],
  [61, ATTENTIVE, CARELESS],
  [30, ABSENT, THREE],
])("plays the last swap to win or draw if possible: %i points behind", (deficit, draw, swap) => {
  const last = { moveNumber: 23, turnsLeft: { 1: 1, 2: 0 }, scores: { 1: 0, 2: deficit } };
  expect(decide(position(CHOICE, last), "easy", draw)).toEqual(swap);
});

it("thinks longer if there are few swaps, and reports a large gain", () => {
  const context = { state: position(CHOICE), playerId: 1, seat: 0 };
  const four = { type: "swap", from: 36, to: 43 } as const;
  const actions = Array(36).fill(four);
  expect(strategy.thinkMs?.(context, actions, four, () => 0.5, 0)).toBeCloseTo(1550);
  expect(strategy.assess?.(context, four)).toEqual({ standing: 0, gain: true });
});
