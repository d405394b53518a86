/*
 * Moves one bike through one time step and reports whether it crashed. `stepBike` first lets both
 * wheels add their forces to the shared `step` object, then turns the bike by ground or air rules,
 * and only then changes speed and position. Boost, stunts and landings are settled next, followed
 * by the collision checks, which compare the new pose with `poseBefore`. Several checks may report
 * a crash in the same step, and `crashAt` keeps the earliest. As `step`, `poseBefore` and `ground`
 * are shared by all bikes, one step must end before another begins.
 */
import { clamp } from "@/core/numbers";
import {
  type BikeWheel,
  type CrashReason,
  HILL_PHYSICS,
  type HillBike,
  MOUNT_DROP,
  wrapAngle,
} from "./bike";
import { floorAt, type HillCourse, type SurfaceKind, surfaceAt, terrainAt } from "./course";
import { scoreLanding, trackFlight, trackWheelie } from "./stunts";

/*
 * The physics of one bike for one time step. This runs about 1,400 times per second, so it must not
 * allocate objects.
 */

export interface CrashEvent {
  reason: CrashReason;
  /** When it happened, as a fraction of the step. */
  fraction: number;
}

/** `grip` is the greatest force of a tyre relative to its load, `drag` the deceleration. */
const SURFACE_GRIP: Record<SurfaceKind | "ground", { grip: number; drag: number }> = {
  ground: { grip: 1.2, drag: 0 },
  mud: { grip: 0.8, drag: 1.4 },
  sand: { grip: 1, drag: 1.7 },
  ice: { grip: 0.3, drag: 0 },
  water: { grip: 0.85, drag: 3.6 },
  boost: { grip: 1.2, drag: 0 },
};

/** Collision points relative to the body's centre: x to the front, y up. */
const HEAD = { x: -0.05, y: 0.92 };
const SHOULDER = { x: -0.4, y: 0.68 };
const SKID_PLATE = { x: 0.05, y: -0.2 };

const UPSIDE_DOWN_SECONDS = 0.38;
/** Riders who roll back beyond this point have fallen. */
const COURSE_START = -5;

const { gravity, drag, maxSpeed, maxAngularSpeed, inertia, pivot } = HILL_PHYSICS;
const { wheelRadius, halfBase, rest, travel, spring, damping } = HILL_PHYSICS;

/** Intermediate results shared by the functions below. */
const step = {
  ax: 0,
  ay: 0,
  torque: 0,
  /** Impact speed of a wheel that touched down in this step. */
  impact: 0,
  frontImpact: 0,
  isDriving: false,
  isOnPad: false,
  /** The earliest crash in this step. */
  crash: null as CrashReason | null,
  fraction: 0,
};
/** Pose before the step. */
const poseBefore = { x: 0, y: 0, angle: 0 };
/**
 * Filled by each `terrainAt` call that receives it, so its values hold only until the next lookup.
 */
const ground = { height: 0, slope: 0 };

