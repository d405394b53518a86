import { isRecord } from "@/core/isRecord";
import {
  CLIMB,
  EDGES,
  freshFlight,
  HALF_KITE,
  KITE_DRAG,
  type KiteCrash,
  type KiteFlight,
  MARKER_REACH,
  STEER_FORCE,
  TOP_SPEED,
} from "./flight";
import { type KiteLevel, type KiteObstacle, LEVELS } from "./levels";
import {
  createKiteState,
  type KiteActivity,
  type KitePhase,
  type KiteState,
  levelOfState,
  starsFor,
  unlockedLevels,
} from "./session";

const PHASES: readonly KitePhase[] = ["entry", "select", "flying", "crashed", "finished"];
const ACTIVITIES: readonly KiteActivity[] = ["campaign", "practice", "tutorial"];
const CRASHES: readonly KiteCrash[] = ["obstacle", "boundary", "gate"];
const STATE_FIELDS = Object.keys(createKiteState());
const FLIGHT_FIELDS = Object.keys(freshFlight());
const ROUNDING = 1e-6;
const STRONGEST_WIND = 90;
const STEP = 1 / 120;

/** A copy of a saved journey, or null for what no play could have led to. */
export function readKiteState(value: unknown): KiteState | null {
  const saved = upgradeSave(value);
  return isKiteSnapshot(saved) ? structuredClone(saved) : null;
}

/** Courses have changed since: the journey stays, but not the flight. */
export function upgradeSave(saved: unknown): unknown {
  if (!isRecord(saved) || saved.contentVersion !== 1) return saved;
  const { records, unlocked, tutorialDone, levelId } = saved;
  return { ...createKiteState(), records, unlocked, tutorialDone, levelId, selectedLevel: levelId };
}

export function isKiteSnapshot(value: unknown): value is KiteState {
  if (!isRecord(value) || !hasOnly(value, STATE_FIELDS)) return false;
  const { phase, activity, levelId, records, unlocked } = value;
  const isSound =
    value.version === 1 &&
    value.contentVersion === 2 &&
    (PHASES as readonly unknown[]).includes(phase) &&
    (ACTIVITIES as readonly unknown[]).includes(activity) &&
    isCount(levelId, 1, LEVELS) &&
    value.selectedLevel === levelId &&
    isBetween(value.steering, -1, 1) &&
    typeof value.tutorialDone === "boolean" &&
    typeof value.counted === "boolean" &&
    isCount(value.tutorialBits, 0, 3) &&
    isCount(value.stars, 0, 3) &&
    isList(records, LEVELS) &&
    records.length === LEVELS &&
    records.every((stars) => isCount(stars, 0, 3)) &&
    unlocked === unlockedLevels(records as number[]) &&
    levelId <= unlocked &&
    !records.slice(unlocked).some(Boolean);
  if (!isSound) return false;
  const state = value as unknown as KiteState;
  const level = levelOfState(state);
  return (
    isFlight(state.flight) &&
    hasPlausiblePhase(state, level) &&
    isReachable(state.flight, level, state.phase) &&
    hasPlausibleEnd(state, level)
  );
}

function isFlight(value: unknown): value is KiteFlight {
  if (!isRecord(value) || !hasOnly(value, FLIGHT_FIELDS)) return false;
  const { collected, crash } = value;
  return (
    isBetween(value.x, ...EDGES) &&
    isBetween(value.y, 0, 6000) &&
    isBetween(value.elapsed, 0, 100) &&
    isBetween(value.vx, -TOP_SPEED, TOP_SPEED) &&
    isCount(value.gates, 0, 5) &&
    isList(collected, 5) &&
    collected.every((id, at) => isCount(id, at === 0 ? 0 : Number(collected[at - 1]) + 1, 4)) &&
    (crash === null || (CRASHES as readonly unknown[]).includes(crash))
  );
}

function hasPlausiblePhase(state: KiteState, { finish, gates }: KiteLevel): boolean {
  const { phase, activity, flight, steering, stars, counted, tutorialBits, tutorialDone } = state;
  const isResting = phase === "entry" || phase === "select";
  if (activity !== "tutorial" && tutorialBits !== 0) return false;
  const needsLesson = state.records.some(Boolean) || (activity === "campaign" && !isResting);
  if (needsLesson && !tutorialDone) return false;
  if ((phase === "crashed") !== (flight.crash !== null)) return false;
  if (counted !== (phase === "finished" && activity === "campaign")) return false;
  if (phase !== "finished" && stars !== 0) return false;
  switch (phase) {
    case "entry":
    case "select": {
      const isFresh = JSON.stringify(flight) === JSON.stringify({ ...flight, ...freshFlight() });
      return isFresh && activity === "campaign" && steering === 0;
    }
    case "flying":
      return flight.y < finish;
    case "crashed":
      return flight.vx === 0 && steering === 0;
    case "finished":
      return (
        flight.y >= finish - ROUNDING &&
        flight.gates === gates.length &&
        flight.vx === 0 &&
        steering === 0 &&
        activity !== "tutorial" &&
        stars === starsFor(flight.collected.length) &&
        (!counted || state.records[state.levelId - 1]! >= stars)
      );
  }
}

