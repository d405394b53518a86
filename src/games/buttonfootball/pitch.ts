import { integer, listOf, where } from "@/core/checks";

/**
 * The pitch in its own units. x grows to the right, y down, as seen by the first seat, whose goal
 * is at the bottom.
 */
export const PITCH_WIDTH = 30000;
export const PITCH_LENGTH = 46000;
export const DISC_RADIUS = 1500;
export const BALL_RADIUS = 750;
export const POST_LEFT_X = 10000;
export const POST_RIGHT_X = 20000;
export const NET_DEPTH = 2600;
/** How much each corner of the pitch is cut off, along both sides. */
export const CORNER_CUT = 3000;

/** Pieces are numbered: five discs of the first seat, five of the second, then the ball. */
export const BALL = 10;
export const TEAM_SIZE = 5;

export type Point = [x: number, y: number];
export type PitchLayout = Point[];

/** Accepts positions far outside the pitch, so that a flick can start from wherever a piece was left. */
export const isLayout = listOf(
  where(
    listOf(integer(-2 * PITCH_LENGTH, 2 * PITCH_LENGTH), 2),
    ([x]) => Math.abs(x) <= 2 * PITCH_WIDTH,
  ),
  BALL + 1,
);

export const isSameLayout = (one: PitchLayout, other: PitchLayout) =>
  one.length === other.length &&
  one.every(([x, y], body) => x === other[body]![0] && y === other[body]![1]);

export const copyLayout = (layout: PitchLayout): PitchLayout =>
  layout.map(([x, y]): Point => [x, y]);

export const bodyRadius = (body: number) => (body === BALL ? BALL_RADIUS : DISC_RADIUS);

/** The seat that a disc belongs to, or null for the ball. */
export const teamOf = (body: number): 0 | 1 | null =>
  body === BALL ? null : body < TEAM_SIZE ? 0 : 1;

/** A `Wall` of the pitch. `net` is 1 on the inside of a goal. */
export type PitchWall = readonly [x1: number, y1: number, x2: number, y2: number, net: 0 | 1];

export const DISC_WALLS: readonly PitchWall[] = [
  [30000, 3000, 27000, 0, 0],
  [27000, 0, 3000, 0, 0],
  [3000, 0, 0, 3000, 0],
  [0, 3000, 0, 43000, 0],
  [0, 43000, 3000, 46000, 0],
  [3000, 46000, 27000, 46000, 0],
  [27000, 46000, 30000, 43000, 0],
  [30000, 43000, 30000, 3000, 0],
];

export const BALL_WALLS: readonly PitchWall[] = [
  [30000, 3000, 27000, 0, 0],
  [27000, 0, 20000, 0, 0],
  [20000, 0, 20000, -2600, 1],
  [20000, -2600, 10000, -2600, 1],
  [10000, -2600, 10000, 0, 1],
  [10000, 0, 3000, 0, 0],
  [3000, 0, 0, 3000, 0],
  [0, 3000, 0, 43000, 0],
  [0, 43000, 3000, 46000, 0],
  [3000, 46000, 10000, 46000, 0],
  [10000, 46000, 10000, 48600, 1],
  [10000, 48600, 20000, 48600, 1],
  [20000, 48600, 20000, 46000, 1],
  [20000, 46000, 27000, 46000, 0],
  [27000, 46000, 30000, 43000, 0],
  [30000, 43000, 30000, 3000, 0],
];

/**
 * Formations for the team that kicks off, as seen by the first seat. The last disc is behind the
 * ball.
 */
export const KICKOFF_FORMATIONS: readonly (readonly Readonly<Point>[])[] = [
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [7000, 31000],
    [15000, 25500],
  ],
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [8500, 26800],
    [15000, 25500],
  ],
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [21500, 26800],
    [15000, 25500],
  ],
];

/** Formations for the other team, as seen by the first seat. */
export const DEFENCE_FORMATIONS: readonly (readonly Readonly<Point>[])[] = [
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [7000, 31000],
    [23000, 31000],
  ],
  [
    [15000, 43400],
    [10200, 38600],
    [19800, 38600],
    [15000, 36200],
    [15000, 30000],
  ],
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [4200, 29500],
    [25800, 29500],
  ],
  [
    [15000, 43400],
    [11300, 39000],
    [18700, 39000],
    [6000, 34500],
    [20500, 30000],
  ],
];

export function kickoffLayout(
  kicker: number,
  kickFormation = 0,
  defenceFormation = 0,
): PitchLayout {
  const teams = [0, 1].map((seat) => {
    const formation =
      seat === kicker ? KICKOFF_FORMATIONS[kickFormation]! : DEFENCE_FORMATIONS[defenceFormation]!;
    return formation.map(
      ([x, y]): Point => (seat === 0 ? [x, y] : [PITCH_WIDTH - x, PITCH_LENGTH - y]),
    );
  });
  return [...teams.flat(), [PITCH_WIDTH / 2, PITCH_LENGTH / 2]];
}