/** Advances the bike by `dt` seconds. Returns the same object for every crash. */
export function stepBike(bike: HillBike, course: HillCourse, dt: number): CrashEvent | null {
  // Crashed and finished bikes stay frozen, so a crash is reported just once.
  if (bike.crash || bike.finishedAt !== null) return null;
  const { controls } = bike;
  const [rear, front] = bike.wheels;
  const { x, inversion } = bike;
  poseBefore.x = x;
  poseBefore.y = bike.y;
  poseBefore.angle = bike.angle;
  const wasFrontDown = front.contact;
  const wasDown = rear.contact || wasFrontDown;
  const speed = Math.sqrt(bike.vx * bike.vx + bike.vy * bike.vy);
  step.ax = -0.035 * bike.vx - drag * bike.vx * speed;
  step.ay = -gravity - drag * bike.vy * speed;
  step.torque = step.impact = step.frontImpact = 0;
  step.isDriving = step.isOnPad = false;
  step.crash = null;

  // Follows the controls gradually, by 2.5% of the difference per step at 480 steps per second.
  // The cap at 1 prevents overshooting in long steps. `pitchInAir` reads the controls directly
  // instead.
  bike.lean += (controls.lean - bike.lean) * Math.min(1, 12 * dt);
  rollWheel(bike, rear, -1, course, dt);
  rollWheel(bike, front, 1, course, dt);
  const isDown = rear.contact || front.contact;
  if (step.isOnPad) bike.boost = Math.max(bike.boost, 1);
  if (isDown) pitchOnGround(bike, speed, dt);
  else pitchInAir(bike, course, speed, dt);
  // Speed is updated before position, so the move already uses the new speed. This order keeps
  // stiff springs steadier than the reverse.
  bike.vx = clamp(bike.vx + step.ax * dt, -8, maxSpeed);
  bike.vy = clamp(bike.vy + step.ay * dt, -40, 30);
  bike.x += bike.vx * dt;
  bike.y += bike.vy * dt;
  bike.angle = wrapAngle(bike.angle + bike.omega * dt);
  bike.wheelspin = Math.max(0, bike.wheelspin - dt);

  // Must run before `scoreLanding`, so that a bike touching down without boost has lost its combo
  // by the time the landing is rated.
  spendBoost(bike, isDown, wasDown, dt);
  trackWheelie(bike, course, wasFrontDown, step.frontImpact, dt);
  if (!isDown) trackFlight(bike, wasDown, dt);
  else if (!scoreLanding(bike, course, step.impact)) crashAt("impact", 0);

  hitHead(bike, course, HEAD);
  hitHead(bike, course, SHOULDER);
  const isScraping = scrapePlate(bike, course, dt);
  const isPressed = isScraping || rear.compression > 0 || front.compression > 0;
  // Compression is measured even for wheels without contact, so a bike lying on its wheels' side
  // of a slope or on its frame still counts as pressed. Time upside down drains twice as fast as
  // it builds up: 0.2 s are gone after 0.1 s.
  if (Math.cos(bike.angle) < 0 && isPressed) bike.inversion += dt;
  else bike.inversion = Math.max(0, bike.inversion - 2 * dt);
  if (bike.inversion > UPSIDE_DOWN_SECONDS) {
    crashAt("inverted", (UPSIDE_DOWN_SECONDS - inversion) / dt);
  }
  if (bike.y < floorAt(course, bike.x)) crashAt("fall", 1);
  // The fraction is the part of the step's path before the limit. Moving from -4.99 to -5.01 gives
  // 0.5.
  if (bike.x < COURSE_START) crashAt("fall", (COURSE_START - x) / (bike.x - x));
  if (bike.x > course.end) crashAt("fall", (course.end - x) / (bike.x - x));
  if (!step.crash) return null;

  bike.crash = crash.reason = step.crash;
  crash.fraction = step.fraction;
  bike.charge = bike.boost = bike.wheelie = bike.wheelieTime = 0;
  bike.combo = 1;
  return crash;
}

const crash: CrashEvent = { reason: "fall", fraction: 0 };

/** Keeps the earliest crash of the step. */
function crashAt(reason: CrashReason, fraction: number): void {
  const at = clamp(fraction, 0, 1);
  // On a tie the crash reported first stays, so the order of the checks in `stepBike` matters.
  if (step.crash && step.fraction <= at) return;
  step.crash = reason;
  step.fraction = at;
}

