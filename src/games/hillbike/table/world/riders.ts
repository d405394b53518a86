import type { Engine } from "@/runtime/engine/engine";
import { HILL_PHYSICS, type HillBike, isBoosting } from "../../bike";
import { type HillCourse, terrainAt } from "../../course";
import { courseById } from "../../courses";
import { ghostPose } from "../../ghost";
import type { HillState } from "../../state";
import { type Marks, putLine } from "./lines";
import { color, RIDER_COLORS } from "./palette";
import { BODY, EXHAUST, HUB, onBike, type Place, RIDER, riderPose, SADDLE, STRUTS } from "./rig";
import type { BikeTrack } from "./tracks";
import { clamp, toX, toY, VIEW_WIDTH, type View } from "./view";

/* The three bikes, and the faint line of the player's best ride. */

/** What is drawn below and above the bikes. */
export interface RiderMarks {
  under: Marks;
  over: Marks;
}

type Picture = Engine.GameObjects.Image;

interface Rig {
  body: Picture;
  rider: Picture;
  wheels: [Picture, Picture];
}

const FILL_TINT = 1;
const RESPAWN_SECONDS = 0.7;
/** Beyond the edge by more than this, a rival is an arrow. */
const OUT_OF_SIGHT = 60;
const [ink, ivory, brass, action] = [
  color("frameShadow"),
  color("tileIvory"),
  color("brass"),
  color("action"),
];

export interface Riders {
  paint(
    state: HillState,
    tracks: readonly BikeTrack[],
    view: View,
    ahead: number,
    marks: RiderMarks,
  ): void;
}

export function createRiders(scene: Engine.Scene): Riders {
  // Whoever is drawn last stands in front.
  const rigs = [7, 5, 5].map((depth, index) => createRig(scene, index, depth));
  const ghost = createGhost(scene);
  return {
    paint(state, tracks, view, ahead, marks) {
      const course = courseById(state.courseId);
      paintGhost(ghost, state, view, marks.under);
      const isRace = state.activity === "race";
      state.bikes.forEach((bike, index) => {
        const rig = rigs[index]!;
        const x = toX(view, bike.x);
        const isShown =
          index === 0 || (isRace && x > -OUT_OF_SIGHT && x < VIEW_WIDTH + OUT_OF_SIGHT);
        for (const picture of picturesOf(rig)) picture.visible = isShown;
        if (isShown) {
          if (index === 0) dress(rig, state.appearance);
          paintBike(rig, bike, index, tracks[index]!, course, view, ahead, marks);
        } else if (isRace) {
          const y = clamp(toY(view, bike.y), view.top, view.bottom);
          const isBehind = x < 0;
          const turn = isBehind ? Math.PI : 0;
          const edge = isBehind ? 14 : VIEW_WIDTH - 14;
          marks.over.put("arrow", edge, y, 10, 16, RIDER_COLORS[index], 0.95, turn);
        }
      });
    },
  };
}

const picturesOf = ({ body, rider, wheels }: Rig) => [body, rider, ...wheels];

function createRig(scene: Engine.Scene, index: number, depth: number): Rig {
  const wheel = () => scene.add.image(0, 0, "hill-wheel").setDepth(depth);
  return {
    wheels: [wheel(), wheel()],
    body: scene.add.image(0, 0, `hill-chassis-${index}`).setDepth(depth),
    rider: scene.add
      .image(0, 0, `hill-rider-${index}`)
      .setOrigin(RIDER.hipX, RIDER.hipY)
      .setDepth(depth + 1),
  };
}

function dress({ body, rider }: Rig, look: number): void {
  const key = `hill-chassis-${look}`;
  if (body.texture.key === key) return;
  body.setTexture(key);
  rider.setTexture(`hill-rider-${look}`);
}

