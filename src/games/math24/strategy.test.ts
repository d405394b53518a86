/*
 * Checks the bot's choices and thinking times, mostly through `decide` as a game would call it.
 * Seeds and node budgets are fixed, so each decision depends on the hand, the level and the seed.
 * The last test calls the strategy directly, to take an action out of the offered list.
 */
import { expect, it } from "vitest";
import { createBudget, seededRandom } from "@/runtime/bots/budget";
import { decide } from "@/runtime/bots/decide";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { decodeProgram, type Hand, isSolution } from "./arithmetic";
import rules from "./rules";
import { strategy } from "./strategy";

/**
 * Fixed words give the same deal in every run.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const dealt = rules.initialState([1, 2], {}, random);

function ask(numbers: Hand, level: BotLevel, seed: number, nodeBudget = 2_000_000) {
  // Replaces only the hand and then takes player 2's view, so the strategy sees what that player
  // may see.
  const state = rules.forPlayer!({ ...dealt, numbers }, 2);
  const decision = decide(strategy, {
    gameId: "math24",
    matchId: "m",
    seq: 1,
    askedAt: 0,
    playerId: 2,
    seat: 1,
    state,
    level,
    budgetMs: 60_000,
    nodeBudget,
    seed,
  });
  if (decision.status !== "move") throw new Error(JSON.stringify(decision));
  return decision;
}

it("gives up difficult hands more often at lower levels, after thinking longer", () => {
  const passes = (level: BotLevel) =>
    Array.from({ length: 60 }, (_, seed) => ask([4, 1, 6, 3], level, seed)).filter(
      ({ move, thinkMs }) => {
        // The solution 6 / (1 - 3 / 4) needs a fraction, so the hardness is at least 0.85. The
        // shortest pass at the easy level is then (24,000 + 8500) * 0.8 = 26,000 ms.
        expect(thinkMs).toBeGreaterThan(level === "easy" ? 26_000 : 14_000);
        return move.type === "pass";
      },
    ).length;
  const [easy, expert] = [passes("easy"), passes("expert")];
  expect(easy).toBeGreaterThan(25);
  expect(expert).toBeLessThan(20);
});

it("prefers simple solutions", () => {
  for (let seed = 0; seed < 30; seed++) {
    const { move, thinkMs } = ask([1, 2, 3, 4], "expert", seed);
    // Even an easy hand is passed now and then, because the chance to pass has a base above zero.
    if (move.type === "pass") continue;
    expect(isSolution([1, 2, 3, 4], move.program as number)).toBe(true);
    expect(decodeProgram(move.program as number)).not.toContain("/");
    expect(thinkMs).toBeLessThan(3700);
  }
});

it("passes if it had no time to find a solution", () => {
  // Ten nodes end the search before it reaches a solution, and without candidates the strategy
  // passes.
  expect(ask([1, 3, 4, 6], "expert", 1, 10).move).toEqual({ type: "pass", round: 1 });
});

it("never repeats a refused answer", () => {
  const context = { state: dealt, playerId: 2, seat: 1 };
  const all = strategy.actions(context);
  const budget = { ...createBudget(60_000, 2_000_000), random: seededRandom(1) };
  const first = strategy.choose(context, all, budget);
  expect(first.type).toBe("answer");
  // Compares by identity, which works because `choose` returns one of the offered objects.
  const rest = all.filter((action) => action !== first);
  for (let seed = 0; seed < 20; seed++) {
    const again = { ...createBudget(60_000, 2_000_000), random: seededRandom(seed) };
    expect(rest).toContain(strategy.choose(context, rest, again));
  }
});
