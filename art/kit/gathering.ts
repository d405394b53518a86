/** Friends around a table: who sits where, whose hand is on the board. */
import { reachingArm, reachOf, restingArm, STUMP } from "./arms";
import { glow } from "./light";
import { LAMP, type ToneName } from "./palette";
import { type Person, person } from "./people";
import { behindTable, onTable, table, tea } from "./scenery";
import { clip, group, type Point, place, type Svg } from "./svg";

export interface Friend extends Person {
  /** Where the head's middle stands, and how near the friend sits. */
  readonly at: readonly [x: number, y: number, scale: number];
  /** The hand nearer to the others holds a piece there; else both hands rest on the table. */
  readonly plays?: Point;
  /** Plays with the hand farther from the others. */
  readonly outer?: boolean;
}

export interface Gathering {
  readonly width: number;
  readonly height: number;
  /** How far down the table begins. */
  readonly top: number;
  readonly wood?: ToneName;
  /** Between the friends, where the lamp shines. */
  readonly middle: number;
  /** Those who sit farther away come first. */
  readonly friends: readonly Friend[];
  readonly board: Svg;
  /** The board stands in front of the hands that play on it. */
  readonly upright?: boolean;
  readonly glasses: readonly (readonly [x: number, y: number, scale: number])[];
}

/** The table across the foot of a picture with everyone behind it and everything on it. */
export function gathering(scene: Gathering): Svg {
  const { width, height, top, middle, friends, board, glasses } = scene;
  const hands = friends.map((friend) => playingArm(friend, scene));
  return group(
    {},
    table(width, height, top, scene.wood),
    // The lamp's pool lies on the table alone: sleeves have the same light as the shirts they belong to.
    clip(
      onTable(width, height, top),
      glow(middle, top + (height - top) * 0.35, (height - top) * 0.82, LAMP, 0.42),
    ),
    ...friends.map((friend) => seated(friend, scene) + restingArms(friend, scene)),
    ...glasses.map((at) => tea(...at)),
    ...(scene.upright ? [...hands, board] : [board, ...hands]),
  );
}

/** A friend behind the table, and in front of the arms of those who sit farther away. */
const seated = ({ at: [x, y, scale], ...friend }: Friend, { width, height, top }: Gathering): Svg =>
  clip(behindTable(width, height, top), place(x, y, { scale }, person(friend)));

/** How far down the round edge of the table is there. */
const edgeAt = (x: number, { width, height, top }: Gathering): number =>
  top + 0.195 * (height - top) * (Math.abs(x - width / 2) / (width / 2)) ** 3.2;

/** The side on which the others sit: 1 right, -1 left. */
const inward = ({ at: [x] }: Friend, { middle }: Gathering) => (x < middle ? 1 : -1);

const pieceOf = ({ at: [x, y, scale], plays }: Friend): Point | undefined =>
  plays && [(plays[0] - x) / scale, (plays[1] - y) / scale];

/** Plays with the arm nearer to the others, or with the other one when the piece stands too close to it. */
function playingSide(friend: Friend, scene: Gathering): 1 | -1 | undefined {
  const piece = pieceOf(friend);
  if (!piece) return undefined;
  const near = inward(friend, scene);
  if (friend.outer) return -near as 1 | -1;
  const onTable = piece[1] > 130;
  return onTable && reachOf(near, piece) < STUMP ? (-near as 1 | -1) : near;
}

const elbowAt = (friend: Friend, side: number, scene: Gathering): Point => {
  const [x, y, scale] = friend.at;
  // Nearer on the side of the others: sleeves that meet look like one arm in two colours.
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
