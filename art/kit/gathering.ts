/** Friends around a table, with their arms and the board. */
import { MIN_REACH, reachingArm, reachOf, restingArm } from "./arms";
import { glow } from "./light";
import { LAMP, type ToneName } from "./palette";
import { type Person, person } from "./people";
import { behindTable, onTable, table, tea } from "./scenery";
import { clip, group, type Point, place, type Svg } from "./svg";

export interface Friend extends Person {
  /** Position of the head's centre. `scale` is larger for friends who sit nearer. */
  readonly at: readonly [x: number, y: number, scale: number];
  /**
   * Holds a piece at this point with the hand nearer to the others. By default both hands rest on
   * the table.
   */
  readonly plays?: Point;
  /** Uses the other hand instead. */
  readonly outer?: boolean;
}

export interface Gathering {
  readonly width: number;
  readonly height: number;
  /** The y of the table's far edge. */
  readonly top: number;
  readonly wood?: ToneName;
  /** The x between the friends, under the lamp. */
  readonly middle: number;
  /** From back to front. */
  readonly friends: readonly Friend[];
  readonly board: Svg;
  /** The board hides the hands that play on it. */
  readonly upright?: boolean;
  readonly glasses: readonly (readonly [x: number, y: number, scale: number])[];
}

/** A table across the bottom of a picture, with the friends behind it and everything on it. */
export function gathering(scene: Gathering): Svg {
  const { width, height, top, middle, friends, board, glasses } = scene;
  const hands = friends.map((friend) => playingArm(friend, scene));
  return group(
    {},
    table(width, height, top, scene.wood),
    // The lamp only lights the table. On the sleeves, it would give them another colour than the
    // shirts.
    clip(
      onTable(width, height, top),
      glow(middle, top + (height - top) * 0.35, (height - top) * 0.82, LAMP, 0.42),
    ),
    ...friends.map((friend) => seated(friend, scene) + restingArms(friend, scene)),
    ...glasses.map((at) => tea(...at)),
    ...(scene.upright ? [...hands, board] : [board, ...hands]),
  );
}

/** A friend behind the table, covering the arms of those further back. */
const seated = ({ at: [x, y, scale], ...friend }: Friend, { width, height, top }: Gathering): Svg =>
  clip(behindTable(width, height, top), place(x, y, { scale }, person(friend)));

/** The y of the table's rounded edge at this x. */
const edgeAt = (x: number, { width, height, top }: Gathering): number =>
  top + 0.195 * (height - top) * (Math.abs(x - width / 2) / (width / 2)) ** 3.2;

/** The side on which the others sit: 1 for right, -1 for left. */
const inward = ({ at: [x] }: Friend, { middle }: Gathering) => (x < middle ? 1 : -1);

const pieceOf = ({ at: [x, y, scale], plays }: Friend): Point | undefined =>
  plays && [(plays[0] - x) / scale, (plays[1] - y) / scale];

/** The arm nearer to the others, unless the piece is too close for it. */
function playingSide(friend: Friend, scene: Gathering): 1 | -1 | undefined {
  const piece = pieceOf(friend);
  if (!piece) return undefined;
  const near = inward(friend, scene);
  if (friend.outer) return -near as 1 | -1;
  const onTable = piece[1] > 130;
  return onTable && reachOf(near, piece) < MIN_REACH ? (-near as 1 | -1) : near;
}

const elbowAt = (friend: Friend, side: number, scene: Gathering): Point => {
  const [x, y, scale] = friend.at;
  // Closer to the body on the side of the others, because touching sleeves look like one arm in two
  // colours.
  const across = side * (side === inward(friend, scene) ? 69 : 82);
  return [across, (edgeAt(x + across * scale, scene) - y) / scale + 10];
};

function restingArms(friend: Friend, scene: Gathering): Svg {
  const [x, y, scale] = friend.at;
  const sides = [-1, 1].filter((side) => side !== playingSide(friend, scene));
  const middle = elbowAt(friend, 0, scene)[1];
  return place(
    x,
    y,
    { scale },
    ...sides.map((side) => {
      const elbow = elbowAt(friend, side, scene);
      return restingArm(friend, elbow, [side * 22, Math.max(elbow[1], middle) + 17]);
    }),
  );
}

function playingArm(friend: Friend, scene: Gathering): Svg {
  const [x, y, scale] = friend.at;
  const side = playingSide(friend, scene);
  return side ? place(x, y, { scale }, reachingArm(friend, side, pieceOf(friend)!)) : "";
}
