/** Arms of people at a table, drawn over the table's edge. Uses the units of `person`. */
import { ground, mould } from "./light";
import { blob, line, oval } from "./outline";
import { fill, linear, radial, stroke } from "./paint";
import { type Tone, toneOf } from "./palette";
import { type Person, skins } from "./people";
import { define, group, type Point, place, type Svg } from "./svg";

type Wearer = Pick<Person, "skin" | "clothes">;

/** A forearm on the table, from elbow to wrist, with its hand. */
export function restingArm(wearer: Wearer, elbow: Point, wrist: Point): Svg {
  const turn = (Math.atan2(wrist[1] - elbow[1], wrist[0] - elbow[0]) * 180) / Math.PI;
  const flip = wrist[0] < elbow[0];
  return group(
    {},
    ground((elbow[0] + wrist[0]) / 2, (elbow[1] + wrist[1]) / 2 + 15, 62, 13, 0.5),
    place(...wrist, { turn: flip ? turn - 180 : turn, flip }, restingHand(fleshOf(wearer))),
    sleeve(wearer, elbow, wrist),
  );
}

/** A whole arm that holds a piece. `side`: 1 for the right shoulder, -1 for the left. */
export function reachingArm(wearer: Wearer, side: 1 | -1, piece: Point): Svg {
  const { shoulder, wrist, flip } = joints(side, piece);
  const sleeve = longSleeve(wearer, shoulder, elbowBetween(shoulder, wrist, side), wrist);
  const isRaised = wrist[1] < shoulder[1];
  return group(
    {},
    place(...wrist, { flip }, pinchingHand(fleshOf(wearer))),
    isRaised ? sleeve : fromShoulder(shoulder, sleeve),
  );
}

/** Where a lowered arm is visible: inside the shirt near the shoulder, further out below. */
const BELOW_SHOULDERS =
  "M-25 68C-52 74-78 80-89 108C-100 136-132 162-200 184V900H200V184C132 162 100 136 89 108C78 80 52 74 25 68z";

/** Fades the sleeve in at the shoulder, so that there is no visible seam with the shirt. */
const fromShoulder = ([x, y]: Point, sleeve: Svg): Svg => {
  const room = { x: -500, y: -500, width: 1000, height: 1400 };
  const shown =
    fill(BELOW_SHOULDERS, "#fff") +
    fill(oval(x * 0.94, y - 26, 52), radial(["#000", [0.42, "#000"], [1, "#000", 0]]));
  const mask = define("mask", { maskUnits: "userSpaceOnUse", ...room }, shown);
  return group({ mask: `url(#${mask})` }, sleeve);
};

function joints(side: 1 | -1, piece: Point) {
  // For a lifted piece, the elbow rests on the table.
  const shoulder: Point = [side * (piece[1] < 114 ? 66 : 57), piece[1] < 114 ? 118 : 98];
  const flip = piece[0] < shoulder[0];
  const wrist: Point = [piece[0] + (flip ? PINCH[0] : -PINCH[0]), piece[1] - PINCH[1]];
  return { shoulder, wrist, flip };
}

/** An arm with a shorter reach looks like a stump. */
export const MIN_REACH = 108;

/** The distance from the shoulder to the wrist when the hand holds the piece. */
export function reachOf(side: 1 | -1, piece: Point): number {
  const { shoulder, wrist } = joints(side, piece);
  return Math.hypot(wrist[0] - shoulder[0], wrist[1] - shoulder[1]);
}

const ARM_LENGTH = 162;
/** Limits the bend, because an arm that points towards the viewer should look shorter instead. */
const MAX_BEND = 27;

/** Bends the arm outward and down by as much as it is longer than the distance. */
function elbowBetween(shoulder: Point, wrist: Point, side: 1 | -1): Point {
  const [dx, dy] = [wrist[0] - shoulder[0], wrist[1] - shoulder[1]];
  const reach = Math.hypot(dx, dy);
  const spare = Math.sqrt(Math.max(0, ARM_LENGTH ** 2 - reach ** 2)) / 2;
  const bend = Math.min(MAX_BEND, Math.max(12, spare));
  const [outX, outY] = [dy / reach, -dx / reach];
  const turn = Math.sign(outX * side + outY * 1.4) || 1;
  return [shoulder[0] + dx / 2 + outX * bend * turn, shoulder[1] + dy / 2 + outY * bend * turn];
}

