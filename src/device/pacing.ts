import { clamp, lerp } from "@/core/numbers";

/** Limits for all pauses except continuations. */
const NORMAL_MS = [700, 4000] as const;
/** The shortest pause, for the easiest and the hardest decision. */
const QUICK_LOW_MS = [700, 1200] as const;
/** The longest ordinary pause, for the easiest and the hardest decision. */
const QUICK_HIGH_MS = [1200, 2800] as const;
const LONG_PAUSE_MS = [3000, 4000] as const;
/** Probability of a long pause for the hardest decision. */
const LONG_PAUSE_CHANCE = 0.14;
/** The pause before another action in the same turn. */
const CONTINUATION_MS = [450, 900] as const;
/** From this number of choices on, a decision counts as the hardest. */
const HARD_OPTIONS = 24;

/**
 * How long a bot pretends to think. The random numbers are always drawn in the same order, so that
 * a restored table has the same pauses as before.
 */
export function botThinkMs(
  handoverMs: number,
  options: number,
  effort: number | undefined,
  thinkMs: number | undefined,
  continuing: boolean,
  random: () => number,
): number {
  const floor = Math.max(0, handoverMs);
  if (thinkMs !== undefined && Number.isFinite(thinkMs)) {
    return Math.max(floor, Math.round(Math.max(0, thinkMs)));
  }
  if (continuing) return Math.max(floor, Math.round(lerp(...CONTINUATION_MS, random())));

  const single = options <= 1;
  const difficulty = single ? 0 : clamp(effort ?? Math.log(options) / Math.log(HARD_OPTIONS), 0, 1);
  const low = lerp(...QUICK_LOW_MS, difficulty);
  const high = lerp(...QUICK_HIGH_MS, difficulty);
  let ms = lerp(low, high, random());
  if (!single && random() < LONG_PAUSE_CHANCE * difficulty) ms = lerp(...LONG_PAUSE_MS, random());
  return Math.max(floor, Math.round(clamp(ms, ...NORMAL_MS)));
}