function rollWheel(
  bike: HillBike,
  wheel: BikeWheel,
  side: -1 | 1,
  course: HillCourse,
  dt: number,
): void {
  const { controls } = bike;
  const isRear = side === -1;
  const c = Math.cos(bike.angle);
  const s = Math.sin(bike.angle);
  const mountX = side * halfBase * c + MOUNT_DROP * s;
  const mountY = side * halfBase * s - MOUNT_DROP * c;
  const x = bike.x + mountX + rest * s;
  const y = bike.y + mountY - rest * c;
  const hasGround = terrainAt(course, x, ground) !== null;
  const slope = hasGround ? ground.slope : 0;
  const d = 1 / Math.sqrt(1 + slope * slope);
  const normalX = -slope * d;
  // On a slope the centre of a resting wheel lies more than one radius above the ground, measured
  // vertically. With a slope of 0.75, `d` is 0.8 and the distance 1.25 radii. Multiplying by `d`
  // below turns the vertical overlap into one at right angles to the ground.
  const surfaceY = ground.height + wheelRadius / d;
  const penetration = hasGround ? (surfaceY - y) * d : -1;
  const normalSpeed =
    (bike.vx - bike.omega * mountY) * normalX + (bike.vy + bike.omega * mountX) * d;
  const wasDown = wheel.contact;
  // Wheels have no contact while the bike lies on its back.
  wheel.contact = penetration > 0 && c > -0.15;
  wheel.velocity = normalSpeed;
  wheel.compression = clamp(penetration, 0, travel);
  wheel.x = x;
  wheel.y = wheel.contact ? surfaceY : y;
  wheel.slip = false;
  const along = (bike.vx + bike.vy * slope) * d;

  if (wheel.contact) {
    const surface = surfaceAt(course, x) ?? "ground";
    const { grip, drag: surfaceDrag } = SURFACE_GRIP[surface];
    if (surface === "boost") step.isOnPad = true;
    // The lower bound of 0 lets the ground push the bike but not hold it down when the damping
    // exceeds the spring.
    const press = clamp(spring * wheel.compression - damping * normalSpeed, 0, 95);
    const drive = isRear ? driveOf(bike, along) : 0;
    if (drive > 0) step.isDriving = true;
    const brake = controls.brake ? -clamp(8 * along, -10, 10) * (isRear ? 0.8 : 1.2) : 0;
    // Gives the rear tyre some grip even when it is barely loaded. The rear wheel is rolled first,
    // so the front contact read here is still that of the previous step.
    const least = isRear && bike.wheels[1].contact ? 0.55 * gravity * grip : 0;
    const limit = Math.max(press * grip, least);
    wheel.slip =
      Math.abs(drive + brake) > limit + 0.05 || (isRear && controls.throttle && bike.wheelspin > 0);
    // Only drive and brake are limited by grip. Rolling resistance and surface drag come on top
    // and fade out near standstill, so they do not push a resting bike: in mud at a speed of 0.5
    // the drag is 1, not 1.4.
    const force =
      clamp(drive + brake, -limit, limit) -
      clamp(0.35 * along, -0.9, 0.9) -
      Math.sign(along) * Math.min(2 * Math.abs(along), surfaceDrag);
    step.ax += normalX * press + d * force;
    step.ay += d * press - normalX * force;
    step.torque +=
      (side * halfBase * c + pivot * s - wheelRadius * normalX) * d * press +
      HILL_PHYSICS.drivePitch * Math.max(0, Math.min(drive, limit)) +
      HILL_PHYSICS.brakePitch * Math.min(0, brake);
    if (!wasDown) {
      step.impact = Math.max(step.impact, -normalSpeed);
      if (!isRear) step.frontImpact = -normalSpeed;
    }
    if (penetration > travel + 0.035) {
      // Springs alone no longer help at this depth, so the bike is moved out directly, by at most
      // 0.06 per wheel and step. The speed correction takes away 28% of the inward speed, for
      // example 2.8 of 10.
      const out = Math.min(penetration - travel, 0.06);
      bike.x += normalX * out;
      bike.y += d * out;
      if (normalSpeed < 0) {
        bike.vx -= 0.28 * normalSpeed * normalX;
        bike.vy -= 0.28 * normalSpeed * d;
        bike.omega *= 0.96;
      }
    }
  }
  const spinning = isRear && wheel.slip && controls.throttle ? 9 : 0;
  const rolling = (wheel.contact ? along : bike.vx) + spinning;
  wheel.spin = wrapAngle(wheel.spin + (rolling * dt) / wheelRadius);
}

/** Full force up to a certain speed, then decreasing to 0 at top speed. */
function driveOf({ controls, wheelspin, boost }: HillBike, along: number): number {
  if (!controls.throttle || controls.brake || wheelspin > 0) return 0;
  const { boostDrive, boostTop, boostPull, drive, topSpeed, fullPull } = HILL_PHYSICS;
  // Above top speed the result is 0 and not negative, so the engine does not brake a bike whose
  // boost has just run out.
  return boost > 0
    ? boostDrive * clamp((boostTop - along) / (boostTop - boostPull), 0, 1)
    : drive * clamp((topSpeed - along) / (topSpeed - fullPull), 0, 1);
}

