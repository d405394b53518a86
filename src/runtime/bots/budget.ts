import { systemClock } from "@/core/clock";
import type { BotBudget } from "./strategy";

/** Reading the clock costs more than a node, so it is read once in so many. */
const NODES_PER_CLOCK_READ = 128;

/** What one decision may spend: time, nodes, and chance from its own seed. */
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

/** By so much the seed moves on with each number: a stream is saved as the seed of its next one. */
export const SEED_STEP = 0x6d2b79f5;

/** Numbers in [0, 1) that follow from the seed alone (mulberry32). */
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