function paintBike(
  { body, rider, wheels }: Rig,
  bike: HillBike,
  index: number,
  track: BikeTrack,
  course: HillCourse,
  view: View,
  ahead: number,
  { under, over }: RiderMarks,
): void {
  const { zoom } = view;
  const isFalling = bike.crash !== null;
  const runs = isFalling || bike.finishedAt !== null ? 0 : ahead;
  const [shiftX, shiftY] = [bike.vx * runs, bike.vy * runs];
  let place: Place = {
    x: bike.x + shiftX,
    y: bike.y + shiftY,
    angle: bike.angle + bike.omega * runs,
  };
  let pose = riderPose(bike, place);
  let alpha = 1;
  const tumbles = isFalling && track.tumbles && !view.still;
  if (tumbles) {
    const share = clamp(1 - bike.respawn, 0, 1);
    const fallen = tumble(bike, track, course, place, pose, share);
    place = fallen.place;
    pose = fallen.pose;
    alpha = share < 0.75 ? 1 : 1 - 2.4 * (share - 0.75);
  } else if (isFalling) alpha = 0.42;
  const since = view.clock - track.respawnedAt;
  const isBack = since >= 0 && since < RESPAWN_SECONDS;
  if (isBack) alpha *= 0.35 + 0.65 * Math.min(1, since / 0.45);

  const [x, y] = [toX(view, place.x), toY(view, place.y)];
  const ground = terrainAt(course, place.x, sample);
  if (ground) {
    const height = Math.max(0, place.y - ground.height - 0.7);
    const shade = Math.max(0.06, 0.22 - 0.025 * height);
    const width = Math.max(16, 48 - 3 * height);
    under.put("disc", x, toY(view, ground.height) + 2, width, 5, ink, shade);
  }
  const radius = HILL_PHYSICS.wheelRadius * zoom;
  const blur = view.still || isFalling ? 0 : clamp((Math.abs(bike.vx) - 7) / 10, 0, 1);
  wheels.forEach((picture, at) => {
    const wheel = bike.wheels[at]!;
    const hub = tumbles
      ? onBike(place, at === 0 ? -HUB.x : HUB.x, HUB.y)
      : { x: wheel.x + shiftX, y: wheel.y + shiftY };
    const [wheelX, wheelY] = [toX(view, hub.x), toY(view, hub.y)];
    const strut = STRUTS[at]!;
    const mount = onBike(place, strut.x, strut.y);
    const [mountX, mountY] = [toX(view, mount.x), toY(view, mount.y)];
    putLine(under, mountX, mountY, wheelX, wheelY, Math.max(3, 0.13 * zoom), ink, alpha);
    putLine(under, mountX, mountY, wheelX, wheelY, Math.max(1.5, 0.06 * zoom), brass, alpha);
    const turn = wheel.spin + (bike.vx / HILL_PHYSICS.wheelRadius) * runs;
    show(picture, wheelX, wheelY, 2 * radius, 2 * radius, turn, alpha);
    if (blur === 0) return;
    over.put("disc", wheelX, wheelY, 1.56 * radius, 1.56 * radius, ink, 0.22 * blur);
    over.put("ring", wheelX, wheelY, radius, radius, ivory, 0.28 * blur);
  });
  show(body, x, y, BODY.width * zoom, BODY.height * zoom, -place.angle, alpha);
  const [hipX, hipY] = [toX(view, pose.x), toY(view, pose.y)];
  show(rider, hipX, hipY, RIDER.width * zoom, RIDER.height * zoom, pose.angle, alpha);

  if (isBoosting(bike) && !isFalling) putFlame(under, view, place, index);
  if (isBack) putReturn(over, view, x, y, since / RESPAWN_SECONDS);
  const markerX = x + [0, -8, 8][index]!;
  const markerY = clamp(y - 2.1 * zoom, view.top, view.bottom);
  if (index === 0) over.put("ring", markerX, markerY, 13, 13, ivory, 0.9);
  over.put("disc", markerX, markerY, 8, 8, RIDER_COLORS[index], 0.9);
}

const sample = { height: 0, slope: 0 };