function pitchOnGround(bike: HillBike, speed: number, dt: number): void {
  const { leanBack, leanForward, groundDamping } = HILL_PHYSICS;
  // Leaning has 30% of its effect at standstill, 55% at a speed of 2 and all of it from 5.6.
  const reach = clamp(0.3 + speed / 8, 0.3, 1);
  const torque =
    step.torque +
    bike.lean * (bike.lean > 0 ? leanBack : leanForward) * reach -
    groundDamping * bike.omega;
  bike.omega = clamp(bike.omega + (torque / inertia) * dt, -maxAngularSpeed, maxAngularSpeed);
}

/** Rotates while the player leans. Otherwise aligns the bike with the ground ahead. */
function pitchInAir(bike: HillBike, course: HillCourse, speed: number, dt: number): void {
  const { airSpin, spinUp, spinStop, trim, trimMax } = HILL_PHYSICS;
  const { lean } = bike.controls;
  let target = lean * airSpin;
  if (lean === 0) {
    const flight = speed > 2 ? Math.atan2(bike.vy, bike.vx) : bike.angle;
    // Looks at the ground a quarter of a second ahead, 3 m at a speed of 12. Over a gap the bike
    // follows its flight direction instead, or keeps its angle when too slow for a clear
    // direction.
    const coming = terrainAt(course, bike.x + 0.25 * bike.vx, ground);
    const aim = coming ? Math.atan(coming.slope) : flight;
    target = clamp(trim * wrapAngle(aim - bike.angle), -trimMax, trimMax);
  }
  bike.omega += (target - bike.omega) * (1 - Math.exp(-dt / (lean === 0 ? spinStop : spinUp)));
}

function spendBoost(bike: HillBike, isDown: boolean, wasDown: boolean, dt: number): void {
  if (bike.boost > 0) {
    // Driving needs a rear wheel on the ground, so boost is not used up in flight.
    if (step.isDriving) bike.boost = Math.max(0, bike.boost - dt);
    if (bike.boost === 0 && isDown) bike.combo = 1;
  } else if (isDown && !wasDown) {
    bike.combo = 1;
  }
}

/** Height of a point of the bike above the ground; null over a gap. */
function clearance(
  course: HillCourse,
  { x, y }: typeof HEAD,
  bike: typeof poseBefore,
): number | null {
  const c = Math.cos(bike.angle);
  const s = Math.sin(bike.angle);
  const below = terrainAt(course, bike.x + x * c - y * s, ground);
  return below && bike.y + x * s + y * c - below.height;
}

function hitHead(bike: HillBike, course: HillCourse, point: typeof HEAD): void {
  const now = clearance(course, point, bike);
  if (now === null || now >= 0.05) return;
  // Without ground below the old pose, 100 stands for a great height and puts the crash near the
  // end of the step. Otherwise a drop from 0.09 to 0.03 crosses the limit of 0.05 after two thirds
  // of it.
  const before = clearance(course, point, poseBefore) ?? 100;
  crashAt("head", before > 0.05 ? (before - 0.05) / (before - now) : 0);
}

/** The skid plate under the frame lets the bike slide over edges that the wheels have passed. */
function scrapePlate(bike: HillBike, course: HillCourse, dt: number): boolean {
  const above = clearance(course, SKID_PLATE, bike);
  if (above === null || above >= 0.09) return false;
  const c = Math.cos(bike.angle);
  const s = Math.sin(bike.angle);
  const x = SKID_PLATE.x * c - SKID_PLATE.y * s;
  const y = SKID_PLATE.x * s + SKID_PLATE.y * c;
  // Still the slope below the skid plate, from the `clearance` call above. Another terrain lookup
  // in between would replace it.
  const { slope } = ground;
  const into =
    -(bike.vy + bike.omega * x - (bike.vx - bike.omega * y) * slope) / Math.sqrt(1 + slope * slope);
  if (into > HILL_PHYSICS.impact) crashAt("impact", 0);
  // Lifts the frame out over several steps if necessary, as one large correction would make the
  // bike jump. The slowdown in the next statement takes about 95% of the speed per second of
  // scraping.
  bike.y += Math.min(0.035, 0.09 - above);
  bike.vx *= Math.exp(-3 * dt);
  bike.vy = Math.max(0, bike.vy);
  return true;
}
