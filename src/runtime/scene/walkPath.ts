import type { Engine } from "@/runtime/engine/engine";
import { isStill, tweenTo } from "./motion";
import { isOpen } from "./sceneEnd";

interface Point {
  x: number;
  y: number;
}

export interface WalkOptions {
  /** For each step, or for the step with this index. */
  ms: number | ((step: number) => number);
  /** How much larger the piece is at the start of a step, as if it hopped: 1.15. */
  hop?: number;
  /** A step begins: the place for its sound. */
  onStep?(step: number): void;
}

/**
 * Takes a piece from where it stands along these points. Resolves as `tweenTo` does.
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
  const still = isStill(scene);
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

/** The step that runs at this time, and how much of it has passed. */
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
