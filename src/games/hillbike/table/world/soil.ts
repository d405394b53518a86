/*
 * Paints one run of ground samples onto a canvas: `paintStrata` fills the layers, `paintSpecks`
 * scatters stones and `paintCrust` draws the surface. The layers are opaque, so they have to come
 * first. Patterns depend on the position on the course and not on the run, so neighbouring images
 * fit together. All painters share one context, and those that change its opacity set it back to
 * 1.
 */
import { GAME_COLORS } from "@/runtime/tokens";
import type { SurfaceKind } from "../../course";
import { color, cssColor, hashNoise, type Palette, surfaceLook } from "./palette";

/* Paints the ground: layers of soil, stones, and the surface with its details. */

export const SAMPLE_METRES = 0.1;

export interface GroundRun {
  /** Heights at intervals of `SAMPLE_METRES`. */
  heights: Float32Array;
  /**
   * First and last sample to paint, both inclusive. Pixels are counted from sample 0 and not from
   * `first`, so a shorter stretch of the same run lands in the right place just by changing these
   * two.
   */
  first: number;
  last: number;
  /** The x of the first sample. */
  startX: number;
  /** Height of the image's upper edge in metres, and its pixels per metre. */
  top: number;
  scale: number;
}

type Context = CanvasRenderingContext2D;

/**
 * Metres below the surface. The waves move a boundary by at most 0.21, and the closest two are 0.7
 * apart, so layers can't cross.
 */
const STRATA_DEPTHS = [0, 0.85, 1.55, 2.7, 3.7];
/** In samples. Deeper layers are smooth, so one point per half metre is enough. */
const STRATA_STEP = 5;

/** Each layer slightly overlaps the next one to avoid gaps. The last one reaches the bottom. */
export function paintStrata(
  context: Context,
  run: GroundRun,
  palette: Palette,
  bottom: number,
): void {
  STRATA_DEPTHS.forEach((_, layer) => {
    const step = layer === 0 ? 1 : STRATA_STEP;
    context.beginPath();
    // Goes along the upper edge, then back along the top of the next layer. The ends are added
    // separately because the steps can miss them: from 0 to 12 this visits 0, 5, 10 and then 12,
    // and the way back visits 12, 7, 2 and then 0. The two ways use different samples, which the
    // overlap of 3 pixels hides.
    for (let at = run.first; at < run.last; at += step) lineTo(layer, at, 0);
    lineTo(layer, run.last, 0);
    if (layer + 1 < STRATA_DEPTHS.length) {
      for (let at = run.last; at > run.first; at -= STRATA_STEP) lineTo(layer + 1, at, 3);
      lineTo(layer + 1, run.first, 3);
    } else {
      context.lineTo(xOf(run, run.last), bottom);
      context.lineTo(xOf(run, run.first), bottom);
    }
    context.fillStyle = cssColor(palette.strata[layer]!);
    context.fill();
  });

  function lineTo(layer: number, at: number, lower: number): void {
    const x = run.startX + at * SAMPLE_METRES;
    // Layer 0 gets no wave, so that it follows the ground exactly.
    const wave =
      layer && 0.14 * Math.sin(0.41 * x + 1.9 * layer) + 0.07 * Math.sin(1.37 * x + 0.7 * layer);
    const height = run.heights[at]! - STRATA_DEPTHS[layer]! - wave;
    context.lineTo(xOf(run, at), yOf(run, height) + lower);
  }
}

