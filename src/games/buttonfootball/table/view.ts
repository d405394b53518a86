import { aimVector } from "../../rolling/aim";
import { headingOf } from "../flick";
import { PITCH_LENGTH, PITCH_WIDTH, type Point } from "../pitch";

/**
 * The board in its own pixels: the score at the top, and the pitch below it with its goals and
 * rails.
 */
export const BOARD = { width: 652, height: 1116 };
export const PITCH = { x: 26, y: 130, width: 600, height: 920 };
export const UNITS_PER_PX = 50;

/** Angles on the screen are in degrees, clockwise from straight up, in steps of this size. */
export const DEGREE_STEP = 0.25;

/**
 * Converts pitch units to board pixels. For the second seat the pitch is rotated, so that each
 * player's own goal is at the bottom.
 */
export function toBoard(isTurned: boolean, [x, y]: Readonly<Point>): Point {
  return [
    PITCH.x + (isTurned ? PITCH_WIDTH - x : x) / UNITS_PER_PX,
    PITCH.y + (isTurned ? PITCH_LENGTH - y : y) / UNITS_PER_PX,
  ];
}

export function fromBoard(isTurned: boolean, [x, y]: Readonly<Point>): Point {
  const [right, down] = [(x - PITCH.x) * UNITS_PER_PX, (y - PITCH.y) * UNITS_PER_PX];
  return isTurned ? [PITCH_WIDTH - right, PITCH_LENGTH - down] : [right, down];
}

export const screenHeading = (isTurned: boolean, dx: number, dy: number) =>
  isTurned ? headingOf(-dx, -dy) : headingOf(dx, dy);

export function headingOfDegrees(isTurned: boolean, degrees: number): number {
  const angle = (degrees * Math.PI) / 180;
  return screenHeading(isTurned, Math.sin(angle), -Math.cos(angle));
}

export function degreesOf(isTurned: boolean, heading: number): number {
  const [dx, dy] = aimVector(heading);
  const turn = isTurned ? -1 : 1;
  const degrees = (Math.atan2(turn * dx, -turn * dy) * 180) / Math.PI;
  return (Math.round(degrees / DEGREE_STEP) * DEGREE_STEP + 360) % 360;
}

/**
 * The power for a pull, from 0 to 1 of its full length. Most of the length is for soft and medium
 * flicks.
 */
export const pullPower = (share: number) =>
  1 + Math.round(99 * Math.min(1, Math.max(0, share)) ** 1.6);
