import { systemClock } from "@/core/clock";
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
  /** How far off its moment a drop may be. */
  timingMs: number;
  /** A fumble makes that so many times worse. */
  slip: { chance: number; scale: number };
  /** The share of it that the bot reckons with. */
  believes: number;
  /** From so many floors on it no longer tries to leave the other player little room. */
  squeezeFades: number;
  /** The chance to let a good moment pass once. */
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
/** A person sees the new floor hang before they think of dropping it. */
const FIRST_LOOK_MS = READY_DELAY_MS + 40;
const AFTER_READY_MS = 320;
/** A worker that was just started was started for this decision… */
const START_UP_MS = 2000;
/** …if the question was there already when it could answer. */
const AT_ONCE_MS = 50;

/** All that a bot chooses is its moment: it waits until the floor hangs where it wants it. */
export function createTowerStrategy(
  now: () => number,
  startedAt: number | null,
): BotStrategy<WobblyTowerState> {
  let isFirst = true;
  const loadedAt = now();
  return {
    gameId: rules.gameId,
    levels: WOBBLY_LEVELS,
    readState: rules.readState,
    actions: ({ state, playerId }) => rules.legalActions(state, playerId) as { type: "drop" }[],
    choose: (_context, [drop]) => drop ?? { type: "drop" },
    thinkMs(context, _actions, _chosen, random) {
      const asked = now();
      const sinceStart = startedAt === null ? -1 : asked - startedAt;
      const isWaitedFor = isFirst && asked - loadedAt < AT_ONCE_MS;
      const isStarting = isWaitedFor && sinceStart >= 0 && sinceStart < START_UP_MS;
      isFirst = false;
      const from = isStarting ? Math.round(startedAt!) : asked;
      return planDrop(context.state, from, random, forLevel(WOBBLY_LEVELS, context)).atMs - from;
    },
  };
}

/** The strategy by another clock than the device's, for games that are played faster than time. */
export const strategyBy = (now: () => number) => createTowerStrategy(now, null);

/** By the clock of the table, which goes on when somebody sets the phone's back. */
export const strategy = createTowerStrategy(systemClock.now, performance.timeOrigin || null);

export interface DropPlan {
  /** The offset that it aims at. */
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

/** How good each place for the next floor is, for somebody who may miss it by so much. */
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

/** How little room a tower leaves for its next floor. */
function squeezeOf(centres: readonly number[]): number {
  const window = safeWindow(centres);
  if (!window) return 1;
  return 1 - (window[1] - window[0]) / (2 * swingAmplitude(centres.length) + 2);
}
