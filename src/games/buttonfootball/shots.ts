import { headingOf, simulateFlick } from "./flick";
import { type FlickMove, HEADING_STEPS } from "./flickMoves";
import {
  BALL,
  BALL_RADIUS,
  DISC_RADIUS,
  NET_DEPTH,
  PITCH_LENGTH,
  PITCH_WIDTH,
  type PitchLayout,
  POST_LEFT_X,
  POST_RIGHT_X,
  type Point,
  TEAM_SIZE,
} from "./pitch";

/** A flick worth considering, and its purpose. */
export interface Shot {
  kind: "shot" | "bank" | "clear" | "tackle" | "block" | "quiet";
  move: FlickMove;
}

const SHOT_POWERS = [45, 70, 100];
const BANK_POWERS = [70, 100];
const TACKLE_POWERS = [35, 65];
/** Where a disc can block the way between the ball and the own goal, as a share of the distance. */
const BLOCK_PLACES = [0.35, 0.65];
/** Below this cosine of the cut angle, a disc hardly moves the ball. */
const THINNEST_CUT = 0.35;
/** The share of its speed that the ball keeps when it bounces off a board. */
const BANK_RESTITUTION = 0.75;
/** The distance between the posts and the outer targets in the goal. */
const POST_ROOM = 1300;

/** Creates a flick, and limits heading and power to their ranges. */
export const flickOf = (piece: number, aim: number, power: number): FlickMove => ({
  type: "flick",
  piece,
  aim: ((aim % HEADING_STEPS) + HEADING_STEPS) % HEADING_STEPS,
  power: Math.min(100, Math.max(1, power)),
});

export const playFrom = (layout: PitchLayout, side: number, { piece, aim, power }: FlickMove) =>
  simulateFlick(layout, side * TEAM_SIZE + piece, aim, power);

export const ownGoalOf = (side: number): Point => [PITCH_WIDTH / 2, side === 0 ? PITCH_LENGTH : 0];

const distance = ([x, y]: Readonly<Point>, [otherX, otherY]: Readonly<Point>) =>
  Math.hypot(otherX - x, otherY - y);

function goalTargets(side: number): Point[] {
  const back = side === 0 ? -NET_DEPTH : PITCH_LENGTH + NET_DEPTH;
  const places = [POST_LEFT_X + POST_ROOM, PITCH_WIDTH / 2, POST_RIGHT_X - POST_ROOM];
  return places.map((x) => [x, back]);
}

/** Where the ball must hit a side board to bounce into the opponent's goal. */
function bankTargets([x, y]: Point, side: number): Point[] {
  const goalLine = side === 0 ? 0 : PITCH_LENGTH;
  return [0, PITCH_WIDTH].flatMap((board): Point[] => {
    const away = Math.abs(x - board) - BALL_RADIUS;
    if (away <= 0) return [];
    const across = Math.abs(PITCH_WIDTH / 2 - board) - BALL_RADIUS;
    const bounced = BANK_RESTITUTION * away;
    const at = (bounced * goalLine + across * y) / (across + bounced);
    if (side === 0 ? at >= y : at <= y) return [];
    return [[board === 0 ? BALL_RADIUS : PITCH_WIDTH - BALL_RADIUS, at]];
  });
}

/** The heading with which the disc sends the ball to the target. Null if the cut is too thin. */
function aimThrough(disc: Point, ball: Point, target: Point): number | null {
  const way = Math.max(1, distance(ball, target));
  const ux = (target[0] - ball[0]) / way;
  const uy = (target[1] - ball[1]) / way;
  const reach = DISC_RADIUS + BALL_RADIUS;
  const dx = ball[0] - reach * ux - disc[0];
  const dy = ball[1] - reach * uy - disc[1];
  const cut = (dx * ux + dy * uy) / Math.max(1, Math.hypot(dx, dy));
  return cut < THINNEST_CUT ? null : headingOf(dx, dy);
}

/** The power with which a disc stops after this distance. */
export function powerForDistance(way: number): number {
  const speed = Math.sqrt(11.5 * Math.max(0, way));
  return Math.min(100, Math.max(1, 1 + Math.ceil(((speed - 60) * 99) / 660)));
}

export function flickCandidates(layout: PitchLayout, side: number): Shot[] {
  const ball = layout[BALL]!;
  const own = ownGoalOf(side);
  const deep = side === 0 ? 9000 : 37000;
  const aims = [
    ...goalTargets(side).map((target) => ({ kind: "shot", target, powers: SHOT_POWERS }) as const),
    ...bankTargets(ball, side).map(
      (target) => ({ kind: "bank", target, powers: BANK_POWERS }) as const,
    ),
    ...[4500, 25500].map(
      (x) => ({ kind: "clear", target: [x, deep] as Point, powers: SHOT_POWERS }) as const,
    ),
  ];
  const discs = layout.slice(side * TEAM_SIZE, (side + 1) * TEAM_SIZE);
  const shots = discs.flatMap((disc, piece): Shot[] => [
    ...aims.flatMap(({ kind, target, powers }): Shot[] => {
      const aim = aimThrough(disc, ball, target);
      return aim === null
        ? []
        : powers.map((power) => ({ kind, move: flickOf(piece, aim, power) }));
    }),
    ...TACKLE_POWERS.map(
      (power): Shot => ({
        kind: "tackle",
        move: flickOf(piece, headingOf(ball[0] - disc[0], ball[1] - disc[1]), power),
      }),
    ),
    ...BLOCK_PLACES.map((place): Shot => {
      const dx = ball[0] + place * (own[0] - ball[0]) - disc[0];
      const dy = ball[1] + place * (own[1] - ball[1]) - disc[1];
      const power = powerForDistance(Math.hypot(dx, dy));
      return { kind: "block", move: flickOf(piece, headingOf(dx, dy), power) };
    }),
  ]);
  const ways = discs.map((disc) => distance(disc, ball));
  const idle = ways.indexOf(Math.max(...ways));
  const [x, y] = discs[idle]!;
  const home = headingOf(own[0] - x, own[1] - y);
  return [...shots, { kind: "quiet", move: flickOf(idle, home, 1) }];
}

export function shotsAtGoal(layout: PitchLayout, side: number): { piece: number; aim: number }[] {
  const ball = layout[BALL]!;
  const targets = [...goalTargets(side), ...bankTargets(ball, side)];
  return layout.slice(side * TEAM_SIZE, (side + 1) * TEAM_SIZE).flatMap((disc, piece) =>
    targets.flatMap((target) => {
      const aim = aimThrough(disc, ball, target);
      return aim === null ? [] : [{ piece, aim }];
    }),
  );
}

/** Rates a result for a side, from −1000 for an own goal to 1000 for a goal. */
export function rateResult(
  side: number,
  { layout, goal }: Pick<ReturnType<typeof simulateFlick>, "layout" | "goal">,
): number {
  if (goal !== null) return goal === side ? GOAL_SCORE : -GOAL_SCORE;
  const ball = layout[BALL]!;
  const progress = side === 0 ? PITCH_LENGTH - ball[1] : ball[1];
  const danger = 60 * Math.max(0, 1 - distance(ball, ownGoalOf(side)) / 16000);
  const isDeep = progress >= 0.7 * PITCH_LENGTH;
  const wing = isDeep ? Math.abs(ball[0] - PITCH_WIDTH / 2) / 1000 : 0;
  return (100 * progress) / PITCH_LENGTH - danger - wing;
}

export const GOAL_SCORE = 1000;
