import { isqrt } from "../rolling/bodies";
import { type BallPosition, type CueTableSpec, PLACE_STEP } from "./approach";

/** Puts the cue ball somewhere. */
export type PlaceMove = { type: "place"; x: number; y: number };

/**
 * Every place where the cue ball may be put, numbered row by row without listing them: an empty table
 * has a quarter of a million.
 */
export interface PlacementGrid {
  count: number;
  at(index: number): PlaceMove;
  /** Null for a point where it may not be put. */
  indexOf(x: unknown, y: unknown): number | null;
}

/** Places side by side in one row; `end` counts all up to its last one. */
interface Run {
  end: number;
  y: number;
  x: number;
  lastX: number;
}

/** The places between two rows; `rowBounds` narrows each of them. */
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
  /** A place whose squared distance is no greater is blocked. */
  limit: number;
}

/** Touching a ball is allowed, lying on the rim of a pocket is not. */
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