/** A sleeve that gets narrower from the shoulder to the cuff. */
function longSleeve({ clothes = "jade" }: Wearer, from: Point, elbow: Point, to: Point): Svg {
  const { light, base, deep } = toneOf(clothes);
  const steps = [0, 0.14, 0.28, 0.42, 0.56, 0.7, 0.84, 1];
  const axis = (t: number, i: 0 | 1) => {
    // A control point that makes the curve pass through the elbow.
    const control = 2 * elbow[i] - (from[i] + to[i]) / 2;
    return (1 - t) ** 2 * from[i] + 2 * t * (1 - t) * control + t ** 2 * to[i];
  };
  const across = (t: number, half: number): Point => {
    const dx = axis(t + 0.01, 0) - axis(t - 0.01, 0);
    const dy = axis(t + 0.01, 1) - axis(t - 0.01, 1);
    const length = Math.hypot(dx, dy);
    return [axis(t, 0) - (dy / length) * half, axis(t, 1) + (dx / length) * half];
  };
  const half = (t: number) => 28 - 14 * t ** 0.8;
  const outline = blob(
    [
      across(-0.1, 12),
      ...steps.map((t) => across(t, half(t))),
      ...[...steps].reverse().map((t) => across(t, -half(t))),
      across(-0.1, -12),
    ],
    0.9,
  );
  const cuff = line([across(0.97, -13), across(1.01, 0), across(0.97, 13)], 0.9);
  return group(
    {},
    mould(8, fill(outline, linear([light, [0.4, base], deep], 80))),
    mould(2, stroke(cuff, light, 8)),
  );
}

/** Where thumb and finger of a pinching hand meet, relative to its wrist. */
const PINCH: Point = [28, 34];

const fleshOf = ({ skin = "olive" }: Wearer): Tone => skins[skin];

function sleeve({ clothes = "jade" }: Wearer, elbow: Point, wrist: Point): Svg {
  const { light, base, deep } = toneOf(clothes);
  const [dx, dy] = [wrist[0] - elbow[0], wrist[1] - elbow[1]];
  const length = Math.hypot(dx, dy);
  const [ux, uy] = [dx / length, dy / length];
  const at = (along: number, across: number): Point => [
    elbow[0] + ux * along - uy * across,
    elbow[1] + uy * along + ux * across,
  ];
  const outline = blob(
    [
      at(-20, 0),
      at(-8, -21),
      at(length * 0.5, -19),
      at(length - 2, -14),
      at(length + 2, 0),
      at(length - 2, 14),
      at(length * 0.5, 19),
      at(-8, 21),
    ],
    0.9,
  );
  const cuff = line([at(length - 4, -13), at(length - 1, 0), at(length - 4, 13)], 0.9);
  return group(
    {},
    mould(7, fill(outline, linear([light, base, deep], 80))),
    mould(2, stroke(cuff, light, 8)),
  );
}

/** Points to the right, about 44 long, with its wrist at 0,0. */
function restingHand({ light, base, deep }: Tone): Svg {
  const paint = linear([light, base], 80);
  const fingers: readonly [y: number, length: number][] = [
    [-10, 38],
    [-2.5, 42],
    [5, 40],
    [12, 34],
  ];
  return group(
    {},
    mould(2.6, stroke("M4-9Q14-20 26-17", paint, 9)),
    mould(
      3.2,
      fill(
        blob(
          [
            [-8, -11],
            [14, -15],
            [30, -10],
            [33, 4],
            [26, 16],
            [-8, 12],
          ],
          0.9,
        ),
        paint,
      ),
      ...fingers.map(([y, end]) =>
        stroke(`M22 ${y * 0.9}Q${end - 6} ${y - 2} ${end} ${y + 3}`, paint, 9),
      ),
    ),
    stroke("M29-6L38-5M30 1.5L40 3M29 9L37 10.5", deep, 1.5, { opacity: 0.4 }),
  );
}

/** The same, with thumb and finger closed at `PINCH`. */
function pinchingHand({ light, base, deep }: Tone): Svg {
  const paint = linear([light, base], 80);
  return group(
    {},
    mould(3, stroke("M30-4Q44 8 34 30", paint, 10), stroke("M24 0Q36 12 30 32", paint, 10)),
    mould(
      3.4,
      fill(
        blob(
          [
            [-8, -12],
            [14, -16],
            [32, -10],
            [36, 4],
            [22, 14],
            [-8, 12],
          ],
          0.9,
        ),
        paint,
      ),
    ),
    stroke("M34 2Q40 10 36 20", deep, 1.5, { opacity: 0.35 }),
    mould(2.8, stroke("M8 6Q12 22 22 32", paint, 10)),
  );
}
