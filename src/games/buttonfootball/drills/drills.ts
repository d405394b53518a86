/*
 * Defines three practice positions for button football and judges a flick from them. A flick is
 * simulated from the fixed layout while its contacts are collected, and the drill's own test then
 * looks at the result and at those contacts. Goal 0 is the one at the low end of y, which the
 * player attacks.
 */
import { type FlickContact, type FlickResult, simulateFlick } from "../flick";
import type { FlickMove } from "../flickMoves";
import {
  BALL,
  BALL_RADIUS,
  CORNER_CUT,
  PITCH_LENGTH,
  PITCH_WIDTH,
  type PitchLayout,
} from "../pitch";

/**
 * The union type below is derived from this list, so a new name here doesn't compile until `TASKS`
 * has an entry for it.
 */
export const DRILLS = ["direct", "bank", "clear"] as const;
export type Drill = (typeof DRILLS)[number];

interface Task {
  /** The only disc that the player can flick. */
  piece: number;
  /**
   * Ten discs followed by the ball. The index is the piece's identity, so the order matters.
   */
  layout: PitchLayout;
  isDone(result: FlickResult, contacts: readonly FlickContact[]): boolean;
}

/**
 * The width leaves out one ball radius because the ball's centre can't get closer to the side
 * board. The left wing runs from `BALL_RADIUS` to a quarter of the pitch, the right one from three
 * quarters to `BALL_RADIUS` before the edge.
 */
const WING = { y: CORNER_CUT, width: PITCH_WIDTH / 4 - BALL_RADIUS };
/** The wings of the opponent's half. The ball must be cleared into one of them. */
export const CLEAR_TARGETS = [BALL_RADIUS, (3 * PITCH_WIDTH) / 4].map((x) => ({
  ...WING,
  x,
  height: PITCH_LENGTH / 2 - CORNER_CUT,
}));

const isOnWall = ({ kind, bodies }: FlickContact) =>
  kind !== "ball" && kind !== "disc" && bodies[0] === BALL;

/** Whether the ball hit the straight part of a side board. */
const isOnSide = (contact: FlickContact) =>
  contact.kind === "board" &&
  isOnWall(contact) &&
  Math.abs(Math.min(contact.x, PITCH_WIDTH - contact.x) - BALL_RADIUS) <= 1 &&
  contact.y > CORNER_CUT &&
  contact.y < PITCH_LENGTH - CORNER_CUT;

/**
 * Judges where the ball's centre ends up, edges included. Passing through a wing isn't enough.
 */
function isCleared({ layout }: FlickResult): boolean {
  const [ballX, ballY] = layout[BALL]!;
  return CLEAR_TARGETS.some(
    ({ x, y, width, height }) =>
      ballX >= x && ballX <= x + width && ballY >= y && ballY <= y + height,
  );
}

export const TASKS: Readonly<Record<Drill, Task>> = {
  direct: {
    piece: 4,
    layout: [
      [15000, 43350],
      [6700, 36700],
      [24600, 35000],
      [5500, 23500],
      [15000, 14200],
      [9200, 3300],
      [4500, 11200],
      [25500, 10000],
      [5500, 18500],
      [24500, 23700],
      [15000, 11100],
    ],
    // Posts count as walls too, so a goal that goes in off the post doesn't complete this drill.
    isDone: ({ goal }, contacts) => goal === 0 && !contacts.some(isOnWall),
  },
  bank: {
    piece: 4,
    layout: [
      [15000, 43350],
      [6700, 36700],
      [24600, 35000],
      [5500, 23500],
      [18580, 21775],
      [10400, 3300],
      [17400, 10000],
      [5700, 10000],
      [6200, 18000],
      [13500, 27000],
      [21000, 20000],
    ],
    isDone: ({ goal }, contacts) => goal === 0 && contacts.some(isOnSide),
  },
  clear: {
    piece: 2,
    layout: [
      [10600, 43600],
      [6100, 30800],
      [17200, 40000],
      [5200, 19400],
      [10000, 16000],
      [15500, 3900],
      [7500, 8500],
      [21600, 7500],
      [12300, 29600],
      [22700, 30900],
      [18500, 36400],
    ],
    isDone: (result, contacts) =>
      result.goal === null && contacts.some(({ kind }) => kind === "ball") && isCleared(result),
  },
};

/**
 * Contacts are gathered through the observer because the result of a flick doesn't contain them.
 * Whether the piece is the drill's own is not checked here; callers do that.
 */
export function tryDrill(drill: Drill, { piece, aim, power }: FlickMove) {
  const { layout, isDone } = TASKS[drill];
  const contacts: FlickContact[] = [];
  const result = simulateFlick(layout, piece, aim, power, {
    contact: (contact) => contacts.push(contact),
  });
  return { ...result, isDone: isDone(result, contacts) };
}
