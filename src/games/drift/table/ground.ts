/*
 * Draws the surroundings of the race: ground strips, road, finish line and roadside props. Each
 * function works out its positions anew from the distance in view, and screenX and screenY turn
 * them into places on the screen. Later stamps cover earlier ones, so the ground has to come first
 * and the road next. The functions share two sample objects that sampleRoad overwrites, so a value
 * must be used before the next sample goes into the same object.
 */
import { mixColors } from "@/runtime/scene/mixColors";
import type { Stamps } from "@/runtime/scene/stamps";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { environmentAt, FINISH_DISTANCE, hashUnit, sampleRoad } from "../road";
import type { DriftState } from "../state";
import type { Mark } from "./marks";
import { type DriftView, scaled, screenX, screenY, seenRoad, WIDTH } from "./view";

/** Pine valley, desert sunset, blue evening. */
const GROUNDS = [SEAT_PALETTE[2].dark, GAME_COLORS.boardDark, SEAT_PALETTE[1].dark].map(
  hexColorToInt,
);
const [ROAD, EDGE, IVORY, DARK] = [
  GAME_COLORS.frameInner,
  GAME_COLORS.boardLight,
  GAME_COLORS.tileIvory,
  GAME_COLORS.frameShadow,
].map(hexColorToInt) as [number, number, number, number];

const BAND = 48;
/** Length of the strips where landscapes fade. */
const FADE_BAND = 8;
const ROW = 20;
/** Closes the gaps between road pieces on the outside of the tightest bend. */
const OVERLAP = 9;
/**
 * Measured from the centre line to an edge; the finish line uses it too, so that it spans the road
 * exactly.
 */
const HALF_ROAD = 86;
const DASHES = { every: 46, length: 18 };
/**
 * The 21 rows run from 5 rows behind the view's distance to 15 ahead of it.
 */
const PROPS = { every: 80, rows: 21 };
/** By landscape. */
const PROP_SETS: readonly (readonly Mark[])[] = [
  ["prop0", "prop1", "prop2"],
  ["prop3", "prop4", "prop5"],
  ["prop0", "prop5", "prop2"],
];

/**
 * Reused for every sample, which saves making new objects in each frame.
 */
const road = { center: 0, curvature: 0 };
const next = { center: 0, curvature: 0 };

export function putGround(stamps: Stamps<Mark>, view: DriftView, state: DriftState): void {
  const { seed, environment } = state;
  const [from, to] = seenRoad(view);
  // Starts on a multiple of BAND at or before the visible part: 100 gives 96.
  for (let at = Math.floor(from / BAND) * BAND; at < to; ) {
    const { from: here, to: after, blend } = environmentAt(at, environment);
    // The start of the next band is checked as well, so a band in which a fade begins is already
    // cut into short strips. One band of 48 then takes six strips of 8, and the colour changes in
    // small steps.
    const isFading = blend > 0 || environmentAt(at + BAND, environment).blend > 0;
    const length = isFading ? FADE_BAND : BAND;
    const tint = mixColors(GROUNDS[here]!, GROUNDS[after]!, 100 * blend);
    const y = screenY(view, at + length / 2);
    // The extra 1.5 makes neighbouring strips overlap, so no gap shows between them.
    stamps.put("bar", WIDTH / 2, y, WIDTH + 8, scaled(length) + 1.5, tint);
    at += length;
  }
  for (let speckle = Math.floor(from / 65); speckle < to / 65; speckle++) {
    // The hash depends on the number of the speckle, so a speckle keeps its place while the view
    // moves. A hash of 0.5 puts it at 0 with a width of 28.
    const x = screenX(view, (2 * hashUnit(seed, speckle + 4000) - 1) * 250);
    const width = 17 + 22 * hashUnit(seed, speckle + 5000);
    stamps.put("dot", x, screenY(view, 65 * speckle), width, 5, IVORY, 0.1);
  }
}

