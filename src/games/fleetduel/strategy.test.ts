/*
 * Deploys two fleets at known positions, then asks the strategy for a shot under 200 seeds and
 * checks where the shots land. The bot gets its state through rules.forPlayer, because the
 * strategy rejects one that holds both fleets. The last test leaves that battle alone: it deploys
 * one fleet in rows and one in columns, and compares the figures behind the thinking time.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import rules, { type FireMove, type FleetState } from "./rules";
import { strategy } from "./strategy";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** Both fleets are horizontal, in rows 0 to 4, starting at the first column. */
const battle = Array.from({ length: 10 }, (_, step) => step % 5).reduce(
  (state, ship) =>
    rules.applyMove(
      state,
      state.turn!,
      { type: "deploy", ship, row: ship, col: 0, dir: "h" },
      random,
    ),
  rules.initialState([1, 2], {}, random),
);
const bot = battle.turn!;

function after(...shots: [row: number, col: number][]): FleetState {
  // Tests start from the shared battle again and again, so applyMove must leave its input
  // unchanged.
  return shots.reduce(
    (state, [row, col]) => rules.applyMove(state, bot, { type: "fire", row, col }, random),
    battle,
  );
}

/** The cells that the bot shoots at, with the number of shots. */
function shotsAt(state: FleetState, level: BotLevel): Record<string, number> {
  const context = { state: rules.forPlayer!(state, bot), playerId: bot, seat: bot - 1, level };
  const actions = strategy.actions(context);
  const counts: Record<string, number> = {};
  for (let seed = 1; seed <= 200; seed++) {
    // The strategy takes only `random` from the budget, so the seed is all that differs between
    // rounds.
    const budget = createBudget(1000, 1000, () => 0, seed);
    const { row, col } = strategy.choose(context, actions, budget) as FireMove;
    counts[`${row},${col}`] = (counts[`${row},${col}`] ?? 0) + 1;
  }
  return counts;
}

it("starts in the middle, where ships are most likely", () => {
  const shots = shotsAt(battle, "expert");
  // 3,4 and 4,3 are central too, but their col - row is 1 or -1, which is off the lattice that
  // chooseShot tries.
  expect(Object.keys(shots).sort()).toEqual(["3,3", "4,4"]);
  expect(Math.min(...Object.values(shots))).toBeGreaterThan(60);
});

it("sinks a ship that it has hit, which an easy bot sometimes forgets", () => {
  const beside = ["0,1", "1,2", "2,1", "1,0"];
  // Read in reverse: every cell shot at must be a neighbour, but not every neighbour must be shot
  // at.
  expect(beside).toEqual(expect.arrayContaining(Object.keys(shotsAt(after([1, 1]), "expert"))));
  // A position over both hits adds 5 * 2 = 10 to 1,2. A vertical one through a single hit adds 5.
  expect(Object.keys(shotsAt(after([1, 1], [1, 0]), "expert"))).toEqual(["1,2"]);
  const easy = shotsAt(after([1, 1]), "easy");
  const loose = Object.keys(easy).filter((cell) => !beside.includes(cell));
  // About 0.3 * 200 = 60 shots ignore the damaged ship, and some of those can land beside it
  // anyway.
  expect(loose.reduce((sum, cell) => sum + easy[cell]!, 0)).toBeGreaterThan(25);
});

it("refuses a state that contains its rival's fleet", () => {
  expect(strategy.readState(battle)).toBeNull();
  expect(strategy.readState(rules.forPlayer!(battle, bot))).not.toBeNull();
});

it("its thinking time doesn't depend on where its own ships are", () => {
  /**
   * The data that its thinking time depends on, for each ship, with the fleet in rows or in
   * columns.
   */
  const thoughts = (["h", "v"] as const).map((dir) => {
    let state = rules.initialState([1, 2], {}, random);
    const playerId = state.turn!;
    return Array.from({ length: 5 }, (_, ship) => {
      const context = { state: rules.forPlayer!(state, playerId), playerId, seat: playerId - 1 };
      const actions = strategy.actions(context);
      const berth = dir === "h" ? { row: ship, col: 0 } : { row: 4, col: 2 + ship };
      state = rules.applyMove(state, playerId, { type: "deploy", ship, ...berth, dir }, random);
      // The two layouts can leave different numbers of free positions, but `weighed` stops at 6,
      // so the figures match.
      return [strategy.weighed!(context, actions), strategy.effort!(context, actions, actions[0]!)];
    });
  });
  expect(thoughts[0]).toEqual(thoughts[1]);
});
