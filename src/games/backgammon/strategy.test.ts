/*
 * Checks the bot's decisions on positions where the right choice is known: cube actions, bearing
 * off and opening rolls. `decide` runs the bot as a game would, from listing the actions to
 * assessing the chosen one. The tests look at the kind of move or its first checker and not at
 * exact scores, which leaves room for tuning.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { BackgammonState, DicePair } from "./state";
import { strategy } from "./strategy";
import { position, type Side } from "./testPosition";

/**
 * The test players have the ids 1 and 2, so the seat is the id minus one. Needs a state with a
 * player to move.
 */
function decide(state: BackgammonState, level: BotLevel, nodes = 2_000_000) {
  const context = { state, playerId: state.turn!, seat: state.turn! - 1, level };
  const actions = strategy.actions(context);
  // `choose` leaves its analysis in the context, so `effort` and `assess` must come after it and
  // get the same object.
  const move = strategy.choose(context, actions, createBudget(60_000, nodes));
  const effort = strategy.effort?.(context, actions, move);
  return { move, effort, assessment: strategy.assess?.(context, move) };
}

const START: Side = { 24: 2, 13: 5, 8: 3, 6: 5 };
const CUBE = { enabled: true, value: 1, owner: null, pendingBy: null };

// In the race the bot needs 4 × 8 = 32 pips against 90, so it doubles.
it.each<[string, readonly [Side, Side], string]>([
  ["waits in an even game", [START, START], "roll"],
  ["doubles well ahead in a race", [{ 4: 8 }, { 6: 15 }], "double"],
  // The loser has borne off nothing yet, so a gammon is still possible.
  [
    "plays on for a gammon",
    [
      { 6: 3, 5: 3, 4: 3, 3: 3, 7: 3 },
      { bar: 3, 6: 12 },
    ],
    "roll",
  ],
])("%s", (_name, sides, type) => {
  const { move, effort } = decide(position(sides, null, { cube: CUBE }), "medium");
  expect(move.type).toBe(type);
  // Cube decisions never fall below the least effort, however clear they are.
  expect(effort).toBeGreaterThanOrEqual(0.1);
});

it.each<[string, readonly [Side, Side], string]>([
  ["takes a double in an even game", [START, START], "take"],
  ["drops one in a lost race", [{ 6: 15 }, { 4: 8 }], "drop"],
])("%s", (_name, sides, type) => {
  // Player 2 has offered, so player 1 is the one to answer. `as const` keeps the phase a literal
  // type.
  const doubled = { phase: "double", cube: { ...CUBE, pendingBy: 2 } } as const;
  expect(decide(position(sides, null, doubled), "easy").move.type).toBe(type);
});

it.each<BotLevel>(["easy", "medium", "expert"])(
  "bears the last checkers off at %s level",
  (level) => {
    // The 5 and the 2 bear off both checkers. Only the first of the two moves is returned, yet the
    // standing is already 1, because it is taken from the end of the planned turn.
    const { move, assessment } = decide(position([{ 5: 1, 2: 1 }, { 6: 15 }], [5, 2]), level);
    expect(move).toMatchObject({ type: "move", to: "off" });
    expect(assessment?.standing).toBe(1);
  },
);

it.each<[DicePair, object[]]>([
  // The standard best plays for these opening rolls.
  [
    [3, 1],
    [
      { from: 8, to: 5 },
      { from: 6, to: 5 },
    ],
  ],
  [
    [4, 2],
    [
      { from: 8, to: 4 },
      { from: 6, to: 4 },
    ],
  ],
  [
    [6, 1],
    [
      { from: 13, to: 7 },
      { from: 8, to: 7 },
    ],
  ],
])("knows the opening %j", (dice, moves) => {
  const { move, effort } = decide(position([START, START], dice), "expert");
  // Only the first checker is returned, and the two moves may come in either order, so it is
  // enough that it starts from one of the listed points.
  expect(moves).toContainEqual(expect.objectContaining({ from: (move as { from: unknown }).from }));
  expect(effort).toBeLessThan(1);
});

it("plays its best guess if there is no time", () => {
  const state = position([START, START], [3, 1]);
  // Without nodes to spend no search can finish, so the play with the best static value is used.
  expect(decide(state, "expert", 0).move).toMatchObject({ type: "move" });
});
