/*
 * Places the course's objects as marks, anew for each call, from positions in metres that the view
 * converts to screen coordinates. `putFurniture` draws what stands on or above the track, and
 * `putForeground` adds silhouettes that scroll at their own pace. Heights come from `groundAt`,
 * whose null over a gap makes the callers leave the object out. Animations depend only on the
 * view's clock, so no state is kept here, and the times in `poppedAt` must be on that same clock.
 */
import { clamp } from "@/core/numbers";
import type { HillCourse } from "../../course";
import { START_X, terrainAt } from "../../course";
import type { HillState } from "../../state";
import { type Marks, putLine } from "./lines";
import { balloonColor, color, hashNoise, PALETTES } from "./palette";
import { leftEdge, RIDER_X, rightEdge, toX, toY, VIEW_WIDTH, type View } from "./view";

/* Objects on the course: signs, flags, gate and balloons, and plants in the foreground. */

const [ink, ivory, brass, action, grey] = [
  color("frameShadow"),
  color("tileIvory"),
  color("brass"),
  color("action"),
  color("textMid"),
];

/** Distance between a sign and its feature. */
const SIGN_METRES = 28;
const POP_SECONDS = 0.4;

export function putFurniture(
  marks: Marks,
  view: View,
  course: HillCourse,
  state: HillState,
  poppedAt: readonly number[],
): void {
  // Three metres of margin, so that wide objects don't vanish while part of them is still on the
  // screen.
  const [left, right] = [leftEdge(view) - 3, rightEdge(view) + 3];
  const isNear = (x: number) => x > left && x < right;
  putPlants(marks, view, course, left, right);
  if (state.phase === "lights" && isNear(START_X)) putTower(marks, view, course);
  for (const { x0, x1, kind } of course.surfaces) {
    // Tests for overlap instead of using `isNear`, because long water can fill the view while both
    // of its ends are outside.
    if (kind === "water" && x1 > left && x0 < right) putRipples(marks, view, course, x0, x1);
  }
  for (const { kind, x0 } of course.features) {
    // A feature that starts at 100 m has its sign at 72 m. If that spot is over a gap, there is no
    // sign.
    const x = x0 - SIGN_METRES;
    const ground = isNear(x) ? groundAt(view, course, x) : null;
    if (ground === null) continue;
    // Half the sign's side, which follows the zoom only within limits to stay readable: a zoom of
    // 26.2 gives 11, while 20 would give 8.4 and is raised to 9.
    const half = clamp(0.42 * view.zoom, 9, 13);
    const middle = ground - Math.max(30, 1.5 * view.zoom) - half;
    putLine(marks, toX(view, x), ground, toX(view, x), middle, 3, ink, 0.9);
    marks.put(kind, toX(view, x), middle, 2 * half, 2 * half);
  }
  course.checkpoints.forEach((x, index) => {
    if (isNear(x)) putFlag(marks, view, course, x, index, state.bikes[0].checkpoint > index);
  });
  if (isNear(course.finish)) putGate(marks, view, course);
  course.balloons.forEach(({ x, y }, index) => {
    if (!isNear(x)) return;
    // One bit per balloon: the balloon with index 3 has popped if `popped` contains 8.
    const isPopped = (state.popped & (1 << index)) !== 0;
    if (isPopped) putPop(marks, view, x, y, index, view.clock - poppedAt[index]!);
    else putBalloon(marks, view, x, y, index);
  });
}

const PLANT_METRES = 12;
const PACE_ZOOM = 26.2;

function putPlants(marks: Marks, view: View, course: HillCourse, left: number, right: number) {
  const name = course.environment === "desert" ? "cactusPlant" : "tree";
  const scale = view.zoom / PACE_ZOOM;
  // Plants stand at fixed multiples of 12 m plus 1.7 m, so they keep their places while the view
  // moves. The offset is smaller than the margin of 3 m, so a plant skipped at the left end is
  // already out of view.
  for (let at = Math.ceil(left / PLANT_METRES); at * PLANT_METRES < right; at++) {
    const x = at * PLANT_METRES + 1.7;
    const ground = groundAt(view, course, x);
    if (ground === null) continue;
    marks.put(name, toX(view, x), ground + 1, 30 * scale, 38 * scale, undefined, 0.5);
  }
}

/**
 * Returns the screen position of the ground, or null at a gap. Compare the result with null,
 * because 0 is a valid position.
 */
function groundAt(view: View, course: HillCourse, x: number): number | null {
  const ground = terrainAt(course, x, sample);
  return ground && toY(view, ground.height);
}

/**
 * Passed to each `terrainAt` call to avoid a new object every time. `groundAt` reduces the result
 * to a number at once, so callers never hold on to it.
 */
const sample = { height: 0, slope: 0 };

function putTower(marks: Marks, view: View, course: HillCourse): void {
  const ground = groundAt(view, course, START_X);
  // The mark is one square wide and six high, so this ratio keeps its squares square.
  const side = Math.max(3, 0.18 * view.zoom);
  if (ground !== null) marks.put("tower", toX(view, START_X), ground, side, 6 * side);
}

