import { isqrt } from "../rolling/bodies";
import { type BallPosition, type CueTableSpec, PLACE_STEP } from "./tablePhysics";

export type PlaceMove = { type: "place"; x: number; y: number };

/**
 * All allowed places for the cue ball, numbered row by row. They are computed on demand: an empty
 * table has about 250,000.
 */
export interface PlacementGrid {
  count: number;
  at(index: number): PlaceMove;
  /** Returns null if the cue ball may not be placed there. */
  indexOf(x: unknown, y: unknown): number | null;
}

/** Adjacent places in one row. `end` is the number of places up to the end of this run. */
interface Run {
  end: number;
  y: number;
  x: number;
  lastX: number;
}

/** Covers the rows from `minY` to `maxY`. `rowBounds` limits x within a row. */
export function placementGrid(
  table: CueTableSpec,
  balls: readonly BallPosition[],
  minY: number,
  maxY: number,
  rowBounds?: (y: number) => readonly [lowX: number, highX: number],
): PlacementGrid {
  const { width, height, radius } = table;
  const obstacles = obstaclesOn(table, balls);
  const runs: Run[] = [];
  let count = 0;
  const lastRow = Math.min(maxY, height - radius);
  const firstRow = Math.ceil(Math.max(minY, radius) / PLACE_STEP) * PLACE_STEP;
  for (let y = firstRow; y <= lastRow; y += PLACE_STEP) {
    const [low, high] = rowBounds?.(y) ?? [radius, width - radius];
    let column = Math.ceil(Math.max(radius, low) / PLACE_STEP);
    const last = Math.floor(Math.min(width - radius, high) / PLACE_STEP);
    for (const [from, to] of [...blockedColumns(obstacles, y), [last + 1, last + 1] as const]) {
      const end = Math.min(last, from - 1);
      if (end >= column) {
        count += end - column + 1;
        runs.push({ end: count, y, x: column * PLACE_STEP, lastX: end * PLACE_STEP });
      }
      column = Math.max(column, to + 1);
      if (column > last) break;
    }
  }

  return {
    count,
    at(index) {
      if (!Number.isSafeInteger(index) || index < 0 || index >= count) {
        throw new RangeError("Invalid cue-ball placement index");
      }
      const { end, y, lastX } = runs[firstRunAfter(index)]!;
      return { type: "place", x: lastX - (end - index - 1) * PLACE_STEP, y };
    },
    indexOf(x, y) {
      if (!Number.isInteger(x) || (x as number) % PLACE_STEP !== 0) return null;
      const run = runs.find((each) => each.y === y && (x as number) <= each.lastX);
      if (!run || (x as number) < run.x) return null;
      return run.end - 1 - (run.lastX - (x as number)) / PLACE_STEP;
    },
  };

  function firstRunAfter(index: number): number {
    let low = 0;
    let high = runs.length - 1;
    while (low < high) {
      const middle = (low + high) >> 1;
      if (runs[middle]!.end > index) high = middle;
      else low = middle + 1;
    }
    return low;
  }
}

interface Obstacle {
  x: number;
  y: number;
  /** Places up to this squared distance are blocked. */
  limit: number;
}

/** Touching a ball is allowed, touching the edge of a pocket isn't. */
function obstaclesOn(
  { radius, pocketRadius, pockets }: CueTableSpec,
  balls: readonly BallPosition[],
): Obstacle[] {
  return [
    ...pockets.map(([x, y]) => ({ x, y, limit: pocketRadius ** 2 })),
    ...balls.filter(([id]) => id !== 0).map(([, x, y]) => ({ x, y, limit: (2 * radius) ** 2 - 1 })),
  ];
}

function blockedColumns(obstacles: readonly Obstacle[], y: number): [from: number, to: number][] {
  return obstacles
    .flatMap((obstacle): [number, number][] => {
      const room = obstacle.limit - (y - obstacle.y) ** 2;
      if (room < 0) return [];
      const half = isqrt(room);
      const from = Math.ceil((obstacle.x - half) / PLACE_STEP);
      return [[from, Math.floor((obstacle.x + half) / PLACE_STEP)]];
    })
    .sort(([one], [other]) => one - other);
}
