import { aimVector } from "../../rolling/aim";
import { headingOf } from "../flick";
import { PITCH_LENGTH, PITCH_WIDTH, type Point } from "../pitch";

/** The board in its own pixels: the score, and below it the pitch between its nets and rails. */
export const BOARD = { width: 652, height: 1116 };
export const PITCH = { x: 26, y: 130, width: 600, height: 920 };
export const UNITS_PER_PX = 50;

/** Directions on the screen are told in so fine degrees, clockwise from straight up. */
export const DEGREE_STEP = 0.25;

/** From the pitch to the board; for the second seat it is turned, so that each defends below. */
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

/** The heading of a direction on the screen. */
export const screenHeading = (isTurned: boolean, dx: number, dy: number) =>
  isTurned ? headingOf(-dx, -dy) : headingOf(dx, dy);

export function headingOfDegrees(isTurned: boolean, degrees: number): number {
  const angle = (degrees * Math.PI) / 180;
  return screenHeading(isTurned, Math.sin(angle), -Math.cos(angle));
}

/** How a heading is seen on the screen. */
export function degreesOf(isTurned: boolean, heading: number): number {
  const [dx, dy] = aimVector(heading);
  const turn = isTurned ? -1 : 1;
  const degrees = (Math.atan2(turn * dx, -turn * dy) * 180) / Math.PI;
  return (Math.round(degrees / DEGREE_STEP) * DEGREE_STEP + 360) % 360;
}

/** Most of a pull serves soft and medium flicks: 0 is none of its length, 1 all. */
export const pullPower = (share: number) =>
  1 + Math.round(99 * Math.min(1, Math.max(0, share)) ** 1.6);
