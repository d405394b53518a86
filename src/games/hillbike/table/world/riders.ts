/*
 * Turns bikes in course coordinates into stamps on the screen. For each rider, `putRider` chooses
 * between the full bike and an arrow at the edge. `paintBike` extrapolates the position, lets
 * `tumble` replace it during a fall, and then puts shadow, springs, wheels, flame, body and rider
 * in that order, because later stamps cover earlier ones. Course angles are negated for the
 * screen, where y points down. The pose of the rider already has a screen angle.
 */
import { clamp } from "@/core/numbers";
import { HILL_PHYSICS, type HillBike, isBoosting } from "../../bike";
import { type HillCourse, terrainAt } from "../../course";
import { ghostPose } from "../../ghost";
import type { HillState } from "../../state";
import type { BikeLastFrame } from "./lastFrame";
import { type Marks, putLine } from "./lines";
import { color, RIDER_COLORS } from "./palette";
import { BODY, EXHAUST, HUB, onBike, type Place, RIDER, riderPose, SADDLE, STRUTS } from "./rig";
import { toX, toY, VIEW_WIDTH, type View } from "./view";

/* Draws the three bikes and the ghost of the player's best ride. */

const RESPAWN_SECONDS = 0.7;
/** In units. Rivals further outside the view are shown as arrows. */
const OUT_OF_SIGHT = 60;
const [ink, ivory, brass, action] = [
  color("frameShadow"),
  color("tileIvory"),
  color("brass"),
  color("action"),
];

/** `ahead` is the time since the last simulation step, in seconds. */
export function putRider(
  marks: Marks,
  view: View,
  course: HillCourse,
  state: HillState,
  index: number,
  last: BikeLastFrame,
  ahead: number,
): void {
  const bike = state.bikes[index]!;
  const x = toX(view, bike.x);
  // Rivals exist on the screen only in a race; in other activities just the player is drawn.
  if (index > 0 && state.activity !== "race") return;
  if (index === 0 || (x > -OUT_OF_SIGHT && x < VIEW_WIDTH + OUT_OF_SIGHT)) {
    // The player's look can be chosen, while a rival's look follows from its index. Arrows and
    // markers use the index, so they keep their colour whatever the look.
    const look = index === 0 ? state.appearance : index;
    paintBike(marks, bike, index, look, last, course, view, ahead);
    return;
  }
  const y = clamp(toY(view, bike.y), view.top, view.bottom);
  const isBehind = x < 0;
  const edge = isBehind ? 14 : VIEW_WIDTH - 14;
  marks.put("arrow", edge, y, 10, 16, RIDER_COLORS[index], 0.95, isBehind ? Math.PI : 0);
}

const BODIES = ["body0", "body1", "body2"] as const;
const PEOPLE = ["rider0", "rider1", "rider2"] as const;

