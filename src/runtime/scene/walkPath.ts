import type { Engine } from "@/runtime/engine/engine";
import { isMotionReduced, tweenTo } from "./motion";
import { isOpen } from "./sceneEnd";

interface Point {
  x: number;
  y: number;
}

export interface WalkOptions {
  /** For every step, or as a function of the step's index. */
  ms: number | ((step: number) => number);
  /** The piece's scale at the start of each step, as if it hopped; for example 1.15. */
  hop?: number;
  /** Called when a step starts, to play its sound. */
  onStep?(step: number): void;
}

/**
 * Moves a piece from its position along these points. Resolves like `tweenTo`.
 *
 *     await walkPath(this, pawn, squares.map(centreOf), { ms: 130, hop: 1.15 });
 */
export function walkPath(
  scene: Engine.Scene,
  piece: Point & { scale: number },
  path: readonly Point[],
  { ms, hop = 1, onStep }: WalkOptions,
): Promise<boolean> {
  const goal = path.at(-1);
  if (!goal) return Promise.resolve(isOpen(scene));
  const { scale } = piece;
  const points = [{ x: piece.x, y: piece.y }, ...path];
  const times = path.map((_, step) => (typeof ms === "number" ? ms : ms(step)));
  const total = sum(times);
  const still = isMotionReduced(scene);
  let begun = -1;

  const place = (share: number) => {
    if (still) return;
    const { step, part } = stepAt(times, share * total);
    while (begun < step) {
      begun += 1;
      onStep?.(begun);
    }
    const [from, to] = [points[step]!, points[step + 1]!];
    const eased = (1 - Math.cos(part * Math.PI)) / 2;
    piece.x = from.x + (to.x - from.x) * eased;
    piece.y = from.y + (to.y - from.y) * eased;
    piece.scale = scale * (hop + (1 - hop) * part);
  };
  const end = { x: goal.x, y: goal.y, scale };
  return tweenTo(scene, piece, end, { ms: total, ease: "Linear", onFrame: place });
}

/** The step at this time, and its progress from 0 to 1. */
function stepAt(times: readonly number[], time: number): { step: number; part: number } {
  let begin = 0;
  for (const [step, ms] of times.entries()) {
    if (time < begin + ms) return { step, part: (time - begin) / ms };
    begin += ms;
  }
  return { step: times.length - 1, part: 1 };
}

function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
