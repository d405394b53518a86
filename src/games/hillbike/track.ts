import {
  type FeatureKind,
  type HillCourse,
  type SegmentShape,
  START_X,
  type SurfaceKind,
  sampleSegments,
} from "./course";

/*
 * Builds a course step by step, from left to right. Lengths are metres along x, rises can be
 * negative, and angles are in degrees. Courses are written as lists of steps, where a number alone
 * means flat ground: `20, kicker, surface sand 16`.
 */

type Track = Pick<
  HillCourse,
  "segments" | "features" | "surfaces" | "balloons" | "checkpoints" | "gaps"
>;

/** Increase this when courses change. Saved rides on older versions are dropped. */
export const COURSE_VERSION = 2;

const LEAD_IN = 30;
const RUN_OUT = 40;
const CHECKPOINT_SPACING = 100;

/** A landing that is higher than the lip by more than this counts as a step up. */
const STEP_UP = 0.5;

const tan = (degrees: number) => Math.tan((degrees * Math.PI) / 180);

export type TrackBuilder = ReturnType<typeof createTrackBuilder>;

export function createTrackBuilder() {
  const track: Track = {
    segments: [],
    features: [],
    surfaces: [],
    balloons: [],
    checkpoints: [],
    gaps: [],
  };
  let x = 0;
  let y = 0;

  const builder = {
    track,
    x: () => x,

    seg(length: number, rise: number, shape: SegmentShape = "line", h = 0) {
      if (length <= 0) return builder;
      track.segments.push({ x0: x, x1: x + length, y0: y, y1: y + rise, shape, h });
      x += length;
      y += rise;
      return builder;
    },
    /** Marks the stretch from `x0` to the current position. */
    mark(kind: FeatureKind, x0: number) {
      track.features.push({ kind, x0, x1: x });
      return builder;
    },

    flat: (length: number) => builder.seg(length, 0),
    roll: (length: number, rise: number) => builder.seg(length, rise, "ease"),
    line: (length: number, rise: number) => builder.seg(length, rise),

    checkpoint() {
      track.checkpoints.push(x);
      return builder;
    },
    surface(kind: SurfaceKind, length: number, rise = 0) {
      track.surfaces.push({ x0: x, x1: x + length, kind });
      return rise === 0 ? builder.flat(length) : builder.roll(length, rise);
    },
    balloon(height: number, ahead = 0) {
      track.balloons.push({ x: x + ahead, y: y + height });
      return builder;
    },

    /** A ramp, a flat top and a landing slope that levels out. */
    tabletop(
      height: number,
      upAngle: number,
      top: number,
      downAngle: number,
      downHeight = height,
      kind: FeatureKind = "tabletop",
    ) {
      const start = x;
      return ramp(height, upAngle)
        .flat(top)
        .line((0.75 * downHeight) / tan(downAngle), -0.75 * downHeight)
        .seg((2 * 0.25 * downHeight) / tan(downAngle), -0.25 * downHeight, "out")
        .mark(kind, start);
    },
    kicker: (height = 1.2, upAngle = 18, top = 6, downAngle = 24, downHeight = 3) =>
      builder.tabletop(height, upAngle, top, downAngle, downHeight, "kicker"),
    /** A ramp in front of a long descent, with enough air time for a full turn. */
    flip(height = 2, upAngle = 28, top = 8, drop = 20, downAngle = 26) {
      const start = x;
      ramp(height, upAngle)
        .flat(top)
        .steep(-drop, downAngle, 0.12 * drop);
      track.features.pop();
      return builder.mark("flip", start);
    },
    double(height: number, upAngle: number, span: number, downAngle: number) {
      const start = x;
      return ramp(height, upAngle)
        .roll(0.35 * span, -0.85 * height)
        .flat(0.3 * span)
        .roll(0.35 * span, 0.85 * height)
        .line((0.6 * height) / tan(downAngle), -0.6 * height)
        .seg((2 * 0.4 * height) / tan(downAngle), -0.4 * height, "out")
        .mark("double", start);
    },
    gap(height: number, upAngle: number, span: number, rise: number, landAngle = 20) {
      const start = x;
      ramp(height, upAngle);
      track.gaps.push({ x0: x, x1: x + span, floor: Math.min(y, y + rise) - 3 });
      x += span;
      y += rise;
      if (rise > STEP_UP) return builder.flat(10).mark("stepup", start);
      const fall = tan(landAngle);
      return builder
        .line(8, -8 * fall)
        .seg(6, -3 * fall, "out")
        .mark("gap", start);
    },
    /** A sharp edge followed by a slope. */
    drop(height: number, angle: number) {
      const start = x;
      return builder
        .line(0.6, -0.5 * height)
        .line((0.3 * height) / tan(angle), -0.3 * height)
        .seg((2 * 0.2 * height) / tan(angle), -0.2 * height, "out")
        .mark("drop", start);
    },
    whoops(count: number, length: number, height: number) {
      const start = x;
      for (let bump = 0; bump < count; bump++) builder.seg(length, 0, "bump", height);
      return builder.mark("whoops", start);
    },
    obstacle(kind: "log" | "rock", height: number) {
      const start = x;
      return builder.seg((kind === "log" ? 4.5 : 5) * height, 0, "bump", height).mark(kind, start);
    },
    /** A long climb or descent with smooth ends. */
    steep(rise: number, angle: number, ease = 0.18 * Math.abs(rise)) {
      const start = x;
      const height = Math.abs(rise);
      const sign = Math.sign(rise);
      const into = Math.min(ease, 0.4 * height);
      const out = 0.12 * height;
      const straight = height - into - out;
      return builder
        .seg((2 * into) / tan(angle), sign * into, "in")
        .line(straight / tan(angle), sign * straight)
        .seg((2 * out) / tan(angle), sign * out, "out")
        .mark(rise > 0 ? "climb" : "descent", start);
    },
  };

  /** The steepest part is the end of the ramp, with exactly this angle. */
  function ramp(height: number, angle: number): typeof builder {
    return builder.seg((2 * height) / tan(angle), height, "in");
  }

  return builder;
}

