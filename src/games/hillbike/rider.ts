import { type BikeControls, HILL_PHYSICS, type HillBike, hold, neutralControls } from "./bike";
import { featureAhead, type HillCourse, type HillFeature, terrainAt } from "./course";

/*
 * The rivals. They ride with the same physics as the player. They only know the course, and the
 * state of their own bike a short reaction time ago.
 */

export type Personality = "careful" | "daring";

export type StuntPlan = "none" | "back" | "front" | "wheelie";

export interface RiderObservation {
  time: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  angle: number;
  omega: number;
  spin: number;
  /** Whether any wheel is on the ground. */
  contact: boolean;
  /** Whether only the rear wheel is on the ground. */
  rear: boolean;
}

export interface HillRider {
  personality: Personality;
  /** State of the random number generator. */
  rng: number;
  nextDecision: number;
  nextObservation: number;
  /** Oldest first. */
  observations: RiderObservation[];
  /** From the latest decision. */
  controls: BikeControls;
  /** Race time of the start; negative for a false start. */
  launch: number;
  launched: boolean;
  plan: StuntPlan;
  /** Number of turns in the planned flip. */
  turns: number;
  /** Deliberate error of the planned flip, in radians. */
  error: number;
  /** The x of the last jump that was planned, so that each is planned once; −1 for none. */
  rolled: number;
}

/** In pairs, the second value is multiplied by the rider's skill and added to the first. */
const HABITS = {
  careful: {
    delay: [0.2, -0.05],
    period: 0.18,
    launch: 0.26,
    cruise: 1,
    stopShort: 0.55,
    flipChance: [0.15, 0.45],
    badFlip: 0.12,
    backsOff: 0.9,
    flipSpeed: 14.5,
    climbPitch: 0.1,
    wheelieChance: 0.1,
    wheelieAim: 0.45,
  },
  daring: {
    delay: [0.15, -0.04],
    period: 0.14,
    launch: 0.18,
    cruise: 1.02,
    stopShort: 0.3,
    flipChance: [0.35, 0.4],
    badFlip: 0.26,
    backsOff: 0.6,
    flipSpeed: 15.5,
    climbPitch: 0.16,
    wheelieChance: 0.2,
    wheelieAim: 0.55,
  },
} as const;

const OBSERVATION_SECONDS = 0.04;
const MAX_OBSERVATIONS = 9;
/** Tolerance for the rounding errors of summed time steps. */
const ROUNDING = 1e-9;

/** Less skilled riders release the throttle before these. */
const NEEDS_CARE: ReadonlySet<HillFeature["kind"]> = new Set([
  "kicker",
  "tabletop",
  "drop",
  "log",
  "rock",
  "descent",
]);

const NEUTRAL: BikeControls = Object.freeze(neutralControls());
const ground = { height: 0, slope: 0 };

export function createRider(personality: Personality, seed: number, course: HillCourse): HillRider {
  const rider: HillRider = {
    personality,
    rng: seed >>> 0,
    nextDecision: 0,
    nextObservation: 0,
    observations: [],
    controls: neutralControls(),
    launch: -0.1,
    launched: false,
    plan: "none",
    turns: 0,
    error: 0,
    rolled: -1,
  };
  const { rivalSkill: skill } = course;
  const draw = nextRandom(rider);
  const jumpsTheStart = personality === "daring" && draw < 0.12 - 0.06 * skill;
  if (!jumpsTheStart) {
    rider.launch = HABITS[personality].launch - 0.12 * skill + 0.22 * nextRandom(rider);
  }
  return rider;
}

/** From 0 (inclusive) to 1 (exclusive). */
export function nextRandom(rider: HillRider): number {
  rider.rng = (Math.imul(rider.rng, 1664525) + 1013904223) >>> 0;
  return rider.rng / 2 ** 32;
}

/** Reaction time in seconds. */
function reactionOf({ personality }: HillRider, skill: number): number {
  const [slow, quicker] = HABITS[personality].delay;
  return slow + quicker * skill;
}

/** Highest speed without boost. */
function cruiseSpeed({ personality }: HillRider, skill: number): number {
  return HILL_PHYSICS.topSpeed * (0.78 + 0.22 * skill) * HABITS[personality].cruise;
}

/** Returns the same object each time. It only changes when a new decision is due. */
export function decideRider(
  rider: HillRider,
  bike: HillBike,
  course: HillCourse,
  time: number,
): BikeControls {
  if (bike.crash || bike.finishedAt !== null) {
    rider.plan = "none";
    return NEUTRAL;
  }
  if (time + ROUNDING >= rider.nextObservation) observe(rider, bike, time);
  const { controls } = rider;
  if (time + ROUNDING < rider.nextDecision) return controls;

  const { rivalSkill: skill } = course;
  const habits = HABITS[rider.personality];
  const delay = reactionOf(rider, skill);
  const seen = lastSeenBefore(rider, time - delay);
  if (!seen) return controls;
  rider.nextDecision = time + habits.period + 0.04 * nextRandom(rider);
  if (time < rider.launch) {
    hold(controls, false, false, 0);
  } else if (seen.contact) {
    decideOnGround(rider, bike, course, seen, delay);
  } else {
    const isFlip = rider.plan === "back" || rider.plan === "front";
    const direction = rider.plan === "back" ? 1 : -1;
    const goal = 2 * Math.PI * rider.turns - habits.stopShort + rider.error;
    const turned =
      Math.abs(seen.spin + seen.omega * delay) + Math.abs(seen.omega) * (delay + habits.period);
    const isTurning = isFlip && turned < goal;
    if (!isTurning) rider.plan = "none";
    hold(controls, true, false, isTurning ? direction : 0);
  }
  return controls;
}

