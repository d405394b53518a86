/*
 * Moves a ride forward in time by changing the passed HillState in place. advanceRide cuts the
 * given time into small steps, which run the start lights first in a race and then the ride
 * itself. In each riding step of a race the rivals choose their controls before the bikes move,
 * and only then do the clocks advance. Balloons or lesson goals, the ghost recording and the
 * finish follow, so they see the new positions. judgeStart stands outside this loop: it rates the
 * player's start by the race time reached so far.
 */
import { frontReach, type HillBike, neutralControls, respawnBike, setControls } from "./bike";
import type { HillCourse } from "./course";
import { courseById, LESSON_STRETCHES } from "./courses";
import { recordGhost } from "./ghost";
import { stepBike } from "./physics";
import { decideRider } from "./rider";
import {
  countRace,
  type HillState,
  isRiding,
  LIGHTS_SECONDS,
  MAX_COUNTED,
  racePlace,
} from "./state";
import { addStyle, STUNT_POINTS } from "./stunts";

/* Simulates a race or lesson: start lights, bikes, checkpoints, balloons, goals and finish. */

const STEPS_PER_SECOND = 480;
/**
 * Longest time that one call simulates. The rest of a longer call is dropped, not caught up later,
 * so a call with 5 seconds moves the ride by 0.1.
 */
const MAX_SECONDS = 0.1;
/** Tolerance for the rounding errors of summed time steps. */
const ROUNDING = 1e-9;

/**
 * Throttle within this time after green gives a boost. Throttle before green makes the wheel spin.
 */
const GOOD_START_SECONDS = 0.3;
const START_BOOST = 0.8;
const WHEELSPIN_SECONDS = 0.6;

const RESPAWN_SECONDS = 1;
const STALL_SPEED = 0.6;
const STALL_SECONDS = 4;
const POP_METRES = 1.4;
/**
 * Each balloon has one bit in `popped`. Bit 31 would make the number negative, and the check for
 * saved rides accepts 0 to 2 ** 31 - 1.
 */
const MAX_BALLOONS = 31;
const LESSON_GOALS = 3;
const LESSON_WHEELIE = 3;

const NEUTRAL = neutralControls();

export function advanceRide(state: HillState, seconds: number): void {
  // The negated comparison also turns away NaN, which would otherwise get into the clocks.
  if (!isRiding(state) || !(seconds > 0) || seconds === Number.POSITIVE_INFINITY) return;
  const time = Math.min(seconds, MAX_SECONDS);
  // Rounding up keeps a step from being longer than 1/480 second. The tolerance avoids an extra
  // step if the product is just above a whole number: 0.1 seconds give 48 steps, and 1/480 second
  // gives one.
  const steps = Math.ceil(STEPS_PER_SECOND * time - ROUNDING);
  const dt = time / steps;
  const course = courseById(state.courseId);
  for (let step = 0; step < steps; step++) {
    if (state.phase === "lights") {
      state.clock += dt;
      if (state.clock + ROUNDING >= LIGHTS_SECONDS) goGreen(state);
    } else {
      stepRide(state, course, dt);
      // The remaining steps are dropped once the ride is over, so the bikes stay as they were at
      // the finish.
      if (!isRiding(state)) return;
    }
  }
}

/**
 * Called when the player opens the throttle. The first time in a race decides how good the start
 * was.
 */
export function judgeStart(state: HillState): void {
  // `launch` is 0 until the start is rated, so opening the throttle again later in the race
  // changes nothing.
  if (state.phase !== "racing" || state.launch !== 0) return;
  const isGood = isGoodStart(state.elapsed);
  state.launch = isGood ? 1 : 3;
  if (isGood) launchWithBoost(state.bikes[0]);
}

const isGoodStart = (elapsed: number) => elapsed <= GOOD_START_SECONDS + ROUNDING;

function launchWithBoost(bike: HillBike): void {
  bike.boost = Math.max(bike.boost, START_BOOST);
}

function goGreen(state: HillState): void {
  const { bikes, ai } = state;
  state.phase = "racing";
  state.startSeq = countUp(state.startSeq);
  // A throttle already open at green rates the start as 2. Since this is no longer 0, judgeStart
  // can't add a boost afterwards.
  if (bikes[0].controls.throttle) {
    state.launch = 2;
    bikes[0].wheelspin = WHEELSPIN_SECONDS;
  }
  ai.forEach((rider, at) => {
    // A negative launch time is a false start. Marking the rider as launched keeps steerRival from
    // also giving the boost. Bike 0 belongs to the player, hence the `+ 1`.
    if (rider.launch >= 0) return;
    rider.launched = true;
    bikes[at + 1]!.wheelspin = WHEELSPIN_SECONDS;
  });
}

function stepRide(state: HillState, course: HillCourse, dt: number): void {
  const { bikes } = state;
  const [player] = bikes;
  const isRace = state.activity === "race";
  if (isRace) {
    steerRival(state, 0, course);
    steerRival(state, 1, course);
  }
  // Only the player's bike moves in a lesson.
  const riders = isRace ? bikes.length : 1;
  for (let at = 0; at < riders; at++) stepRider(state, bikes[at]!, course, dt);
  state.elapsed += dt;
  state.clock += dt;
  if (isRace) popBalloons(state, course);
  else updateLesson(state, course);
  if (state.line) recordGhost(state.line, state.elapsed, player);
  if (player.finishedAt !== null) {
    finish(state, course);
    return;
  }
  // Place 1 is the best, so a smaller number than in the step before means that the player has
  // overtaken someone.
  const place = racePlace(state);
  if (isRace && place < state.lastPlace) state.passSeq = countUp(state.passSeq);
  state.lastPlace = place;
}

