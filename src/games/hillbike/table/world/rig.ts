import { clamp } from "@/core/numbers";
import { HILL_PHYSICS, type HillBike } from "../../bike";

/* Where the parts of a bike and its rider are attached, in metres relative to the bike. */

export const BODY = { width: 2.025, height: (2.025 * 157) / 256 };
export const RIDER = { width: (1.45 * 145) / 208, height: 1.45, hipX: 0.25, hipY: 0.64 };
export const SADDLE = { x: -0.405, y: 0.086 };
export const HUB = { x: 0.68, y: -0.58 };
export const EXHAUST = { x: -0.82, y: 0.16 };
/** Mounts of the rear and front springs. */
export const STRUTS = [
  { x: -0.2, y: -0.12 },
  { x: 0.52, y: 0.18 },
] as const;

const SQUAT_FROM = 0.1;

export interface Place {
  x: number;
  y: number;
  angle: number;
}

/** Converts a point relative to the bike to course coordinates. */
export function onBike(
  { x, y, angle }: Place,
  along: number,
  up: number,
): { x: number; y: number } {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return { x: x + along * cos - up * sin, y: y + along * sin + up * cos };
}

/** Average compression of the springs, from 0 to 1. */
export function squatOf({ wheels: [rear, front] }: HillBike): number {
  const mean = (rear.compression + front.compression) / 2;
  return clamp((mean - SQUAT_FROM) / (HILL_PHYSICS.travel - SQUAT_FROM), 0, 1);
}

/** Position of the rider's hip, and the rotation of the rider on the screen. */
export function riderPose(bike: HillBike, place: Place): Place {
  const lean = clamp(bike.lean, -1, 1);
  const squat = squatOf(bike);
  const slide = lean * (lean > 0 ? 0.1 : 0.07);
  const hip = onBike(place, SADDLE.x - slide, SADDLE.y - 0.06 * squat);
  return { ...hip, angle: -place.angle - 0.34 * lean + 0.22 * squat };
}