export function paintSpecks(context: Context, run: GroundRun, palette: Palette): void {
  context.beginPath();
  for (let at = run.first; at <= run.last; at++) {
    const x = run.startX + at * SAMPLE_METRES;
    // Takes every third sample and drops about 45% of those. Each use of `hashNoise` has its own
    // factor, so that size and depth don't depend on this choice.
    if (indexOf(x) % 3 !== 0 || hashNoise(7.1 * x) < 0.45) continue;
    const size = (0.04 + 0.07 * hashNoise(11 * x)) * run.scale;
    const px = xOf(run, at);
    const py = yOf(run, run.heights[at]! - 0.5 - 4.2 * hashNoise(3.3 * x + 1));
    // Starts at the point where the ellipse begins. Otherwise a line would join each stone to the
    // previous one.
    context.moveTo(px + 1.4 * size, py);
    context.ellipse(px, py, 1.4 * size, size, 0, 0, 2 * Math.PI);
  }
  context.globalAlpha = 0.45;
  context.fillStyle = cssColor(palette.speck);
  // Filling all stones as one path keeps overlapping ones from looking darker.
  context.fill();
  context.globalAlpha = 1;
}

/** Paints each stretch of the same surface in its own style. */
export function paintCrust(
  context: Context,
  run: GroundRun,
  palette: Palette,
  kindAt: (x: number) => SurfaceKind | null,
): void {
  const kindOf = (at: number) => kindAt(run.startX + at * SAMPLE_METRES);
  context.lineJoin = "round";
  let first = run.first;
  let kind = kindOf(first);
  for (let at = first + 1; at <= run.last; at++) {
    const next = kindOf(at);
    // The last sample closes the stretch even if the surface doesn't change. Neighbours share
    // their border sample and so meet without a gap: mud up to sample 19 and sand from 20 are
    // painted as 0 to 20 and 20 onwards.
    if (next === kind && at < run.last) continue;
    paintStretch(context, { ...run, first, last: at }, palette, kind);
    first = at;
    kind = next;
  }
}

function paintStretch(
  context: Context,
  run: GroundRun,
  palette: Palette,
  kind: SurfaceKind | null,
): void {
  const { crust, thick, rim } = surfaceLook(palette, kind);
  const { scale } = run;
  if (kind === "water") {
    // A negative depth lies above the ground. This band reaches from 0.1 metres below it to 0.22
    // above, and the rim follows its upper edge.
    stroke(context, run, -0.06, 0.32 * scale, cssColor(crust), 0.9);
    stroke(context, run, -0.22, Math.max(1.5, 0.07 * scale), cssColor(rim));
    return;
  }
  // Centred at half its thickness, so the upper edge meets the surface: mud with 0.34 is centred
  // at 0.17 and covers 0 to 0.34.
  stroke(context, run, thick / 2, thick * scale, cssColor(crust));
  const rimWidth = (kind === "ice" ? 0.09 : 0.06) * scale;
  // The minimum keeps the rim visible at small scales: at 20 pixels per metre, 0.06 would be only
  // 1.2 pixels.
  stroke(context, run, 0, Math.max(1.5, rimWidth), cssColor(rim));
  DETAILS[kind ?? "plain"](context, run, palette);
}

/** Draws a line along the ground, `depth` metres below the surface. */
function stroke(
  context: Context,
  run: GroundRun,
  depth: number,
  width: number,
  style: string,
  alpha = 1,
): void {
  context.beginPath();
  for (let at = run.first; at <= run.last; at++) {
    const [x, y] = [xOf(run, at), yOf(run, run.heights[at]! - depth)];
    if (at === run.first) context.moveTo(x, y);
    else context.lineTo(x, y);
  }
  draw(context, width, style, alpha);
}

function draw(context: Context, width: number, style: string, alpha = 1): void {
  context.globalAlpha = alpha;
  context.lineWidth = width;
  context.strokeStyle = style;
  context.stroke();
  context.globalAlpha = 1;
}

type Details = (context: Context, run: GroundRun, palette: Palette) => void;