/** By its speeds, the kite can have come there in that time. */
function isReachable(flight: KiteFlight, level: KiteLevel, phase: KitePhase): boolean {
  const { x, y, vx, elapsed } = flight;
  if (y > level.finish + ROUNDING || Math.abs(y - CLIMB * elapsed) > 1e-5) return false;
  const hasWind = level.winds.some((zone) => zone.y <= y);
  const force = STEER_FORCE + (hasWind ? STRONGEST_WIND : 0);
  const top = Math.min(TOP_SPEED, force / KITE_DRAG);
  const slack = phase === "flying" ? Math.min(elapsed, STEP) / 2 : STEP;
  const decay = -Math.log(1 - KITE_DRAG * STEP) / STEP;
  const speed = (force / KITE_DRAG) * (1 - Math.exp(-decay * elapsed));
  const way = (force / KITE_DRAG) * elapsed - ((1 - KITE_DRAG * STEP) * speed) / decay;
  const furthest = Math.min(top * elapsed, force * (elapsed ** 2 / 2 + elapsed * slack), way);
  return (
    Math.abs(x - freshFlight().x) <= furthest + ROUNDING &&
    Math.abs(vx) <= Math.min(top, force * elapsed, speed) + ROUNDING &&
    flight.collected.every((id) => hasTouched(flight, level, id)) &&
    hasPassedGates(flight, level)
  );
}

/** As far as the kite can drift while it climbs by one. */
const DRIFT = TOP_SPEED / CLIMB;

function hasTouched({ x, y }: KiteFlight, { markers }: KiteLevel, id: number): boolean {
  const marker = markers.find((each) => each.id === id);
  if (!marker || y < marker.y - MARKER_REACH - ROUNDING) return false;
  const above = y - marker.y;
  const touched = Math.min(above, (-MARKER_REACH * DRIFT) / Math.sqrt(1 + DRIFT ** 2));
  const reach = Math.sqrt(Math.max(0, MARKER_REACH ** 2 - touched ** 2));
  return Math.abs(x - marker.x) <= reach + DRIFT * (above - touched) + ROUNDING;
}

function hasPassedGates({ x, y, gates, crash }: KiteFlight, level: KiteLevel): boolean {
  const below = level.gates.filter((gate) => gate.y <= y).length;
  if (gates !== below - (crash === "gate" ? 1 : 0)) return false;
  return level.gates.slice(0, gates).every((gate) => {
    const opening = gate.width / 2 - HALF_KITE + DRIFT * Math.max(0, y - gate.y);
    return Math.abs(x - gate.x) <= opening + ROUNDING;
  });
}

/** Whoever flies is in open air; whoever crashed is where that can happen. */
function hasPlausibleEnd({ phase, flight }: KiteState, level: KiteLevel): boolean {
  const { x, y, gates, crash } = flight;
  if (phase === "flying" || phase === "finished") {
    const isOpen = x > EDGES[0] && x < EDGES[1];
    return isOpen && !level.obstacles.some((block) => depthIn(block, x, y) >= 0);
  }
  if (crash === "obstacle") {
    return level.obstacles.some((block) => Math.abs(depthIn(block, x, y)) <= ROUNDING);
  }
  if (crash === "boundary") return EDGES.some((edge) => Math.abs(x - edge) <= ROUNDING);
  if (crash !== "gate") return true;
  const gate = level.gates[gates];
  if (!gate || Math.abs(y - gate.y) > ROUNDING) return false;
  return Math.abs(x - gate.x) + HALF_KITE > gate.width / 2;
}

/** How deep the point lies in the block, which is larger by half a kite; below 0 outside. */
function depthIn({ x, y, width, height }: KiteObstacle, atX: number, atY: number): number {
  return Math.min(
    atX - (x - HALF_KITE),
    x + width + HALF_KITE - atX,
    atY - (y - HALF_KITE),
    y + height + HALF_KITE - atY,
  );
}

function isBetween(value: unknown, low: number, high: number): value is number {
  return typeof value === "number" && value >= low && value <= high;
}

function isCount(value: unknown, low: number, high: number): value is number {
  return Number.isInteger(value) && isBetween(value, low, high);
}

function isList(value: unknown, most: number): value is unknown[] {
  return Array.isArray(value) && value.length <= most && Object.keys(value).length === value.length;
}

function hasOnly(value: object, keys: readonly string[]): boolean {
  return (
    Object.keys(value).length === keys.length && keys.every((key) => Object.hasOwn(value, key))
  );
}
