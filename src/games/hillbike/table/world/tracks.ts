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
export interface BikeTrack extends Emission {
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

export interface Tracks {
  bikes: BikeTrack[];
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

export function createTracks(): Tracks {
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
  tracks: Tracks,
  state: HillState,
  course: HillCourse,
  sparks: Sparks,
): boolean {
  const isNew =
    tracks.courseId !== course.id ||
    state.clock < tracks.runClock - 1e-6 ||
    state.bikes[0].stuntSeq < tracks.stunts;
  tracks.runClock = state.clock;
  if (!isNew) return false;
  clearSparks(sparks);
  tracks.courseId = course.id;
  tracks.bikes = state.bikes.map((bike) => ({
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
  tracks.stunts = state.bikes[0].stuntSeq;
  tracks.popped = state.popped;
  tracks.poppedAt.fill(-Infinity);
  return true;
}

/** Returns whether the player was put back on the track. */
export function followBikes(
  tracks: Tracks,
  state: HillState,
  course: HillCourse,
  view: View,
  sparks: Sparks,
  isMoving: boolean,
): boolean {
  const [player] = state.bikes;
  let isPutBack = false;
  state.bikes.forEach((bike, index) => {
    const track = tracks.bikes[index]!;
    const isPlayer = index === 0;
    const isNear =
      isPlayer || (state.activity === "race" && Math.abs(bike.x - player.x) <= NEAR_METRES);
    if (followFall(track, bike, view)) {
      if (isPlayer) shakeView(view);
      const tint = PALETTES[course.environment].dust;
      if (isNear) throwDust(sparks, view, bike.x, bike.y - 0.6, bike.vx, 10, false, tint);
    } else if (isPlayer && track.respawnedAt === view.clock) isPutBack = true;
    if (bike.landingSeq > track.landings && isNear && !bike.crash) {
      const isHeavy = bike.heavySeq > track.heavy;
      land(bike, isHeavy, course, view, sparks);
      if (isPlayer && !view.still) view.dip = isHeavy ? 7 : 3;
    }
    track.landings = bike.landingSeq;
    track.heavy = bike.heavySeq;
    track.x = bike.x;
    const emits = isMoving && isNear && !view.still && !bike.crash && bike.finishedAt === null;
    if (emits) emit(sparks, view, course, bike, track);
  });
  return isPutBack;
}

/** Returns whether a fall started in this frame. */
function followFall(track: BikeTrack, bike: HillBike, view: View): boolean {
  const isFallen = bike.crash !== null;
  if (isFallen && !track.isFallen) {
    track.isFallen = true;
    track.tumbles = true;
    track.crashVx = bike.vx;
    track.spin = bike.vx >= 0 ? 1 : -1;
    return true;
  }
  const isPutBack = !isFallen && (track.isFallen || Math.abs(bike.x - track.x) > LEAP_METRES);
  if (isPutBack) {
    track.isFallen = false;
    track.respawnedAt = view.clock;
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
  tracks: Tracks,
  { popped }: HillState,
  course: HillCourse,
  view: View,
  sparks: Sparks,
): void {
  const fresh = popped & ~tracks.popped;
  tracks.popped = popped;
  if (fresh === 0) return;
  course.balloons.forEach(({ x, y }, index) => {
    if ((fresh & (1 << index)) === 0) return;
    tracks.poppedAt[index] = view.clock;
    throwConfetti(sparks, view, x, y);
  });
}
