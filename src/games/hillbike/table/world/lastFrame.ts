import type { HillBike } from "../../bike";
import { type HillCourse, surfaceAt } from "../../course";
import type { HillState } from "../../state";
import { dustOf, PALETTES } from "./palette";
import { clearSparks, type Emission, emit, type Sparks, throwConfetti, throwDust } from "./sparks";
import { shakeView, type View } from "./view";

/*
 * Detects events by comparing the state with the previous frame, and starts their effects. Never
 * changes the state.
 */

/** Values of the previous frame, for one bike. */
export interface BikeLastFrame extends Emission {
  landings: number;
  heavy: number;
  isFallen: boolean;
  /** False if the bike had already fallen when the race was opened, so there is no animation. */
  tumbles: boolean;
  crashVx: number;
  /** 1 if the bike was moving forward when it crashed, −1 otherwise. */
  spin: number;
  /** On the scene's clock. */
  respawnedAt: number;
  x: number;
}

export interface LastFrame {
  bikes: BikeLastFrame[];
  courseId: number;
  /** `clock` of the previous frame. It goes back when a new run starts. */
  runClock: number;
  stunts: number;
  popped: number;
  /** By balloon, on the scene's clock. */
  poppedAt: number[];
}

const MAX_BALLOONS = 31;
/** A rider who moves further than this in one frame was put back on the track. */
const LEAP_METRES = 4;
const NEAR_METRES = 30;

export function createLastFrame(): LastFrame {
  return {
    bikes: [],
    courseId: -1,
    runClock: 0,
    stunts: 0,
    popped: 0,
    poppedAt: Array.from({ length: MAX_BALLOONS }, () => -Infinity),
  };
}

/**
 * Resets everything at the start of a run, so that old events have no effects. Returns whether a
 * new run started.
 */
export function followRun(
  last: LastFrame,
  state: HillState,
  course: HillCourse,
  sparks: Sparks,
): boolean {
  const isNew =
    last.courseId !== course.id ||
    state.clock < last.runClock - 1e-6 ||
    state.bikes[0].stuntSeq < last.stunts;
  last.runClock = state.clock;
  if (!isNew) return false;
  clearSparks(sparks);
  last.courseId = course.id;
  last.bikes = state.bikes.map((bike) => ({
    landings: bike.landingSeq,
    heavy: bike.heavySeq,
    isFallen: bike.crash !== null,
    tumbles: false,
    crashVx: bike.vx,
    spin: 1,
    respawnedAt: -Infinity,
    x: bike.x,
    sprayAt: 0,
    smokeAt: 0,
  }));
  last.stunts = state.bikes[0].stuntSeq;
  last.popped = state.popped;
  last.poppedAt.fill(-Infinity);
  return true;
}

/** Returns whether the player was put back on the track. */
export function followBikes(
  { bikes }: LastFrame,
  state: HillState,
  course: HillCourse,
  view: View,
  sparks: Sparks,
  isMoving: boolean,
): boolean {
  const [player] = state.bikes;
  let isPutBack = false;
  state.bikes.forEach((bike, index) => {
    const last = bikes[index]!;
    const isPlayer = index === 0;
    const isNear =
      isPlayer || (state.activity === "race" && Math.abs(bike.x - player.x) <= NEAR_METRES);
    if (followFall(last, bike, view)) {
      if (isPlayer) shakeView(view);
      const tint = PALETTES[course.environment].dust;
      if (isNear) throwDust(sparks, view, bike.x, bike.y - 0.6, bike.vx, 10, false, tint);
    } else if (isPlayer && last.respawnedAt === view.clock) isPutBack = true;
    if (bike.landingSeq > last.landings && isNear && !bike.crash) {
      const isHeavy = bike.heavySeq > last.heavy;
      land(bike, isHeavy, course, view, sparks);
      if (isPlayer && !view.still) view.dip = isHeavy ? 7 : 3;
    }
    last.landings = bike.landingSeq;
    last.heavy = bike.heavySeq;
    last.x = bike.x;
    const emits = isMoving && isNear && !view.still && !bike.crash && bike.finishedAt === null;
    if (emits) emit(sparks, view, course, bike, last);
  });
  return isPutBack;
}

/** Returns whether a fall started in this frame. */
function followFall(last: BikeLastFrame, bike: HillBike, view: View): boolean {
  const isFallen = bike.crash !== null;
  if (isFallen && !last.isFallen) {
    last.isFallen = true;
    last.tumbles = true;
    last.crashVx = bike.vx;
    last.spin = bike.vx >= 0 ? 1 : -1;
    return true;
  }
  const isPutBack = !isFallen && (last.isFallen || Math.abs(bike.x - last.x) > LEAP_METRES);
  if (isPutBack) {
    last.isFallen = false;
    last.respawnedAt = view.clock;
  }
  return false;
}

function land(
  bike: HillBike,
  isHeavy: boolean,
  course: HillCourse,
  view: View,
  sparks: Sparks,
): void {
  const palette = PALETTES[course.environment];
  for (const { x, y } of bike.wheels) {
    const tint = dustOf(palette, surfaceAt(course, x));
    throwDust(sparks, view, x, y - 0.28, bike.vx, isHeavy ? 9 : 4, isHeavy, tint);
  }
}

export function followBalloons(
  last: LastFrame,
  { popped }: HillState,
  course: HillCourse,
  view: View,
  sparks: Sparks,
): void {
  const fresh = popped & ~last.popped;
  last.popped = popped;
  if (fresh === 0) return;
  course.balloons.forEach(({ x, y }, index) => {
    if ((fresh & (1 << index)) === 0) return;
    last.poppedAt[index] = view.clock;
    throwConfetti(sparks, view, x, y);
  });
}