const DETAILS: Readonly<Record<Exclude<SurfaceKind, "water"> | "plain", Details>> = {
  plain(context, run, { blade, blades }) {
    const { scale } = run;
    context.beginPath();
    each(run, 1, (px, py, x) => {
      // `blades` is the share of samples with grass, since the noise is spread over 0 to 1.
      if (hashNoise(5.3 * x) >= blades) return;
      context.moveTo(px, py);
      const lean = (hashNoise(4.1 * x) - 0.5) * 0.12 * scale;
      context.lineTo(px + lean, py - (0.12 + 0.22 * hashNoise(2.9 * x)) * scale);
    });
    draw(context, Math.max(1, 0.045 * scale), cssColor(blade));
  },
  mud(context, run) {
    const { scale } = run;
    // Puddles are at least 1.4 metres apart, and about 30% are left out. Each is painted at once,
    // so that its glint lies on top.
    each(run, 14, (px, py, x) => {
      if (hashNoise(5.3 * x) >= 0.7) return;
      ellipse(context, px, py + 0.02 * scale, 0.4 * scale, 0.06 * scale, "#2b2014", 0.8);
      const glint = [px - 0.12 * scale, py + 0.01 * scale] as const;
      ellipse(context, ...glint, 0.1 * scale, 0.02 * scale, GAME_COLORS.tileIvory, 0.55);
    });
  },
  sand(context, run) {
    const { scale } = run;
    context.beginPath();
    each(run, 5, (px, py, x) => {
      const y = py + (0.12 + 0.1 * hashNoise(5.3 * x)) * scale;
      context.moveTo(px - 0.18 * scale, y);
      context.quadraticCurveTo(px, y - 0.06 * scale, px + 0.18 * scale, y);
    });
    draw(context, Math.max(1, 0.035 * scale), GAME_COLORS.brass, 0.8);
  },
  ice(context, run) {
    const { scale } = run;
    context.beginPath();
    each(run, 11, (px, py) => {
      context.moveTo(px - 0.08 * scale, py + 0.16 * scale);
      context.lineTo(px + 0.1 * scale, py + 0.04 * scale);
    });
    draw(context, Math.max(1, 0.04 * scale), GAME_COLORS.tileIvory, 0.6);
  },
  boost(context, run) {
    const { scale } = run;
    context.beginPath();
    each(run, 9, (px, py) => {
      // An arrowhead pointing forwards, floating 0.06 to 0.42 metres above the ground.
      context.moveTo(px - 0.14 * scale, py - 0.42 * scale);
      context.lineTo(px + 0.12 * scale, py - 0.24 * scale);
      context.lineTo(px - 0.14 * scale, py - 0.06 * scale);
      context.lineTo(px - 0.02 * scale, py - 0.24 * scale);
      context.closePath();
    });
    context.fillStyle = cssColor(color("action"));
    context.fill();
    // `fill` keeps the path, so the same arrows get their outline here.
    draw(context, Math.max(1, 0.03 * scale), GAME_COLORS.actionEdge);
  },
};

/**
 * Calls `mark` at every `period`th sample. Counts from the start of the course, so that patterns
 * continue across chunks.
 */
function each(run: GroundRun, period: number, mark: (px: number, py: number, x: number) => void) {
  for (let at = run.first; at <= run.last; at++) {
    const x = run.startX + at * SAMPLE_METRES;
    if (indexOf(x) % period === 0) mark(xOf(run, at), yOf(run, run.heights[at]!), x);
  }
}

function ellipse(
  context: Context,
  x: number,
  y: number,
  rx: number,
  ry: number,
  style: string,
  alpha: number,
): void {
  context.globalAlpha = alpha;
  context.fillStyle = style;
  context.beginPath();
  context.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  context.fill();
  context.globalAlpha = 1;
}

/**
 * Number of the sample on the whole course: -0.25 gives 0 and 1.15 gives 14. Rounding removes the
 * small errors of adding up decimals, which would otherwise break the `%` tests.
 */
const indexOf = (x: number) => Math.round((x + 0.25) / SAMPLE_METRES);
const xOf = ({ scale }: GroundRun, at: number) => at * SAMPLE_METRES * scale;
/**
 * Flips the axis, because heights grow upwards and pixels downwards: with `top` 12 and `scale` 40,
 * a height of 9.5 lies at pixel 100.
 */
const yOf = ({ top, scale }: GroundRun, height: number) => (top - height) * scale;
