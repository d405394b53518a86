import { clamp, lerp } from "@/core/numbers";

/** A normal pause before a move. */
const NORMAL_MS = [700, 4000] as const;
/** The shortest pause of a decision, from the easiest to the hardest. */
const QUICK_LOW_MS = [700, 1200] as const;
/** The longest ordinary pause, from the easiest to the hardest. */
const QUICK_HIGH_MS = [1200, 2800] as const;
const LONG_PAUSE_MS = [3000, 4000] as const;
/** How often the hardest decision takes a long pause. */
const LONG_PAUSE_CHANCE = 0.14;
/** A further action inside the same turn. */
const CONTINUATION_MS = [450, 900] as const;
/** A choice among this many counts as fully hard. */
const HARD_OPTIONS = 24;

/**
 * How long a bot seems to think. The order of draws is fixed, so that a restored table paces its
 * bots as it did before.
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
