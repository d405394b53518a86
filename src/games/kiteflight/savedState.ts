/*
 * Decides whether an untrusted value can be resumed as a kite game. An old save is upgraded first,
 * then its shape is checked, and after that its fields are compared with each other and with the
 * course. The later checks index records and look up levels, so they rely on the shape check
 * having run. Movement is tested against upper bounds instead of being replayed, which means a
 * flight passes if some steering could roughly have led to it.
 */
import { between, exactly, integer, isFlag, listOf, oneOf, where } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import {
  CLIMB,
  EDGES,
  freshFlight,
  HALF_KITE,
  KITE_DRAG,
  type KiteFlight,
  MARKER_REACH,
  STEER_FORCE,
  TOP_SPEED,
} from "./flight";
import { type KiteLevel, type KiteObstacle, LEVELS } from "./levels";
import {
  createKiteState,
  type KitePhase,
  type KiteState,
  levelOfState,
  starsFor,
  unlockedLevels,
} from "./session";

const ROUNDING = 1e-6;
/**
 * Upper bound for the push of any wind; a course with a stronger one could have its honest saves
 * refused.
 */
const STRONGEST_WIND = 90;
/**
 * Must match the longest step that `KiteSession` simulates, because the speed bounds below are
 * sums over such steps.
 */
const STEP = 1 / 120;

/** Returns a copy of the saved state, or null if the rules can't produce it. */
export function readKiteState(value: unknown): KiteState | null {
  const saved = upgradeSave(value);
  if (!isSave(saved)) return null;
  const level = levelOfState(saved);
  const isPossible =
    hasPlausibleRecords(saved) &&
    hasPlausiblePhase(saved, level) &&
    isReachable(saved.flight, level, saved.phase) &&
    hasPlausibleEnd(saved, level);
  // The deep copy keeps the new session, which changes its state in place, from altering the
  // caller's object.
  return isPossible ? structuredClone(saved) : null;
}

/** The courses changed after version 1, so records are kept and the flight is dropped. */
function upgradeSave(saved: unknown): unknown {
  // Anything that isn't a version 1 record passes through unchanged and is left to `isSave`.
  // Upgraded records go through the same checks, so inconsistent progress is still refused.
  if (!isRecord(saved) || saved.contentVersion !== 1) return saved;
  const { records, unlocked, tutorialDone, levelId } = saved;
  return { ...createKiteState(), records, unlocked, tutorialDone, levelId, selectedLevel: levelId };
}

/**
 * Also used for `tutorialBits`, since a mask of two bits has the same range of 0 to 3.
 */
const isStars = integer(0, 3);
const isLevel = integer(1, LEVELS);

const isFlight = exactly({
  x: between(...EDGES),
  y: between(0, 6000),
  elapsed: between(0, 100),
  vx: between(-TOP_SPEED, TOP_SPEED),
  gates: integer(0, 5),
  collected: where(listOf(integer(0, 4)), (ids) =>
    ids.every((id, at) => at === 0 || id > ids[at - 1]!),
  ),
  crash: oneOf(null, "obstacle", "boundary", "gate"),
});

const isSave = exactly({
  version: oneOf(1),
  contentVersion: oneOf(2),
  phase: oneOf("entry", "select", "flying", "crashed", "finished"),
  activity: oneOf("campaign", "practice", "tutorial"),
  levelId: isLevel,
  selectedLevel: isLevel,
  flight: isFlight,
  steering: between(-1, 1),
  records: listOf(isStars, LEVELS),
  unlocked: isLevel,
  tutorialDone: isFlag,
  tutorialBits: isStars,
  counted: isFlag,
  stars: isStars,
});

/** Levels are unlocked in order. */
function hasPlausibleRecords({ levelId, selectedLevel, records, unlocked }: KiteState): boolean {
  return (
    selectedLevel === levelId &&
    unlocked === unlockedLevels(records) &&
    levelId <= unlocked &&
    !records.slice(unlocked).some(Boolean)
  );
}

