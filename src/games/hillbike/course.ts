/*
 * Courses and queries about them. Units are metres: x grows along the course, y upwards. Slopes are
 * rise over run.
 */

export type Environment = "forest" | "desert" | "evening";

export type SegmentShape = "line" | "ease" | "in" | "out" | "bump";

/** A piece of ground. It starts where the previous one ended, except after a gap. */
export interface HillSegment {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
  shape: SegmentShape;
  /** Height of a bump above its ends. */
  h: number;
}

export type FeatureKind =
  | "kicker"
  | "tabletop"
  | "flip"
  | "double"
  | "gap"
  | "stepup"
  | "drop"
  | "whoops"
  | "log"
  | "rock"
  | "climb"
  | "descent";

export interface HillFeature {
  kind: FeatureKind;
  x0: number;
  x1: number;
}

export type SurfaceKind = "boost" | "mud" | "sand" | "ice" | "water";

export interface HillSurface {
  x0: number;
  x1: number;
  kind: SurfaceKind;
}

export interface HillBalloon {
  x: number;
  y: number;
}

/** A stretch without ground. Riders below `floor` have fallen. */
export interface HillGap {
  x0: number;
  x1: number;
  floor: number;
}

export type ChallengeKind =
  "balloons" | "flips" | "time" | "wheelie" | "clean" | "style" | "perfect";

/** The condition for the third star. */
export interface HillChallenge {
  kind: ChallengeKind;
  target: number;
}

export interface HillCourse {
  /** 1 to 20; 0 is the lesson. */
  id: number;
  version: number;
  environment: Environment;
  /** What the course teaches. The text key is `ui.skill.<skill>`. */
  skill: string;
  segments: HillSegment[];
  surfaces: HillSurface[];
  features: HillFeature[];
  /** The index of a balloon is its bit in the run's `popped`. */
  balloons: HillBalloon[];
  gaps: HillGap[];
  checkpoints: number[];
  finish: number;
  /** End of the ground, behind the finish. */
  end: number;
  /** Skill of the two rivals on this course, from 0 to 1. */
  rivalSkill: number;
  challenge: HillChallenge;
}

export interface TerrainSample {
  height: number;
  slope: number;
}

export const START_X = 8;

/** How far ahead rivals notice features, in metres. */
const SIGHT = 165;

const FALL_DEPTH = 20;

/** Returns the ground at x, or null over a gap. Pass `into` to avoid an allocation. */
export function terrainAt(
  course: Pick<HillCourse, "segments">,
  x: number,
  into?: TerrainSample,
): TerrainSample | null {
  return sampleSegments(course.segments, x, into);
}

/** A rider below this height has fallen. */
export function floorAt(course: HillCourse, x: number): number {
  for (const gap of course.gaps) if (gap.x0 < x && x < gap.x1) return gap.floor;
  return (terrainAt(course, x, scratch)?.height ?? 0) - FALL_DEPTH;
}

export function surfaceAt(course: Pick<HillCourse, "surfaces">, x: number): SurfaceKind | null {
  for (const { x0, x1, kind } of course.surfaces) if (x0 <= x && x <= x1) return kind;
  return null;
}

/** The feature at x, or else the next one within `range`. */
export function featureAhead(course: HillCourse, x: number, range = SIGHT): HillFeature | null {
  for (const feature of course.features) {
    if (feature.x1 > x && feature.x0 - x <= range) return feature;
  }
  return null;
}

/** Where a rider continues after a fall. */
export function respawnX(course: HillCourse, checkpoints: number): number {
  return course.checkpoints[checkpoints - 1] ?? START_X;
}

export function sampleSegments(
  segments: readonly HillSegment[],
  x: number,
  into: TerrainSample = { height: 0, slope: 0 },
): TerrainSample | null {
  const first = segments[0];
  const last = segments[segments.length - 1];
  if (!first || !last) return level(into, 0);
  if (x <= first.x0) return level(into, first.y0);
  if (x >= last.x1) return level(into, last.y1);
  let low = 0;
  let high = segments.length - 1;
  while (low < high) {
    const middle = (low + high + 1) >> 1;
    if (segments[middle]!.x0 <= x) low = middle;
    else high = middle - 1;
  }
  const segment = segments[low]!;
  return x > segment.x1 ? null : sampleSegment(segment, x, into);
}

export function sampleSegment(
  { x0, x1, y0, y1, shape, h }: HillSegment,
  x: number,
  into: TerrainSample = { height: 0, slope: 0 },
): TerrainSample {
  const width = x1 - x0;
  const rise = y1 - y0;
  const r = Math.min(1, Math.max(0, (x - x0) / width));
  switch (shape) {
    case "line":
      into.height = y0 + rise * r;
      into.slope = rise / width;
      break;
    case "ease":
      into.height = y0 + rise * r * r * (3 - 2 * r);
      into.slope = (rise * 6 * r * (1 - r)) / width;
      break;
    case "in":
      into.height = y0 + rise * r * r;
      into.slope = (rise * 2 * r) / width;
      break;
    case "out":
      into.height = y0 + rise * (1 - (1 - r) ** 2);
      into.slope = (rise * 2 * (1 - r)) / width;
      break;
    case "bump":
      into.height = y0 + rise * r + h * Math.sin(Math.PI * r) ** 2;
      into.slope = (rise + h * Math.PI * Math.sin(2 * Math.PI * r)) / width;
      break;
  }
  return into;
}

function level(into: TerrainSample, height: number): TerrainSample {
  into.height = height;
  into.slope = 0;
  return into;
}

const scratch: TerrainSample = { height: 0, slope: 0 };