function paintBike(
  marks: Marks,
  bike: HillBike,
  index: number,
  look: number,
  last: BikeLastFrame,
  course: HillCourse,
  view: View,
  ahead: number,
): void {
  const { zoom } = view;
  const isFalling = bike.crash !== null;
  // A crashed or finished bike is drawn exactly where the simulation left it. Extrapolating it
  // would make it tremble around that point.
  const runs = isFalling || bike.finishedAt !== null ? 0 : ahead;
  const [shiftX, shiftY] = [bike.vx * runs, bike.vy * runs];
  let place: Place = {
    x: bike.x + shiftX,
    y: bike.y + shiftY,
    angle: bike.angle + bike.omega * runs,
  };
  let pose = riderPose(bike, place);
  let alpha = 1;
  // With reduced motion, or if this fall doesn't tumble, the bike stays in place and is only
  // faded.
  const tumbles = isFalling && last.tumbles && !view.still;
  if (tumbles) {
    // `respawn` counts down, so the fall plays in its last second: 1 gives 0, 0.25 gives 0.75 and
    // 0 gives 1. A larger value holds the first pose.
    const share = clamp(1 - bike.respawn, 0, 1);
    const fallen = tumble(bike, last, course, place, pose, share);
    place = fallen.place;
    pose = fallen.pose;
    // Fades over the last quarter only, from 1 down to 1 - 2.4 × 0.25 = 0.4.
    alpha = share < 0.75 ? 1 : 1 - 2.4 * (share - 0.75);
  } else if (isFalling) alpha = 0.42;
  const since = view.clock - last.respawnedAt;
  const isBack = since >= 0 && since < RESPAWN_SECONDS;
  // Fades in from 0.35 to full within 0.45 seconds, before the ring of `putReturn` has ended.
  if (isBack) alpha *= 0.35 + 0.65 * Math.min(1, since / 0.45);

  const [x, y] = [toX(view, place.x), toY(view, place.y)];
  const ground = terrainAt(course, place.x, sample);
  // There is no shadow over a gap, where there is no ground to take it.
  if (ground) {
    // Height above the normal ride height. The shadow gets smaller and paler with it: at 4 it is
    // 36 wide with an opacity of 0.12. The lower limits keep it visible in high jumps.
    const height = Math.max(0, place.y - ground.height - 0.7);
    const shade = Math.max(0.06, 0.22 - 0.025 * height);
    const width = Math.max(16, 48 - 3 * height);
    marks.put("disc", x, toY(view, ground.height) + 2, width, 5, ink, shade);
  }
  const radius = HILL_PHYSICS.wheelRadius * zoom;
  // Starts above a speed of 7 and is complete at 17, so 12 gives 0.5.
  const blur = view.still || isFalling ? 0 : clamp((Math.abs(bike.vx) - 7) / 10, 0, 1);
  bike.wheels.forEach((wheel, at) => {
    // In a tumble the wheels are fixed to the displaced body, because their simulated positions
    // remain at the place of the crash. Otherwise they use their own positions, which shows the
    // springs working.
    const hub = tumbles
      ? onBike(place, at === 0 ? -HUB.x : HUB.x, HUB.y)
      : { x: wheel.x + shiftX, y: wheel.y + shiftY };
    const [wheelX, wheelY] = [toX(view, hub.x), toY(view, hub.y)];
    const strut = STRUTS[at]!;
    const mount = onBike(place, strut.x, strut.y);
    const [mountX, mountY] = [toX(view, mount.x), toY(view, mount.y)];
    // The wider dark line below the brass one forms its outline.
    putLine(marks, mountX, mountY, wheelX, wheelY, Math.max(3, 0.13 * zoom), ink, alpha);
    putLine(marks, mountX, mountY, wheelX, wheelY, Math.max(1.5, 0.06 * zoom), brass, alpha);
    // A rolling wheel turns by distance divided by radius. Without this the spin would lag behind
    // the extrapolated position.
    const turn = wheel.spin + (bike.vx / HILL_PHYSICS.wheelRadius) * runs;
    marks.put("wheel", wheelX, wheelY, 2 * radius, 2 * radius, WHITE, alpha, turn);
    // Ends only the callback for this wheel.
    if (blur === 0) return;
    marks.put("disc", wheelX, wheelY, 1.56 * radius, 1.56 * radius, ink, 0.22 * blur);
    marks.put("ring", wheelX, wheelY, radius, radius, ivory, 0.28 * blur);
  });
  if (isBoosting(bike) && !isFalling) putFlame(marks, view, place, index);
  const [width, height] = [BODY.width * zoom, BODY.height * zoom];
  marks.put(BODIES[look]!, x, y, width, height, WHITE, alpha, -place.angle);
  const [hipX, hipY] = [toX(view, pose.x), toY(view, pose.y)];
  const [riderWidth, riderHeight] = [RIDER.width * zoom, RIDER.height * zoom];
  marks.put(PEOPLE[look]!, hipX, hipY, riderWidth, riderHeight, WHITE, alpha, pose.angle);

  if (isBack) putReturn(marks, view, x, y, since / RESPAWN_SECONDS);
  // The offsets keep the markers apart when bikes ride side by side.
  const markerX = x + [0, -8, 8][index]!;
  const markerY = clamp(y - 2.1 * zoom, view.top, view.bottom);
  if (index === 0) marks.put("disc", markerX, markerY, 14, 14, ivory, 0.9);
  marks.put("disc", markerX, markerY, 8, 8, RIDER_COLORS[index], 0.9);
}

const WHITE = 0xffffff;
/**
 * Reused for each terrain query here to avoid a new object every time. Read a height before the
 * next query instead of keeping the result.
 */
const sample = { height: 0, slope: 0 };