function hasPlausiblePhase(state: KiteState, { finish, gates }: KiteLevel): boolean {
  const { phase, activity, flight, steering, stars, counted, tutorialBits, tutorialDone } = state;
  const isResting = phase === "entry" || phase === "select";
  if (activity !== "tutorial" && tutorialBits !== 0) return false;
  // Stars and campaign flights both come after the tutorial, because "play" starts the tutorial
  // until it is done.
  const needsLesson = state.records.some(Boolean) || (activity === "campaign" && !isResting);
  if (needsLesson && !tutorialDone) return false;
  if ((phase === "crashed") !== (flight.crash !== null)) return false;
  if (counted !== (phase === "finished" && activity === "campaign")) return false;
  if (phase !== "finished" && stars !== 0) return false;
  switch (phase) {
    case "entry":
    case "select": {
      // Spreading `flight` first keeps its own key order, so the two strings differ only if a
      // value does.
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

/** Whether the kite's speed limits allow this position after this time. */
function isReachable(flight: KiteFlight, level: KiteLevel, phase: KitePhase): boolean {
  const { x, y, vx, elapsed } = flight;
  // The kite climbs at a constant speed, so height and time determine each other.
  if (y > level.finish + ROUNDING || Math.abs(y - CLIMB * elapsed) > 1e-5) return false;
  // Wind counts from the moment the kite has reached the start of any zone, even if it never
  // entered that zone sideways.
  const hasWind = level.winds.some((zone) => zone.y <= y);
  const force = STEER_FORCE + (hasWind ? STRONGEST_WIND : 0);
  // At `force / KITE_DRAG` the drag cancels the push, so the kite can't get faster than that.
  const top = Math.min(TOP_SPEED, force / KITE_DRAG);
  // Moving in steps gets slightly further than the smooth formula: n steps of length d under
  // constant force cover force * (t² / 2 + t * d / 2). An ended flight gets a wider allowance.
  const slack = phase === "flying" ? Math.min(elapsed, STEP) / 2 : STEP;
  // Each step multiplies the remaining speed gap by `1 - KITE_DRAG * STEP`; this is the continuous
  // rate with the same effect.
  const decay = -Math.log(1 - KITE_DRAG * STEP) / STEP;
  const speed = (force / KITE_DRAG) * (1 - Math.exp(-decay * elapsed));
  const way = (force / KITE_DRAG) * elapsed - ((1 - KITE_DRAG * STEP) * speed) / decay;
  // Three separate upper bounds on the sideways distance: constant top speed, push without drag,
  // and push with drag. The smallest one applies.
  const furthest = Math.min(top * elapsed, force * (elapsed ** 2 / 2 + elapsed * slack), way);
  return (
    Math.abs(x - freshFlight().x) <= furthest + ROUNDING &&
    Math.abs(vx) <= Math.min(top, force * elapsed, speed) + ROUNDING &&
    flight.collected.every((id) => hasTouched(flight, level, id)) &&
    hasPassedGates(flight, level)
  );
}

/** Greatest sideways movement per unit of height. */
const DRIFT = TOP_SPEED / CLIMB;

/**
 * The marker may have been touched earlier, so this looks for the touching height that allows the
 * largest distance now. If the reach were 5 and `DRIFT` 0.75, that height would be 3 below the
 * marker, where the circle is 4 wide to each side. A kite 9 above the marker could then be 4 +
 * 0.75 * 12 = 13 away.
 */
function hasTouched({ x, y }: KiteFlight, { markers }: KiteLevel, id: number): boolean {
  const marker = markers.find((each) => each.id === id);
  if (!marker || y < marker.y - MARKER_REACH - ROUNDING) return false;
  const above = y - marker.y;
  const touched = Math.min(above, (-MARKER_REACH * DRIFT) / Math.sqrt(1 + DRIFT ** 2));
  // `Math.max` avoids the root of a negative number when rounding puts the kite just below the
  // circle.
  const reach = Math.sqrt(Math.max(0, MARKER_REACH ** 2 - touched ** 2));
  return Math.abs(x - marker.x) <= reach + DRIFT * (above - touched) + ROUNDING;
}

function hasPassedGates({ x, y, gates, crash }: KiteFlight, level: KiteLevel): boolean {
  // A missed gate lies at the kite's height but isn't counted as passed. The slice below relies on
  // gates being listed from low to high.
  const below = level.gates.filter((gate) => gate.y <= y).length;
  if (gates !== below - (crash === "gate" ? 1 : 0)) return false;
  return level.gates.slice(0, gates).every((gate) => {
    // The kite had to fit through the opening, and may have drifted sideways since then.
    const opening = gate.width / 2 - HALF_KITE + DRIFT * Math.max(0, y - gate.y);
    return Math.abs(x - gate.x) <= opening + ROUNDING;
  });
}

/**
 * A flying kite must be clear of edges and obstacles; a crashed one must be where its crash can
 * happen.
 */
function hasPlausibleEnd({ phase, flight }: KiteState, level: KiteLevel): boolean {
  const { x, y, gates, crash } = flight;
  if (phase === "flying" || phase === "finished") {
    const isOpen = x > EDGES[0] && x < EDGES[1];
    // A depth of 0 already counts as a hit.
    return isOpen && !level.obstacles.some((block) => depthIn(block, x, y) >= 0);
  }
  if (crash === "obstacle") {
    // A crash leaves the kite on the outline of the enlarged block, not deep inside it.
    return level.obstacles.some((block) => Math.abs(depthIn(block, x, y)) <= ROUNDING);
  }
  if (crash === "boundary") return EDGES.some((edge) => Math.abs(x - edge) <= ROUNDING);
  if (crash !== "gate") return true;
  // `gates` counts the passed ones, so as an index it points at the gate that was missed.
  const gate = level.gates[gates];
  if (!gate || Math.abs(y - gate.y) > ROUNDING) return false;
  return Math.abs(x - gate.x) + HALF_KITE > gate.width / 2;
}

/** Depth of the point inside the obstacle, enlarged by half a kite; negative outside. */
function depthIn({ x, y, width, height }: KiteObstacle, atX: number, atY: number): number {
  return Math.min(
    atX - (x - HALF_KITE),
    x + width + HALF_KITE - atX,
    atY - (y - HALF_KITE),
    y + height + HALF_KITE - atY,
  );
}
