import { clamp } from "@/core/numbers";

/** An endless road generated from a seed, identical on all devices. */

export interface RoadSample {
  /** The x of the road's centre line. */
  center: number;
  curvature: number;
}

/** Each landscape fades into the next one at its end. */
export interface EnvironmentBlend {
  from: number;
  to: number;
  blend: number;
}

export const FINISH_DISTANCE = 6000;
const KNOT_LENGTH = 460;
const BAND_LENGTH = 4 * KNOT_LENGTH;
const FADE_LENGTH = 230;
export const LANDSCAPES = 3;
/** The routes "Gentle sweeps", "Mixed bends" and "Tight turns". */
export const ROUTE_SEEDS: readonly number[] = [147, 133, 32];

/** Pseudo-random number from 0 (inclusive) to 1 (exclusive). */
export function hashUnit(seed: number, index: number): number {
  let hash = seed ^ Math.imul(index + 1, 0x9e3779b9);
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** The x of the road at a knot. Later knots swing wider. */
export function knotOffset(seed: number, knot: number): number {
  if (knot < 2) return 0;
  const amplitude = 45 + 45 * (1 - Math.exp(-(knot - 1) / 12));
  return (2 * hashUnit(seed, knot) - 1) * amplitude;
}

/** Writes into `out` to avoid allocations during the race. */
export function sampleRoad(
  seed: number,
  distance: number,
  out: RoadSample = { center: 0, curvature: 0 },
): RoadSample {
  const knot = Math.max(0, Math.floor(distance / KNOT_LENGTH));
  const share = clamp(distance / KNOT_LENGTH - knot, 0, 1);
  const from = knotOffset(seed, knot);
  const step = knotOffset(seed, knot + 1) - from;
  out.center = from + step * share * share * (3 - 2 * share);
  out.curvature = step === 0 ? 0 : (step * (6 - 12 * share)) / KNOT_LENGTH ** 2;
  return out;
}

export function environmentAt(distance: number, start: number): EnvironmentBlend {
  const along = Math.max(0, distance);
  const band = Math.floor(along / BAND_LENGTH);
  const from = (start + band) % LANDSCAPES;
  const faded = (along - BAND_LENGTH * band - (BAND_LENGTH - FADE_LENGTH)) / FADE_LENGTH;
  const share = clamp(faded, 0, 1);
  return { from, to: (from + 1) % LANDSCAPES, blend: share * share * (3 - 2 * share) };
}