function steerRival(state: HillState, at: 0 | 1, course: HillCourse): void {
  const rider = state.ai[at];
  const bike = state.bikes[at + 1]!;
  setControls(bike, decideRider(rider, bike, course, state.elapsed));
  if (rider.launched || !bike.controls.throttle) return;
  rider.launched = true;
  if (isGoodStart(state.elapsed)) launchWithBoost(bike);
}

function stepRider(state: HillState, bike: HillBike, course: HillCourse, dt: number): void {
  if (bike.finishedAt !== null) return;
  if (bike.crash) {
    bike.respawn -= dt;
    if (bike.respawn <= 0) respawnBike(bike, course);
    return;
  }
  const fromX = bike.x;
  const fromReach = frontReach(bike);
  const crash = stepBike(bike, course, dt);
  // Fractions within a step go from 0 to 1. Without a crash, 2 lets each comparison below succeed.
  const crashedAt = crash?.fraction ?? 2;

  const next = course.checkpoints[bike.checkpoint];
  // Checkpoints count in order, at most one per step, and only if the bike reached them before it
  // crashed.
  if (next !== undefined && fromX <= next && next <= bike.x) {
    if (fractionAt(fromX, bike.x, next) < crashedAt) bike.checkpoint += 1;
  }
  const reach = frontReach(bike);
  if (
    fromReach < course.finish &&
    reach >= course.finish &&
    bike.checkpoint === course.checkpoints.length
  ) {
    // The finish time is interpolated within the step. `elapsed` is still the time at its
    // beginning: if the front reach goes from 499.9 to 500.1 with the finish at 500, half of dt is
    // added.
    const crossing = fractionAt(fromReach, reach, course.finish);
    if (crossing < crashedAt) {
      cross(state, bike, course, state.elapsed + dt * crossing);
      return;
    }
  }

  if (crash) {
    bike.crashes = countUp(bike.crashes);
    bike.respawn = RESPAWN_SECONDS;
    bike.stall = 0;
    return;
  }
  const [rear, front] = bike.wheels;
  // Standing still counts only with a wheel on the ground, so a slow moment in the air doesn't
  // lead to a respawn.
  const isStill = (rear.contact || front.contact) && Math.abs(bike.vx) < STALL_SPEED;
  bike.stall = isStill ? bike.stall + dt : 0;
  if (bike.stall > STALL_SECONDS) respawnBike(bike, course);
}

function cross(state: HillState, bike: HillBike, course: HillCourse, time: number): void {
  // The finish doesn't end the lesson while a goal is open. The player goes back to the last
  // stretch instead.
  if (state.activity === "intro" && state.beat < LESSON_GOALS) {
    repeatStretch(state, course, LESSON_GOALS - 1);
    return;
  }
  // A crash later in the same step doesn't count, because the bike crossed the line first.
  bike.crash = null;
  bike.finishedAt = time;
  setControls(bike, NEUTRAL);
}

function popBalloons(state: HillState, { balloons }: HillCourse): void {
  const [player] = state.bikes;
  if (player.crash) return;
  // The point that hits balloons turns with the bike. At angle 0 it is 0.45 straight above the
  // bike's position.
  const x = player.x - 0.2 * Math.sin(player.angle);
  const y = player.y + 0.45 * Math.cos(player.angle);
  for (let at = 0; at < balloons.length && at < MAX_BALLOONS; at++) {
    const balloon = balloons[at]!;
    if (state.popped & (1 << at)) continue;
    if ((balloon.x - x) ** 2 + (balloon.y - y) ** 2 >= POP_METRES ** 2) continue;
    state.popped |= 1 << at;
    state.popSeq = countUp(state.popSeq);
    addStyle(player, STUNT_POINTS.balloon * player.combo);
  }
}

/**
 * Checks the current goal of the lesson. A player who leaves its stretch without reaching it has to
 * repeat the stretch.
 */
function updateLesson(state: HillState, course: HillCourse): void {
  const [player] = state.bikes;
  if (state.beat === 0 && Math.max(player.wheelie, player.bestWheelie) >= LESSON_WHEELIE) {
    state.beat = 1;
  } else if (state.beat === 1 && player.flips >= 1) {
    state.beat = 2;
    // Remembers the count of clean landings so far, so that only a later one reaches the last
    // goal.
    state.beatMark = player.cleanSeq;
  } else if (state.beat === 2 && player.cleanSeq > state.beatMark) {
    state.beat = LESSON_GOALS;
  }
  // Uses the goal as it is after the update above. With all goals reached there is no stretch left
  // to repeat.
  const stretch = LESSON_STRETCHES[state.beat];
  if (!stretch || player.crash || player.finishedAt !== null || player.x <= stretch.until) return;
  repeatStretch(state, course, state.beat);
}

function repeatStretch(state: HillState, course: HillCourse, goal: number): void {
  const [player] = state.bikes;
  respawnBike(player, course, LESSON_STRETCHES[goal]!.from);
  // Landings made before the repeat don't count for the last goal.
  if (goal === LESSON_GOALS - 1) state.beatMark = player.cleanSeq;
}

function finish(state: HillState, course: HillCourse): void {
  if (state.activity === "intro") {
    state.tutorialDone = true;
    state.phase = "garage";
  } else {
    state.phase = "finished";
    countRace(state, course);
  }
  setControls(state.bikes[0], NEUTRAL);
}

/** Position of `at` between `from` and `to`, as a fraction. */
function fractionAt(from: number, to: number, at: number): number {
  return to === from ? 0 : (at - from) / (to - from);
}

/**
 * Stops at the maximum, because a saved counter above MAX_COUNTED would be refused.
 */
const countUp = (count: number) => Math.min(MAX_COUNTED, count + 1);
