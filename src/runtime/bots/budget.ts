import { systemClock } from "@/core/clock";
import type { BotBudget } from "./strategy";

/** Reading the clock costs more than a node, so `spend` reads it once per this many nodes. */
const NODES_PER_CLOCK_READ = 128;

export function createBudget(
  ms: number,
  nodes: number,
  now: () => number = systemClock.now,
  seed = 1,
): BotBudget {
  const deadline = now() + ms;
  let count = 0;
  let spent = false;

  function expired(): boolean {
    if (!spent && now() >= deadline) spent = true;
    return spent;
  }

  return {
    random: seededRandom(seed),
    expired,
    spend() {
      if (spent) return true;
      count += 1;
      if (count > nodes) {
        spent = true;
        return true;
      }
      return count % NODES_PER_CLOCK_READ === 0 && expired();
    },
    remainingMs: () => Math.max(0, deadline - now()),
  };
}

/**
 * The seed grows by this with each number: `seed + n * SEED_STEP` continues the stream after n
 * numbers.
 */
export const SEED_STEP = 0x6d2b79f5;

/** Returns a generator of numbers in [0, 1) (mulberry32). */
export function seededRandom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + SEED_STEP) >>> 0;
    let z = state;
    z = Math.imul(z ^ (z >>> 15), z | 1);
    z ^= z + Math.imul(z ^ (z >>> 7), z | 61);
    return ((z ^ (z >>> 14)) >>> 0) / 2 ** 32;
  };
}
