import type { Engine } from "@/runtime/engine/engine";
import { floorAt, type HillCourse, surfaceAt, terrainAt } from "../../course";
import type { Marks } from "./lines";
import { PALETTES, type Palette } from "./palette";
import { type GroundRun, paintCrust, paintSpecks, paintStrata, SAMPLE_METRES } from "./soil";
import { leftEdge, rightEdge, toX, toY, type View } from "./view";

/*
 * The ground is painted in chunks of 10 m, which are kept while they are visible. The next chunk is
 * painted ahead of time, one layer per frame, because cheap phones can't paint a whole chunk in one
 * frame.
 */

const CHUNK_METRES = 10;
const MARGIN_METRES = 0.25;
const SAMPLES = Math.round((CHUNK_METRES + 2 * MARGIN_METRES) / SAMPLE_METRES) + 1;
const MAX_PIXELS_A_METRE = 30;
const CANVAS_WIDTH = Math.ceil((CHUNK_METRES + 2 * MARGIN_METRES) * MAX_PIXELS_A_METRE);
/** High enough for the steepest slopes. */
const CANVAS_HEIGHT = 352;
const HEADROOM_METRES = 1.4;
const DEPTH_METRES = 5;
/** The lowest zoom shows 40 m. */
const SLOTS = 7;
/** How far outside the view the next chunk is started. */
const AHEAD_METRES = 8;

interface GroundChunk {
  context: CanvasRenderingContext2D;
  source: Engine.Textures.TextureSource;
  image: Engine.GameObjects.Image;
  index: number;
  courseId: number;
  /** Height of the image's upper edge in metres, and its pixels per metre. */
  top: number;
  scale: number;
  heights: Float32Array;
  /** Remaining steps of painting. */
  left: (() => void)[];
}

export interface Ground {
  paint(view: View, course: HillCourse): void;
}

/** `deep` is drawn below the chunks. */
export function createGround(scene: Engine.Scene, deep: Marks): Ground {
  const chunks = Array.from({ length: SLOTS }, (_, slot) => createChunk(scene, slot));

  function chunkFor(index: number, course: HillCourse): GroundChunk {
    const chunk = chunks[((index % SLOTS) + SLOTS) % SLOTS]!;
    if (chunk.index !== index || chunk.courseId !== course.id) begin(chunk, course, index);
    return chunk;
  }

  return {
    paint(view, course) {
      const palette = PALETTES[course.environment];
      const [left, right] = [leftEdge(view), rightEdge(view)];
      paintDeep(deep, view, course, palette, left, right);
      for (const { image } of chunks) image.visible = false;
      const first = Math.floor((left - MARGIN_METRES) / CHUNK_METRES);
      const last = Math.floor((right + MARGIN_METRES) / CHUNK_METRES);
      let isBusy = false;
      for (let index = first; index <= last; index++) {
        const chunk = chunkFor(index, course);
        for (const step of chunk.left.splice(0)) {
          step();
          isBusy = true;
        }
        show(chunk, view);
      }
      const next = last + 1;
      const isNear = next * CHUNK_METRES - MARGIN_METRES <= right + AHEAD_METRES;
      if (isBusy || !isNear || next - first >= SLOTS) return;
      chunkFor(next, course).left.shift()?.();
    },
  };
}

function createChunk(scene: Engine.Scene, slot: number): GroundChunk {
  const key = `hill-ground-${slot}`;
  const canvas = document.createElement("canvas");
  canvas.width = CANVAS_WIDTH;
  canvas.height = CANVAS_HEIGHT;
  const texture = scene.textures.exists(key)
    ? scene.textures.get(key)
    : scene.textures.addImage(key, canvas as never)!;
  const source = texture.source[0]!;
  const painted = source.image as HTMLCanvasElement;
  return {
    // Keeps the canvas in main memory, because its pixels are uploaded to the GPU after each
    // change.
    context: painted.getContext("2d", { willReadFrequently: true })!,
    source,
    image: scene.add.image(0, 0, key).setOrigin(0).setDepth(3.5).setVisible(false),
    index: Number.NaN,
    courseId: -1,
    top: 0,
    scale: MAX_PIXELS_A_METRE,
    heights: new Float32Array(SAMPLES),
    left: [],
  };
}

const startOf = (index: number) => index * CHUNK_METRES - MARGIN_METRES;

function begin(chunk: GroundChunk, course: HillCourse, index: number): void {
  const { context, source, heights } = chunk;
  const startX = startOf(index);
  chunk.index = index;
  chunk.courseId = course.id;
  let [highest, lowest] = [-Infinity, Infinity];
  for (let at = 0; at < SAMPLES; at++) {
    const height = terrainAt(course, startX + at * SAMPLE_METRES, sample)?.height ?? Number.NaN;
    heights[at] = height;
    if (height > highest) highest = height;
    if (height < lowest) lowest = height;
  }
  const hasGround = highest >= lowest;
  chunk.top = hasGround ? highest + HEADROOM_METRES : 0;
  const tall = hasGround ? chunk.top - (lowest - DEPTH_METRES) : 1;
  chunk.scale = Math.min(MAX_PIXELS_A_METRE, CANVAS_HEIGHT / tall);
  const runs = runsOf(chunk, startX);
  const palette = PALETTES[course.environment];
  chunk.left = [
    () => {
      context.clearRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
      for (const run of runs) paintStrata(context, run, palette, CANVAS_HEIGHT);
    },
    () => {
      for (const run of runs) paintSpecks(context, run, palette);
    },
    () => {
      const kindAt = (x: number) => surfaceAt(course, x);
      for (const run of runs) paintCrust(context, run, palette, kindAt);
    },
    () => source.update(),
  ];
}

const sample = { height: 0, slope: 0 };

/** Splits the ground at gaps. */
function runsOf({ heights, top, scale }: GroundChunk, startX: number): GroundRun[] {
  const runs: GroundRun[] = [];
  let first = -1;
  for (let at = 0; at <= heights.length; at++) {
    const hasGround = at < heights.length && !Number.isNaN(heights[at]);
    if (hasGround && first < 0) first = at;
    if (hasGround || first < 0) continue;
    if (at - first > 1) runs.push({ heights, first, last: at - 1, startX, top, scale });
    first = -1;
  }
  return runs;
}

function show({ image, index, top, scale }: GroundChunk, view: View): void {
  image.visible = true;
  image.x = toX(view, startOf(index));
  image.y = toY(view, top);
  image.setScale(view.zoom / scale);
}

/**
 * Fills the area below the chunks with wide columns. Their rough upper edges are hidden by the
 * chunks.
 */
function paintDeep(
  deep: Marks,
  view: View,
  course: HillCourse,
  { strata }: Palette,
  left: number,
  right: number,
): void {
  const step = 32 / view.zoom;
  const bottom = view.height + 20;
  const width = step * view.zoom + 1;
  const tint = strata[strata.length - 1];
  let here = heightAt(course, Math.floor(left / step) * step);
  deep.begin();
  for (let x = Math.floor(left / step) * step; x < right; x += step) {
    const next = heightAt(course, x + step);
    const y = toY(view, Math.min(here, next) - 1);
    if (y < bottom) deep.put("line", toX(view, x), (y + bottom) / 2, width, bottom - y, tint);
    here = next;
  }
  deep.end();
}

/** The height of the ground, or of the bottom of a gap. */
function heightAt(course: HillCourse, x: number): number {
  return terrainAt(course, x, sample)?.height ?? floorAt(course, x);
}