export function putRoad(stamps: Stamps<Mark>, view: DriftView, seed: number): void {
  const [from, to] = seenRoad(view);
  // Pieces start at fixed multiples of ROW, so the bends are sampled at the same points however
  // far the view has moved.
  const first = Math.floor(from / ROW) * ROW;
  const length = scaled(ROW) + OVERLAP;
  // Draw the whole road before its edges, so that no piece covers the edge of the previous one.
  for (const layer of ["road", "edges"] as const) {
    // The previous layer has moved this sample to the far end of the road, so each layer starts
    // again from the first piece.
    sampleRoad(seed, first, road);
    for (let at = first; at < to; at += ROW) {
      sampleRoad(seed, at + ROW, next);
      // Angle away from straight ahead: a shift of 10 over a row of 20 gives about 0.46 radians.
      const turn = Math.atan2(next.center - road.center, ROW);
      const x = screenX(view, (road.center + next.center) / 2);
      const y = screenY(view, at + ROW / 2);
      const half = scaled(HALF_ROAD);
      if (layer === "road") {
        stamps.put("bar", x, y, 2 * half, length, ROAD, 1, turn);
      } else {
        // The edges lie at right angles to the piece. On a turn to the right, the right edge moves
        // down and the left edge up by the same amount.
        const [aside, up] = [half * Math.cos(turn), half * Math.sin(turn)];
        stamps.put("bar", x - aside, y - up, 4, length, EDGE, 0.95, turn);
        stamps.put("bar", x + aside, y + up, 4, length, EDGE, 0.95, turn);
      }
      // The end of this piece is the start of the next one, so each piece needs just one new
      // sample.
      road.center = next.center;
    }
  }
  for (let at = Math.floor(from / DASHES.every) * DASHES.every; at < to; at += DASHES.every) {
    sampleRoad(seed, at, road);
    sampleRoad(seed, at + DASHES.length, next);
    const turn = Math.atan2(next.center - road.center, DASHES.length);
    const x = screenX(view, (road.center + next.center) / 2);
    const y = screenY(view, at + DASHES.length / 2);
    stamps.put("bar", x, y, 2.5, scaled(DASHES.length), IVORY, 0.35, turn);
  }
}

export function putFinish(stamps: Stamps<Mark>, view: DriftView, seed: number): void {
  const y = screenY(view, FINISH_DISTANCE);
  if (y < -40 || y > view.height + 40) return;
  const left = screenX(view, sampleRoad(seed, FINISH_DISTANCE, road).center - HALF_ROAD);
  const width = scaled(2 * HALF_ROAD) / 12;
  // Two rows of 12 cells. Cell 13 is column 1 in row 1; the sum of 2 is even, so it is ivory.
  for (let cell = 0; cell < 24; cell++) {
    const [column, row] = [cell % 12, Math.floor(cell / 12)];
    const tint = (column + row) % 2 === 0 ? IVORY : DARK;
    stamps.put("bar", left + (column + 0.5) * width, y + 5 - 10 * row, width + 0.5, 10, tint);
  }
}

export function putProps(stamps: Stamps<Mark>, view: DriftView, state: DriftState): void {
  const { seed, environment } = state;
  const firstRow = Math.floor(view.distance / PROPS.every) - 5;
  for (let row = firstRow; row < firstRow + PROPS.rows; row++) {
    const at = PROPS.every * row + 30 * hashUnit(seed, row + 6000);
    const y = screenY(view, at);
    if (y < -80 || y > view.height + 80) continue;
    const { from, to, blend } = environmentAt(at, environment);
    // Rows are negative near the start, and without Math.abs the remainder could be negative and
    // miss the set.
    const kind = Math.abs(row) % 3;
    const { center } = sampleRoad(seed, at, road);
    for (const side of [-1, 1]) {
      // The least distance of 116 keeps the middle of a prop 30 units outside the road edge.
      const aside = 116 + 85 * hashUnit(seed, row + side + 7000);
      const x = screenX(view, center + side * aside);
      const put = (landscape: number, alpha: number) => {
        const mark = PROP_SETS[landscape]![kind]!;
        const size = mark === "prop2" ? 55 : 48;
        if (alpha > 0) stamps.put(mark, x, y, size, size, undefined, alpha);
      };
      // During a fade both landscapes put a prop on the same spot, and their alphas add up to 1.
      // Outside a fade the second one has alpha 0 and is skipped.
      put(from, 1 - blend);
      put(to, blend);
    }
  }
}
