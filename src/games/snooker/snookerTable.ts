import { cueTable } from "../cue/cueTable";
import { type BallPosition, placementLegal } from "../cue/tablePhysics";
import { aimVector } from "../rolling/aim";
import { isqrt } from "../rolling/bodies";

/** Balls 1 to 6 are the reds, 7 to 12 the colours from yellow to black. */
export const snookerTable = cueTable({
  radius: 530,
  pocketRadius: 990,
  maxId: 12,
  corner: { from: 1510, to: 880, back: 450 },
  middle: { from: 1360, to: 880, back: 450 },
});

const DIAMETER = 2 * snookerTable.radius;
const MIDDLE = snookerTable.width / 2;

/** The opening shot is played from the D, the half circle below this line. */
export const baulkLineY = 57100;
export const dRadius = 5900;

export const YELLOW = 7;
export const BLACK = 12;
export const isRed = (id: number) => id > 0 && id < YELLOW;
export const isColour = (id: number) => id >= YELLOW;

/** By ball id, from yellow to black. */
export const colourSpots: Readonly<Record<number, readonly [x: number, y: number]>> = {
  7: [23900, baulkLineY],
  8: [12100, baulkLineY],
  9: [MIDDLE, baulkLineY],
  10: [MIDDLE, 36000],
  11: [MIDDLE, 18000],
  12: [MIDDLE, 6500],
};
const COLOURS = [7, 8, 9, 10, 11, 12];

export const ballValue = (id: number) => (id === 0 ? 0 : isRed(id) ? 1 : id - 5);

/** Where the cue ball may be placed: in the D, or anywhere. */
export type Hand = "d" | "any";

export function snookerPlacementLegal(
  balls: readonly BallPosition[],
  hand: Hand | null,
  x: number,
  y: number,
): boolean {
  if (hand === null || !placementLegal(snookerTable, balls, x, y)) return false;
  return hand === "any" || isInD(x, y);
}

const isInD = (x: number, y: number) =>
  y >= baulkLineY && (x - MIDDLE) ** 2 + (y - baulkLineY) ** 2 <= dRadius ** 2;

/** The layout at the start of a frame, sorted by id. */
export function snookerOpening(): BallPosition[] {
  const reds = [0, 1, 2].flatMap((row) =>
    Array.from({ length: row + 1 }, (_, place): [x: number, y: number] => [
      MIDDLE + (2 * place - row) * snookerTable.radius,
      16939 - row * 919,
    ]),
  );
  return [
    [0, 15900, 59400],
    ...reds.map(([x, y], index): BallPosition => [index + 1, x, y]),
    ...COLOURS.map((id): BallPosition => [id, ...colourSpots[id]!]),
  ];
}

/** Adds or moves a ball. The result is sorted by id. */
export function putBall(balls: readonly BallPosition[], ball: BallPosition): BallPosition[] {
  const others = balls.filter(([id]) => id !== ball[0]);
  return [...others, ball].sort(([one], [other]) => one - other);
}

/**
 * Puts colours back on their spots. If a spot isn't free, the colour goes to the free spot with the
 * highest value, or else close to its own.
 */
export function respotColours(
  balls: readonly BallPosition[],
  ids: readonly number[],
): BallPosition[] {
  let placed = [...balls];
  for (const id of [...ids].sort((one, other) => other - one)) {
    placed = putBall(placed, [id, ...spotFor(placed, id)]);
  }
  return placed;
}

function spotFor(balls: readonly BallPosition[], id: number): readonly [x: number, y: number] {
  const own = colourSpots[id];
  if (!own) throw new RangeError("Unknown snooker colour");
  const isFree = ([x, y]: readonly [number, number]) =>
    balls.every(([, ballX, ballY]) => (ballX - x) ** 2 + (ballY - y) ** 2 > DIAMETER ** 2);
  const spots = [own, ...COLOURS.toReversed().map((colour) => colourSpots[colour]!)];
  const free = spots.find(isFree);
  if (free) return free;

  const [x, spotY] = own;
  const above: number[] = [];
  const below: number[] = [];
  for (const [, ballX, ballY] of balls) {
    const room = DIAMETER ** 2 - (ballX - x) ** 2;
    if (room < 0) continue;
    const half = isqrt(room) + 1;
    if (ballY - half < spotY) above.push(ballY - half);
    // Pink and black may also go below their spots, because there is little room above.
    if (id >= 11 && ballY + half > spotY) below.push(ballY + half);
  }
  const nearest = [
    ...above.sort((one, other) => other - one),
    ...below.sort((one, other) => one - other),
  ];
  const { radius, height } = snookerTable;
  const y = nearest.find((at) => at >= radius && at <= height - radius && isFree([x, at]));
  if (y === undefined) throw new RangeError("No snooker colour spotting position");
  return [x, y];
}

export interface BallsOn {
  on: number[];
  /** The ball nominated as a free ball. */
  free: number | null;
  legal: number[];
}

/** The balls that a shot may target after a nomination. */
export function ballsOn(
  on: readonly number[],
  colourOn: boolean,
  freeBall: boolean,
  nomination: number | null,
): BallsOn {
  const targets = colourOn && nomination !== null ? [nomination] : [...on];
  const free = freeBall && !colourOn ? nomination : null;
  return { on: targets, free, legal: free === null ? targets : [...targets, free] };
}

/**
 * Also handles balls that already touch the cue ball: playing away from one counts as hitting it,
 * playing into it is a foul.
 */
export function touchTest(
  balls: readonly BallPosition[],
  [cueX, cueY]: readonly [x: number, y: number],
  aim: number,
  legal: readonly number[],
  free: number | null,
  firsts: readonly number[],
): { push: number[]; wrong: number[]; missed: boolean } {
  const [aimX, aimY] = aimVector(aim);
  const push: number[] = [];
  let isPlayed = false;
  for (const [id, x, y] of balls) {
    const [dx, dy] = [x - cueX, y - cueY];
    if (id === 0 || dx * dx + dy * dy > DIAMETER ** 2) continue;
    if (dx * aimX + dy * aimY > 0) push.push(id);
    else if (free === null ? legal.includes(id) : id === free) isPlayed = true;
  }
  const wrong = firsts.filter((id) => !legal.includes(id));
  const isHit = firsts.length > 0 && wrong.length === 0 && (free === null || firsts.includes(free));
  return { push, wrong, missed: !isPlayed && !isHit };
}