/** The written form of a course. */
export type CoursePlan = Pick<HillCourse, "environment" | "skill" | "rivalSkill" | "challenge"> & {
  steps: string;
};

export function buildCourse(id: number, { steps, ...header }: CoursePlan): HillCourse {
  const builder = createTrackBuilder().flat(LEAD_IN);
  for (const step of steps.split(",")) addStep(builder, step.trim().split(" "));
  const finish = builder.x();
  builder.flat(RUN_OUT);
  const { track } = builder;
  const isMarked = track.checkpoints.length > 0;
  return {
    id,
    version: COURSE_VERSION,
    ...header,
    ...track,
    checkpoints: isMarked ? track.checkpoints : placeCheckpoints(track, finish),
    finish,
    end: builder.x(),
  };
}

function addStep(builder: TrackBuilder, words: string[]): void {
  const [name, ...values] = words.map((word) => (Number.isNaN(Number(word)) ? word : Number(word)));
  if (typeof name === "number") builder.flat(name);
  else (builder[name as keyof TrackBuilder] as (...values: unknown[]) => unknown)(...values);
}

/** At most 100 m apart, and only where a fallen rider can start again. */
function placeCheckpoints(track: Track, finish: number): number[] {
  const spots: number[] = [];
  let previous = START_X;
  while (finish - previous > CHECKPOINT_SPACING) {
    const left = finish - previous;
    const least = previous + 10;
    const farthest = Math.min(previous + CHECKPOINT_SPACING, finish - 10);
    const middle =
      left <= 2 * CHECKPOINT_SPACING
        ? nearestQuietSpot(
            track,
            previous + left / 2,
            Math.max(least, finish - CHECKPOINT_SPACING),
            farthest,
          )
        : null;
    const spot = middle ?? nearestQuietSpot(track, farthest, least, farthest);
    if (spot === null) break;
    spots.push(spot);
    previous = spot;
  }
  return spots;
}

function nearestQuietSpot(track: Track, centre: number, low: number, high: number): number | null {
  for (let away = 0; centre - away >= low || centre + away <= high; away += 0.5) {
    if (centre + away <= high && isQuietSpot(track, centre + away)) return centre + away;
    if (centre - away >= low && isQuietSpot(track, centre - away)) return centre - away;
  }
  return null;
}

function isQuietSpot({ segments, surfaces, gaps, features }: Track, x: number): boolean {
  const ground = sampleSegments(segments, x);
  const isNear = (before: number, after: number) => (stretch: { x0: number; x1: number }) =>
    stretch.x0 - before <= x && x <= stretch.x1 + after;
  return (
    ground !== null &&
    Math.abs(ground.slope) <= 0.1 &&
    !surfaces.filter(({ kind }) => kind === "ice" || kind === "water").some(isNear(2, 2)) &&
    !gaps.some(isNear(4, 4)) &&
    !features.some(isNear(8, 2))
  );
}
