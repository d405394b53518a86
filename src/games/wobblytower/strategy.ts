import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import rules, { type WobblyTowerState } from "./rules";
import {
  READY_DELAY_MS,
  safeWindow,
  swingAmplitude,
  swingOffset,
  swingPeriod,
  TOWER_FLOORS,
  topCentreOf,
} from "./tower";

interface Tuning {
  /** The largest usual timing error. */
  timingMs: number;
  /** The chance of a mistake, and how many times larger the error is then. */
  slip: { chance: number; scale: number };
  /** The share of its timing error that the bot takes into account. */
  believes: number;
  /** From this number of floors on, the bot no longer tries to leave the opponent little room. */
  squeezeFades: number;
  /** The chance to skip the first good moment. */
  letsPassGo: number;
  band: PlausibleBand;
}

export const WOBBLY_LEVELS: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    timingMs: 320,
    slip: { chance: 0.14, scale: 2.5 },
    believes: 0.6,
    squeezeFades: 14,
    letsPassGo: 0.55,
    band: { tolerance: 0.12, slip: { chance: 0.15, tolerance: 0.3 } },
  },
  medium: {
    timingMs: 140,
    slip: { chance: 0.08, scale: 2.5 },
    believes: 0.6,
    squeezeFades: 14,
    letsPassGo: 0.3,
    band: { tolerance: 0.08, slip: { chance: 0.1, tolerance: 0.25 } },
  },
  expert: {
    timingMs: 70,
    slip: { chance: 0.04, scale: 2.5 },
    believes: 0.6,
    squeezeFades: 11,
    letsPassGo: 0.3,
    band: { tolerance: 0.08, slip: { chance: 0.1, tolerance: 0.25 } },
  },
};

const OFFSET_STEP = 20;
/** People need this time to see the new floor before they can drop it. */
const FIRST_LOOK_MS = READY_DELAY_MS + 40;
const AFTER_READY_MS = 320;

/** The bot's only choice is the time of its drop: it waits until the floor hangs where it wants it. */
export const strategy: BotStrategy<WobblyTowerState> = {
  gameId: rules.gameId,
  levels: WOBBLY_LEVELS,
  readState: rules.readState,
  actions: ({ state, playerId }) => rules.legalActions(state, playerId) as { type: "drop" }[],
  choose: (_context, [drop]) => drop ?? { type: "drop" },
  thinkMs(context, _actions, _chosen, random, askedAt) {
    const tuning = forLevel(WOBBLY_LEVELS, context);
    return planDrop(context.state, askedAt, random, tuning).atMs - askedAt;
  },
};

export interface DropPlan {
  target: number;
  atMs: number;
}

export function planDrop(
  state: WobblyTowerState,
  now: number,
  random: () => number,
  tuning = WOBBLY_LEVELS.medium,
): DropPlan {
  const { phaseMs, readyAtMs, floors } = state;
  const { timingMs, slip, believes, squeezeFades, letsPassGo, band } = tuning;
  const count = floors.length;
  const period = swingPeriod(count);
  const speed = (4 * swingAmplitude(count)) / period;
  const missed = Math.max(1, believes * timingMs * speed);
  const target = pickPlausible(rateOffsets(state, missed, squeezeFades), random, band);

  const earliest = Math.max(now + FIRST_LOOK_MS, (readyAtMs ?? now) + AFTER_READY_MS);
  let toPass = rollChance(random, letsPassGo) ? 1 : 0;
  let atMs = earliest;
  for (const latest = earliest + 3 * period; atMs < latest; atMs += 1) {
    if (swingOffset(atMs, phaseMs, count) !== target) continue;
    if (toPass === 0) break;
    toPass -= 1;
  }
  const scale = rollChance(random, slip.chance) ? slip.scale : 1;
  const error = Math.round((random() - random()) * timingMs * scale);
  return { target, atMs: Math.max(earliest, atMs + error) };
}

/** Rates the offsets for the next floor, given that the drop may miss by `missed`. */
export function rateOffsets(
  { floors }: Pick<WobblyTowerState, "floors">,
  missed: number,
  fades = WOBBLY_LEVELS.medium.squeezeFades,
): ScoredCandidate<number>[] {
  const centres = floors.map(({ x }) => x);
  const window = safeWindow(centres);
  if (!window) return [{ candidate: 0, score: -1 }];
  const [low, high] = window;
  const count = centres.length;
  const isLast = count + 1 >= TOWER_FLOORS;
  const progress = isLast ? 1 : Math.min(1, count / fades);
  const rated: ScoredCandidate<number>[] = [];
  for (let offset = low + 1; offset < high; offset += OFFSET_STEP) {
    const sure = Math.min(1, Math.min(offset - low, high - offset) / missed);
    const centring = 1 - Math.abs(offset) / swingAmplitude(count);
    const squeeze = isLast ? 0 : squeezeOf([...centres, topCentreOf(centres) + offset]);
    const worth = (1 - progress) * squeeze + progress * centring;
    rated.push({ candidate: offset, score: sure ** 2 * worth - (1 - sure) });
  }
  return rated;
}

/** How little room the tower leaves for its next floor, 0 to 1. */
function squeezeOf(centres: readonly number[]): number {
  const window = safeWindow(centres);
  if (!window) return 1;
  return 1 - (window[1] - window[0]) / (2 * swingAmplitude(centres.length) + 2);
}
