/*
 * Keeps fixed pools of particles, ground rings and wind lines, and advances and draws them by the
 * elapsed seconds. The throwing and emitting functions only write start values into a pool slot.
 * putSparks and putStreaks later move the active entries and pass their shapes to the marks, so an
 * effect becomes visible at the next such call. Emission timers run on `view.clock`, while ages
 * and movement use `seconds`.
 */
import { type HillBike, isBoosting } from "../../bike";
import { type HillCourse, surfaceAt } from "../../course";
import { type Marks, putLine } from "./lines";
import { balloonColor, color, dustOf, PALETTES } from "./palette";
import { EXHAUST, onBike } from "./rig";
import { anchorOf, toX, toY, VIEW_WIDTH, type View } from "./view";

/*
 * Particles: dust, smoke, confetti and wind. All objects are created once and reused; when none is
 * free, an active one is replaced.
 */

interface Spark {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** In seconds. The particle disappears when `age` reaches `life`. */
  age: number;
  life: number;
  size: number;
  grow: number;
  alpha: number;
  /** Positive values pull down. */
  gravity: number;
  tint: number;
}

/**
 * Free once `age` reaches RING_SECONDS. `radius` is the size in metres that the ring grows to.
 */
interface DustRing {
  x: number;
  y: number;
  age: number;
  radius: number;
  tint: number;
}

/**
 * Measured in screen units rather than metres, so zoom and camera don't affect it. A negative
 * length marks a free entry.
 */
interface Streak {
  x: number;
  y: number;
  length: number;
  speed: number;
}

export interface Sparks {
  /** The first `flying` elements are active. */
  sparks: Spark[];
  flying: number;
  rings: DustRing[];
  streaks: Streak[];
  nextSpark: number;
  nextRing: number;
  nextStreakAt: number;
}

const MAX_SPARKS = 200;
const RING_SECONDS = 0.45;
const PACE_ZOOM = 26.2;
const NO_SPARK: Spark = {
  x: 0,
  y: 0,
  vx: 0,
  vy: 0,
  age: 1,
  life: 0,
  size: 1,
  grow: 0,
  alpha: 1,
  gravity: 0,
  tint: 0,
};

const list = <Item>(length: number, make: () => Item) => Array.from({ length }, make);

/**
 * Each slot gets its own copy of NO_SPARK, because slots are changed in place. Rings start at full
 * age and streaks with a negative length, so nothing is drawn at first.
 */
export function createSparks(): Sparks {
  return {
    sparks: list(MAX_SPARKS, () => ({ ...NO_SPARK })),
    flying: 0,
    rings: list(8, () => ({ x: 0, y: 0, age: RING_SECONDS, radius: 0, tint: 0 })),
    streaks: list(10, () => ({ x: 0, y: 0, length: -1, speed: 0 })),
    nextSpark: 0,
    nextRing: 0,
    nextStreakAt: 0,
  };
}

/**
 * Only marks entries as inactive. The two slot cursors can keep their values, since any slot is a
 * valid place to continue.
 */
export function clearSparks(sparks: Sparks): void {
  sparks.flying = 0;
  for (const ring of sparks.rings) ring.age = RING_SECONDS;
  for (const streak of sparks.streaks) streak.length = -1;
  sparks.nextStreakAt = 0;
}

function spawn(
  all: Sparks,
  x: number,
  y: number,
  vx: number,
  vy: number,
  life: number,
  size: number,
  grow: number,
  alpha: number,
  gravity: number,
  tint: number,
): void {
  // When full, the cursor takes the slots in turn. The replaced particle isn't necessarily the
  // oldest, because putSparks reorders the list.
  const isFull = all.flying === MAX_SPARKS;
  const spark = all.sparks[isFull ? all.nextSpark : all.flying]!;
  if (isFull) all.nextSpark = (all.nextSpark + 1) % MAX_SPARKS;
  else all.flying += 1;
  spark.x = x;
  spark.y = y;
  spark.vx = vx;
  spark.vy = vy;
  spark.age = 0;
  spark.life = life;
  spark.size = size;
  spark.grow = grow;
  spark.alpha = alpha;
  spark.gravity = gravity;
  spark.tint = tint;
}

const chance = Math.random;

/** Dust to both sides, where something hits the ground. */
export function throwDust(
  all: Sparks,
  view: View,
  x: number,
  y: number,
  vx: number,
  count: number,
  isHeavy: boolean,
  tint: number,
): void {
  // The ring is set before the check for reduced motion, so an impact still shows when particles
  // are left out.
  const ring = all.rings[all.nextRing]!;
  all.nextRing = (all.nextRing + 1) % all.rings.length;
  Object.assign(ring, { x, y, age: 0, radius: isHeavy ? 2.6 : 1.5, tint });
  if (view.still) return;
  for (let at = 0; at < count; at++) {
    const side = at % 2 === 0 ? -1 : 1;
    const size = isHeavy ? 4 + 3 * chance() : 3 + 2 * chance();
    // A share of the bike's speed shifts both sides forward: at `vx` 10, one side gets 2.5 to 5.5
    // m/s and the other −2.5 to 0.5.
    const [sideways, up] = [0.15 * vx + side * (1 + 3 * chance()), 0.6 + 1.6 * chance()];
    spawn(all, x, y, sideways, up, 0.5 + 0.3 * chance(), size, 1.2, 0.5, 3, tint);
  }
}

