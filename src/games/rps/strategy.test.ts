/*
 * Tests the bot by playing out matches with the real rules and letting it choose from its own
 * view. Since the choice is random, a test counts how often the expected throw comes up over 300
 * fixed seeds and compares that with a threshold. A last test covers which states the bot accepts.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import rules, { type RpsState } from "./rules";
import { strategy } from "./strategy";
import type { Throw } from "./throws";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);

/** A match in which the rival made these throws and the bot always threw rock. */
function after(throws: readonly Throw[]): RpsState {
  // Each step plays one whole round, so the result is always at the start of a round with the bot
  // still to throw.
  return throws.reduce((state, choice) => {
    const open = rules.applyMove(state, 1, { type: "choose", choice: "rock" }, random);
    return rules.applyMove(open, 2, { type: "choose", choice }, random);
  }, fresh);
}

/** Counts how often the bot makes the throw `wanted`, in 300 tries. */
function hits(state: RpsState, level: BotLevel, wanted: Throw): number {
  const context = { state: rules.forPlayer!(state, 1), playerId: 1, seat: 0, level };
  return Array.from({ length: 300 }, (_, seed) => {
    // Each try gets its own seed, from 1 to 300, so the counts are the same on every run.
    const budget = createBudget(1000, 1000, () => 0, seed + 1);
    return strategy.choose(context, strategy.actions(context), budget).choice === wanted;
  }).filter(Boolean).length;
}

it("recognizes a habit, more reliably at higher levels", () => {
  // Scissors beats the habitual paper. At the easy level the evidence is diluted: paper weighs 3 +
  // 1 + 0.75 + 0.5625 = 5.3125 against 3 for each other throw.
  const loyal = after(["paper", "paper", "paper"]);
  const [easy, medium, expert] = (["easy", "medium", "expert"] as const).map((level) =>
    hits(loyal, level, "scissors"),
  );
  expect(expert!).toBeGreaterThan(280);
  expect(medium!).toBeGreaterThan(easy!);
  expect(easy!).toBeLessThan(180);
  // Each of these throws beats the previous one.
  expect(hits(after(["paper", "scissors", "rock"]), "expert", "scissors")).toBeGreaterThan(150);
});

it("refuses a state that contains the rival's throw", () => {
  const open = rules.applyMove(fresh, 2, { type: "choose", choice: "rock" }, random);
  expect(strategy.readState({ ...open, secret: { 1: "rock", 2: "rock" } })).toBeNull();
  // The view of the same position passes, because it leaves out the rival's rock.
  expect(strategy.readState(rules.forPlayer!(open, 1))).not.toBeNull();
});
