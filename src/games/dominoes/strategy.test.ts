/*
 * Tests the bot strategy on views of player 1: which placement it chooses, which actions it weighs
 * and which states it accepts.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import { openRandomStream } from "@/runtime/random";
import rules, { type DominoesState } from "./rules";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/**
 * `ends` keeps its null from the fresh deal, even when `changes` brings a chain. A test that needs
 * it has to pass it in.
 */
function view(changes: Partial<DominoesState>): DominoesState {
  const state = rules.initialState([1, 2], {}, random);
  return { ...rules.forPlayer!(state, 1), turn: 1, openingTile: null, ...changes };
}

it("at the highest level, keeps both ends open for its last tile", () => {
  // The open ends are 5 and 3. Placing 3-5 on the right leaves 5 at both ends, so 5-6 fits either,
  // while on the left it leaves 3 at both and 5-6 fits nowhere. The counts match the 24 unseen
  // tiles: 7 + 17.
  const state = view({
    chain: [
      [5, 5],
      [5, 3],
    ],
    secret: {
      1: [
        [3, 5],
        [5, 6],
      ],
    },
    handCounts: { 1: 2, 2: 7 },
    boneyardCount: 17,
  });
  const context = { state, playerId: 1, seat: 0, level: "expert" as const };
  const budget = createBudget(60_000, 2_000_000);
  const chosen = strategy.choose(context, strategy.actions(context), budget);
  expect(chosen).toEqual({ type: "place", tile: [3, 5], end: "right" });
});

it("counts a tile that fits at both ends once, and draws only if nothing fits", () => {
  const both = view({ chain: [[4, 4]], secret: { 1: [[4, 6]] } });
  const context = { state: both, playerId: 1, seat: 0 };
  const actions = strategy.actions(context);
  expect(actions.map((action) => "end" in action && action.end)).toEqual(["left", "right"]);
  // Two actions, but only one tile to weigh.
  expect(strategy.weighed?.(context, actions)).toBe(1);
  const none = { state: view({ chain: [[4, 4]], secret: { 1: [[0, 0]] } }), playerId: 1, seat: 0 };
  expect(strategy.actions(none)).toEqual([{ type: "draw" }]);
});

it("refuses a state with visible hands", () => {
  const state = rules.initialState([1, 2], {}, random);
  // The full state contains both hands, which a bot must not see.
  expect(strategy.readState(state)).toBeNull();
  expect(strategy.readState(rules.forPlayer!(state, 1))).not.toBeNull();
});
