import type { Spot } from "@/runtime/grid/spots";
import { EDGES, indexOf, NEIGHBOURS, type Seat } from "../board";
import type { HexState } from "../rules";

/** The animation of the winning chain: two paths from the last stone, one to each edge. */
export interface ChainWalk {
  first: readonly number[];
  second: readonly number[];
  steps: number;
  stepMs: number;
}

const STEP_MS = 70;
/** Longer chains take shorter steps. */
const MAX_MS = 840;

export function chainWalk({ winningChain, lastMove }: HexState): ChainWalk | null {
  if (winningChain.length === 0 || !lastMove) return null;
  const cells = new Set(winningChain.map(([row, col]) => indexOf({ row, col })));
  const { near, far } = EDGES[lastMove.seat as Seat]!;
  const first = pathTo(cells, lastMove, near);
  const second = pathTo(cells, lastMove, far);
  const steps = Math.max(first.length, second.length) - 1;
  return { first, second, steps, stepMs: steps === 0 ? 0 : Math.min(STEP_MS, MAX_MS / steps) };
}

/** The shortest path within the chain. */
function pathTo(cells: ReadonlySet<number>, start: Spot, edge: readonly number[]): number[] {
  const from = indexOf(start);
  const ways = new Map<number, readonly number[]>([[from, [from]]]);
  for (const [cell, way] of ways) {
    if (edge.includes(cell)) return [...way];
    for (const next of NEIGHBOURS[cell]!) {
      if (cells.has(next) && !ways.has(next)) ways.set(next, [...way, next]);
    }
  }
  return [from];
}