/** Separates bike and rider: the rider flies further and rotates faster. */
function tumble(
  bike: HillBike,
  { crashVx, spin }: BikeLastFrame,
  course: HillCourse,
  place: Place,
  pose: Place,
  share: number,
): { place: Place; pose: Place } {
  // Over a gap the floor is put 30 below. The fall is at most 2.5 for the bike and 4 for the
  // rider, so `Math.max` then lets them drop freely.
  const floorAt = (x: number, otherwise: number) =>
    terrainAt(course, x, sample)?.height ?? otherwise;
  // The exponential slows the slide down. With `crashVx` 10 the bike ends about 3.3 further on,
  // and the rider about 5.
  const x = place.x + 0.35 * crashVx * (1 - Math.exp(-3 * share));
  const thrownX = pose.x + 0.55 * crashVx * (1 - Math.exp(-2.4 * share));
  // The angles change with opposite signs but turn the same way on the screen, since only the
  // angle of the bike is negated later.
  return {
    place: {
      x,
      y: Math.max(floorAt(x, bike.y - 30) + 0.45, place.y - 2.5 * share * share),
      angle: place.angle - 4.2 * spin * (1 - Math.exp(-2.6 * share)),
    },
    pose: {
      x: thrownX,
      y: Math.max(floorAt(thrownX, pose.y - 30) + 0.35, pose.y + 1.5 * share - 5.5 * share * share),
      angle: pose.angle + 5.5 * spin * (1 - Math.exp(-2.2 * share)),
    },
  };
}

function putFlame(marks: Marks, view: View, place: Place, index: number): void {
  const { clock, zoom, still } = view;
  // Varies between 0.22 and 0.78. The index shifts one of the waves, so that flames of different
  // bikes don't flicker in step.
  const flicker = 0.5 + 0.18 * Math.sin(41 * clock + 2 * index) + 0.1 * Math.sin(67 * clock);
  const length = (still ? 0.55 : flicker) * zoom;
  const { x, y } = onBike(place, EXHAUST.x, EXHAUST.y);
  const [px, py] = [toX(view, x), toY(view, y)];
  marks.put("flame", px, py, length, 0.22 * zoom, action, 0.85, -place.angle);
  marks.put("flame", px, py, 0.55 * length, 0.11 * zoom, ivory, 0.9, -place.angle);
}

/** A growing ring around a rider who continues after a fall. */
function putReturn(marks: Marks, view: View, x: number, y: number, share: number): void {
  const { zoom, still } = view;
  // Grows from 1.2 to 4.4 metres across. With reduced motion the size is fixed and the ring only
  // fades.
  const size = 2 * zoom * (still ? 1.2 : 0.6 + 1.6 * share);
  marks.put("ring", x, y - 0.3 * zoom, size, size, action, 0.7 * (1 - share));
  if (still) return;
  for (let star = 0; star < 4; star++) {
    const starX = x + (star - 1.5) * 0.45 * zoom;
    const starY = y - (0.3 + 1.6 * share + 0.2 * star) * zoom;
    marks.put("disc", starX, starY, 5, 5, ivory, 0.8 * (1 - share));
  }
}

/** Draws the player's best ride at the current race time. */
export function putGhost(marks: Marks, view: View, state: HillState, ahead: number): void {
  const isRace = state.phase === "lights" || state.phase === "racing";
  // Course ids count from 1, the records from 0.
  const record = isRace ? state.records[state.courseId - 1] : undefined;
  if (!record?.ghost || record.bestTime === null) return;
  const place = ghostPose(record.ghost, record.bestTime, state.elapsed + ahead);
  // `NaN` fails both comparisons below, so a missing pose can't count as visible.
  const x = place ? toX(view, place.x) : Number.NaN;
  if (!place || !(x > -OUT_OF_SIGHT && x < VIEW_WIDTH + OUT_OF_SIGHT)) return;
  const { zoom } = view;
  const size = 2 * HILL_PHYSICS.wheelRadius * zoom;
  for (const side of [-HUB.x, HUB.x]) {
    const hub = onBike(place, side, HUB.y);
    marks.put("ring", toX(view, hub.x), toY(view, hub.y), size, size, ivory, 0.45);
  }
  const [width, height] = [BODY.width * zoom, BODY.height * zoom];
  marks.put("ghostBody", x, toY(view, place.y), width, height, ivory, 0.32, -place.angle);
  const hip = onBike(place, SADDLE.x, SADDLE.y);
  const [hipX, hipY] = [toX(view, hip.x), toY(view, hip.y)];
  const [riderWidth, riderHeight] = [RIDER.width * zoom, RIDER.height * zoom];
  marks.put("ghostRider", hipX, hipY, riderWidth, riderHeight, ivory, 0.32, -place.angle);
}