export function throwConfetti(all: Sparks, view: View, x: number, y: number): void {
  if (view.still) return;
  for (let at = 0; at < 8; at++) {
    const angle = (at / 8) * 2 * Math.PI;
    // Eight directions, 45° apart, with some extra lift. The top piece starts at 4 m/s and loses 7
    // × 0.55 = 3.85 during its life, so it fades before it falls.
    const [vx, vy] = [3 * Math.cos(angle), 3 * Math.sin(angle) + 1];
    spawn(all, x, y, vx, vy, 0.55, 3, 0, 0.9, 7, balloonColor(at));
  }
}

/** Earliest times of the next dirt and smoke, on the scene's clock. */
export interface Emission {
  sprayAt: number;
  smokeAt: number;
}

/** Dirt from the rear wheel and smoke from the exhaust. */
export function emit(
  all: Sparks,
  view: View,
  course: HillCourse,
  bike: HillBike,
  next: Emission,
): void {
  const { throttle } = bike.controls;
  const [rear] = bike.wheels;
  if (throttle && rear.contact && Math.abs(bike.vx) > 0.5 && view.clock >= next.sprayAt) {
    // Counted from now, so a long frame causes one burst instead of several to catch up.
    next.sprayAt = view.clock + 0.05;
    const isSlipping = rear.slip || bike.wheelspin > 0;
    const tint = dustOf(PALETTES[course.environment], surfaceAt(course, rear.x));
    const count = (isSlipping ? 3 : 1) + (Math.abs(bike.vx) > 10 ? 1 : 0);
    for (let at = 0; at < count; at++) {
      const back = (2 + 3.5 * chance()) * (isSlipping ? 1.4 : 1);
      const [vx, vy] = [0.25 * bike.vx - back, 1.2 + 2.6 * chance()];
      const size = 2.2 + 1.8 * chance();
      spawn(all, rear.x - 0.15, rear.y - 0.2, vx, vy, 0.45, size, 0, 0.85, 9, tint);
    }
  }
  // Smoke has its own timer and must stay after the dirt, because this return ends the function.
  if (view.clock < next.smokeAt) return;
  next.smokeAt = view.clock + (throttle ? 0.1 : 0.32);
  const { x, y } = onBike(bike, EXHAUST.x, EXHAUST.y);
  const [vx, vy] = [0.6 * bike.vx - 0.8, 0.5 + 0.4 * chance()];
  spawn(all, x, y, vx, vy, 0.7, 3 + 2 * chance(), 1.5, 0.35, -0.6, color("textMid"));
}

export function putSparks(all: Sparks, marks: Marks, view: View, seconds: number): void {
  const scale = view.zoom / PACE_ZOOM;
  const { sparks } = all;
  // Runs backwards because a removed particle swaps places with the last active one, which has
  // then already been updated. Swapping, rather than overwriting, keeps every object in the pool
  // exactly once.
  for (let at = all.flying - 1; at >= 0; at--) {
    const spark = sparks[at]!;
    spark.age += seconds;
    if (spark.age >= spark.life) {
      all.flying -= 1;
      sparks[at] = sparks[all.flying]!;
      sparks[all.flying] = spark;
      continue;
    }
    spark.x += spark.vx * seconds;
    spark.y += spark.vy * seconds;
    spark.vy -= spark.gravity * seconds;
    const share = spark.age / spark.life;
    // For example, size 5 with `grow` 1.2 at half its life and scale 1 gives 2.4 × 5 × 1.6 = 19.2
    // units.
    const size = 2.4 * spark.size * scale * (1 + spark.grow * share);
    const alpha = spark.alpha * (1 - share);
    marks.put("puff", toX(view, spark.x), toY(view, spark.y), size, size, spark.tint, alpha);
  }
  for (const ring of all.rings) {
    if (ring.age >= RING_SECONDS) continue;
    ring.age += seconds;
    // Capped because the last step can pass the end, which would make the alpha negative.
    const share = Math.min(1, ring.age / RING_SECONDS);
    // The square root makes the ring spread fast at first: a heavy one reaches 1.45 of its 2.6
    // metres after a quarter of the time. With reduced motion it only fades.
    const radius = view.still ? 0.8 : 0.3 + (ring.radius - 0.3) * Math.sqrt(share);
    const [x, y] = [toX(view, ring.x), toY(view, ring.y)];
    const width = 2 * radius * view.zoom;
    marks.put("ring", x, y, width, width / 4, ring.tint, 0.6 * (1 - share));
  }
}

/** Lines of wind during a boost. */
export function putStreaks(
  all: Sparks,
  marks: Marks,
  view: View,
  bike: HillBike,
  seconds: number,
): void {
  if (view.still) return;
  const isDue = seconds > 0 && isBoosting(bike) && view.clock >= all.nextStreakAt;
  const free = isDue ? all.streaks.find(({ length }) => length < 0) : undefined;
  // Moves on even if no streak was free. A crossing can take (500 + 100) / 900 = 0.67 seconds, so
  // all ten can be in use during a long boost.
  if (isDue) all.nextStreakAt = view.clock + 0.05;
  if (free) {
    free.x = VIEW_WIDTH + 20;
    free.y = view.top + chance() * (anchorOf(view) - view.top);
    free.length = 40 + 60 * chance();
    free.speed = 900 + 500 * chance();
  }
  // Runs after the boost too, so that lines already on their way leave the screen.
  for (const streak of all.streaks) {
    if (streak.length < 0) continue;
    streak.x -= streak.speed * seconds;
    const { x, y, length } = streak;
    if (x + length < 0) streak.length = -1;
    else putLine(marks, x, y, x + length, y, 2, color("tileIvory"), 0.3);
  }
}