function decideOnGround(
  rider: HillRider,
  bike: HillBike,
  course: HillCourse,
  seen: RiderObservation,
  delay: number,
): void {
  const { rivalSkill: skill } = course;
  const { personality } = rider;
  const habits = HABITS[personality];
  const { vx } = seen;
  const x = seen.x + vx * delay;
  const ahead = featureAhead(course, x);
  const distance = ahead ? ahead.x0 - x : Number.POSITIVE_INFINITY;
  const jump = ahead && (ahead.kind === "flip" || ahead.kind === "kicker") ? ahead : null;
  const isFlipPlanned = rider.plan === "back" || rider.plan === "front";
  if (isFlipPlanned && !(jump && distance < 4)) rider.plan = "none";
  if (jump && distance < 3 && jump.x0 !== rider.rolled && !isFlipPlanned) {
    rider.rolled = jump.x0;
    planJump(rider, jump, bike.boost, skill);
  }

  let throttle = true;
  let brake = false;
  const isComing = ahead !== null && distance >= 0;
  if (
    isComing &&
    distance <= 12 &&
    NEEDS_CARE.has(ahead.kind) &&
    !isFlipPlanned &&
    featureHash(rider, ahead.x0) < (1 - skill) * habits.backsOff
  ) {
    throttle = false;
  }
  if (bike.boost <= 0 && vx > cruiseSpeed(rider, skill)) throttle = false;
  if (isComing && distance <= 28 && ahead.kind === "flip" && vx > habits.flipSpeed) {
    throttle = false;
    brake = vx > 16.5;
  }

  const here = groundAngle(course, x);
  const coming = groundAngle(course, x + Math.max(2, 0.3 * vx));
  const pitch = seen.angle + seen.omega * delay - here;
  let lean: BikeControls["lean"] = 0;
  if (here > 0.3 && pitch > habits.climbPitch) lean = -1;
  else if ((here < -0.3 && pitch < -0.08) || (coming < -0.4 && pitch < 0.05) || pitch < -0.3) {
    lean = 1;
  }

  const isFlatRun = Math.abs(here) < 0.05 && Math.abs(coming) < 0.05 && distance > 1.6 * vx + 6;
  if (rider.plan === "wheelie" && !isFlatRun) rider.plan = "none";
  if (
    rider.plan === "none" &&
    isFlatRun &&
    vx > 10 &&
    distance > 45 &&
    nextRandom(rider) < habits.wheelieChance + 0.25 * skill
  ) {
    rider.plan = "wheelie";
  }
  if (rider.plan === "wheelie") {
    const aim = habits.wheelieAim;
    lean = pitch < aim - 0.12 ? 1 : pitch > aim + 0.1 ? -1 : 0;
  } else if (seen.rear && pitch > (vx < 9 ? 0.12 : 0.25) && lean === 0 && coming > here - 0.1) {
    lean = -1;
  }

  if (pitch > habits.wheelieAim + 0.15 * (1 - skill)) throttle = false;
  if (Math.abs(vx) < 0.2 && here > 0.25) throttle = true;
  if (jump && distance < 4) lean = 0;
  hold(rider.controls, throttle, brake, lean);
}

/** Decides once per jump whether to do a flip, and how well it will succeed. */
function planJump(rider: HillRider, jump: HillFeature, boost: number, skill: number): void {
  const habits = HABITS[rider.personality];
  const isFlip = jump.kind === "flip";
  const wish = habits.flipChance[0] + habits.flipChance[1] * skill;
  const chance = isFlip ? wish : boost > 0.6 ? wish / 2 : 0;
  if (nextRandom(rider) >= chance) return;
  const isFront = rider.personality === "daring" && nextRandom(rider) < 0.25 + 0.3 * skill;
  rider.plan = isFront ? "front" : "back";
  rider.turns = 1;
  if (nextRandom(rider) < habits.badFlip * (1.2 - skill)) {
    const side = nextRandom(rider) < 0.5 ? -1 : 1;
    rider.error = side * (1.3 + nextRandom(rider));
  } else {
    rider.error = (nextRandom(rider) - 0.5) * 0.3;
  }
}

/**
 * Pseudo-random number from 0 (inclusive) to 1 (exclusive), always the same for the same rider and
 * feature.
 */
function featureHash({ launch }: HillRider, x: number): number {
  const value = Math.sin(12.9898 * x + 78.233 * launch) * 43758.5453;
  return value - Math.floor(value);
}

function groundAngle(course: HillCourse, x: number): number {
  return Math.atan(terrainAt(course, x, ground)?.slope ?? 0);
}

/**
 * Stores the latest observations. Reuses the oldest object, because this runs too often to allocate
 * objects.
 */
function observe(rider: HillRider, bike: HillBike, time: number): void {
  const { observations } = rider;
  const seen =
    observations.length < MAX_OBSERVATIONS ? ({} as RiderObservation) : observations.shift()!;
  const [rear, front] = bike.wheels;
  seen.time = time;
  seen.x = bike.x;
  seen.y = bike.y;
  seen.vx = bike.vx;
  seen.vy = bike.vy;
  seen.angle = bike.angle;
  seen.omega = bike.omega;
  seen.spin = bike.spin;
  seen.contact = rear.contact || front.contact;
  seen.rear = rear.contact && !front.contact;
  observations.push(seen);
  rider.nextObservation = time + OBSERVATION_SECONDS;
}

function lastSeenBefore({ observations }: HillRider, time: number): RiderObservation | null {
  for (let at = observations.length - 1; at >= 0; at--) {
    const seen = observations[at]!;
    if (seen.time <= time + ROUNDING) return seen;
  }
  return null;
}