function show(
  picture: Picture,
  x: number,
  y: number,
  width: number,
  height: number,
  rotation: number,
  alpha: number,
): void {
  picture.x = x;
  picture.y = y;
  picture.rotation = rotation;
  picture.alpha = alpha;
  picture.scaleX = width / picture.frame.realWidth;
  picture.scaleY = height / picture.frame.realHeight;
}

/** Bike and rider part: he is thrown farther, and turns faster. */
function tumble(
  bike: HillBike,
  { crashVx, spin }: BikeTrack,
  course: HillCourse,
  place: Place,
  pose: Place,
  share: number,
): { place: Place; pose: Place } {
  const floorAt = (x: number, otherwise: number) =>
    terrainAt(course, x, sample)?.height ?? otherwise;
  const x = place.x + 0.35 * crashVx * (1 - Math.exp(-3 * share));
  const thrownX = pose.x + 0.55 * crashVx * (1 - Math.exp(-2.4 * share));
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
  const flicker = 0.5 + 0.18 * Math.sin(41 * clock + 2 * index) + 0.1 * Math.sin(67 * clock);
  const length = (still ? 0.55 : flicker) * zoom;
  const { x, y } = onBike(place, EXHAUST.x, EXHAUST.y);
  const [px, py] = [toX(view, x), toY(view, y)];
  marks.put("flame", px, py, length, 0.22 * zoom, action, 0.85, -place.angle);
  marks.put("flame", px, py, 0.55 * length, 0.11 * zoom, ivory, 0.9, -place.angle);
}

/** A ring opens around whoever rides on after a fall. */
function putReturn(marks: Marks, view: View, x: number, y: number, share: number): void {
  const { zoom, still } = view;
  const size = 2 * zoom * (still ? 1.2 : 0.6 + 1.6 * share);
  marks.put("ring", x, y - 0.3 * zoom, size, size, action, 0.7 * (1 - share));
  if (still) return;
  for (let star = 0; star < 4; star++) {
    const starX = x + (star - 1.5) * 0.45 * zoom;
    const starY = y - (0.3 + 1.6 * share + 0.2 * star) * zoom;
    marks.put("disc", starX, starY, 5, 5, ivory, 0.8 * (1 - share));
  }
}

interface Ghost {
  body: Picture;
  rider: Picture;
}

function createGhost(scene: Engine.Scene): Ghost {
  const faint = (key: string) =>
    scene.add.image(0, 0, key).setDepth(4.5).setTint(ivory).setTintMode(FILL_TINT);
  return {
    body: faint("hill-chassis-0"),
    rider: faint("hill-rider-0").setOrigin(RIDER.hipX, RIDER.hipY),
  };
}

function paintGhost({ body, rider }: Ghost, state: HillState, view: View, marks: Marks): void {
  const isRace = state.phase === "lights" || state.phase === "racing";
  const record = isRace ? state.records[state.courseId - 1] : undefined;
  const place =
    record?.ghost && record.bestTime !== null
      ? ghostPose(record.ghost, record.bestTime, state.elapsed)
      : null;
  const x = place ? toX(view, place.x) : Number.NaN;
  const isShown = x > -OUT_OF_SIGHT && x < VIEW_WIDTH + OUT_OF_SIGHT;
  body.visible = isShown;
  rider.visible = isShown;
  if (!place || !isShown) return;
  const { zoom } = view;
  const hip = onBike(place, SADDLE.x, SADDLE.y);
  const [hipX, hipY] = [toX(view, hip.x), toY(view, hip.y)];
  show(body, x, toY(view, place.y), BODY.width * zoom, BODY.height * zoom, -place.angle, 0.32);
  show(rider, hipX, hipY, RIDER.width * zoom, RIDER.height * zoom, -place.angle, 0.32);
  const size = 2 * HILL_PHYSICS.wheelRadius * zoom;
  for (const side of [-HUB.x, HUB.x]) {
    const hub = onBike(place, side, HUB.y);
    marks.put("ring", toX(view, hub.x), toY(view, hub.y), size, size, ivory, 0.45);
  }
}