function putRipples(marks: Marks, view: View, course: HillCourse, x0: number, x1: number): void {
  for (let ripple = 0; ripple < 3; ripple++) {
    // Three ripples, a third of the water apart, cross it in about 2.9 s whatever its length. At
    // clock 1 their phases are 0.35, 0.68 and 0.02, as the last one has started again.
    const phase = (ripple / 3 + (view.still ? 0 : 0.35 * view.clock)) % 1;
    const x = x0 + phase * (x1 - x0);
    const ground = groundAt(view, course, x);
    if (ground === null) continue;
    const [from, y] = [toX(view, x - 0.25), ground - 0.2 * view.zoom];
    putLine(marks, from, y, from + 0.5 * view.zoom, y, 2, ivory, 0.55);
  }
}

function putFlag(
  marks: Marks,
  view: View,
  course: HillCourse,
  x: number,
  index: number,
  isPassed: boolean,
): void {
  const ground = groundAt(view, course, x);
  if (ground === null) return;
  const { zoom, clock, still } = view;
  const [px, top] = [toX(view, x), ground - 2.2 * zoom];
  putLine(marks, px, ground, px, top, 2, ivory, 0.9);
  const wave = still ? 0 : 0.08 * Math.sin(6 * clock + index);
  const tint = isPassed ? action : brass;
  marks.put("flag", px, top + 0.12 * zoom, 0.9 * zoom, 0.6 * zoom, tint, 0.95, wave);
}

function putGate(marks: Marks, view: View, course: HillCourse): void {
  const ground = groundAt(view, course, course.finish);
  if (ground === null) return;
  const { zoom } = view;
  const [x, top, half] = [toX(view, course.finish), ground - 3.6 * zoom, 1.2 * zoom];
  for (const side of [-half, half]) {
    putLine(marks, x + side, ground, x + side, top, Math.max(3, 0.14 * zoom), ink);
  }
  // Four times as wide as high, like the 8 by 2 squares of the mark.
  marks.put("gate", x, top + half / 4, 2 * half, half / 2);
}

function putBalloon(marks: Marks, view: View, x: number, y: number, index: number): void {
  const { zoom, clock, still } = view;
  // The index shifts the phase, so that neighbouring balloons don't move in step. This is only
  // visual: the balloon's position in the course doesn't change.
  const bob = still ? 0 : 0.12 * Math.sin(2.1 * clock + index);
  const sway = still ? 0 : 0.05 * zoom * Math.sin(clock + index);
  const [px, py] = [toX(view, x), toY(view, y + bob)];
  putLine(marks, px, py + 0.5 * zoom, px + sway, py + 1.4 * zoom, 1.5, grey, 0.8);
  marks.put("balloon", px, py, 0.84 * zoom, 1.04 * zoom, balloonColor(index));
  marks.put("disc", px - 0.14 * zoom, py - 0.2 * zoom, 0.18 * zoom, 0.26 * zoom, ivory, 0.55);
}

function putPop(
  marks: Marks,
  view: View,
  x: number,
  y: number,
  index: number,
  seconds: number,
): void {
  // Balloons without a recorded pop have the time −Infinity, so `seconds` is Infinity and no ring
  // appears.
  if (!(seconds >= 0 && seconds <= POP_SECONDS)) return;
  const share = seconds / POP_SECONDS;
  // The ring grows from 0.9 m to 2.7 m across while it fades. In a still view it keeps 1.2 m and
  // only fades.
  const size = 2 * (view.still ? 0.6 : 0.45 + 0.9 * share) * view.zoom;
  marks.put("ring", toX(view, x), toY(view, y), size, size, balloonColor(index), 1 - share);
}

const FRONT_PACE = 46;
const FRONT_WIDTH = 150;

/** Dark silhouettes in front of the course, near the lower edge of the screen. */
export function putForeground(marks: Marks, view: View, course: HillCourse): void {
  if (view.still) return;
  const scroll = view.x * FRONT_PACE;
  // Six slots, the first starting 80 to 230 units left of the screen. At 10 m, `scroll` is 460 and
  // `first` is 2, so the slots start between −160 and 590.
  const first = Math.floor((scroll - 80) / FRONT_WIDTH);
  const { silhouette } = PALETTES[course.environment];
  for (let slot = first; slot < first + 6; slot++) {
    // All variation derives from the slot number, so a plant keeps its shape and place in the row
    // while it scrolls.
    if (hashNoise(9.7 * slot) < 0.5) continue;
    const x = FRONT_WIDTH * slot - scroll + 60 * hashNoise(3.1 * slot);
    const width = 40 + 30 * hashNoise(1.7 * slot);
    // Screen coordinates grow downwards, so the maximum is the lowest ground under the plant's two
    // ends and centre.
    const ground = Math.max(
      ...[-0.5, 0, 0.5].map((side) => roadAt(view, course, x + side * width)),
    );
    // Leaves 46 units free below the road. Over a gap, `ground` is at least the view's height, so
    // the result is negative and the plant is skipped below.
    const height = Math.min(34 + 40 * hashNoise(5.3 * slot), view.height - ground - 46);
    if (height < 16 || x < -width || x > VIEW_WIDTH + width) continue;
    const isCactus = course.environment === "desert" && hashNoise(2.3 * slot) < 0.5;
    const name = isCactus ? "cactus" : "bush";
    marks.put(name, x, view.height + 2, isCactus ? 0.75 * height : width, height, silhouette, 0.45);
  }
}

function roadAt(view: View, course: HillCourse, px: number): number {
  return groundAt(view, course, view.x + (px - RIDER_X) / view.zoom) ?? view.height;
}
