import type { OpeningSuggestion } from "../../cue/table/aiming";
import { aimOf } from "../../cue/tablePhysics";
import { FOOT_SPOT } from "../opening";
import { poolTable } from "../poolTable";
import type { PoolState } from "../state";

/** Good breaks: where the cue ball starts, how far beside the foot spot it aims, and the power. */
const BREAKS: readonly (readonly [x: number, y: number, beside: number, power: number])[] = [
  [6000, 60000, 1050, 95],
  [4500, 58500, -1050, 95],
  [4500, 55000, -900, 90],
  [4500, 60000, 1050, 100],
  [6000, 55000, -450, 100],
  [11000, 55000, -1050, 90],
  [6000, 55000, -900, 90],
  [9500, 55000, -1050, 95],
  [9500, 58500, -1050, 85],
  [12200, 55000, 1050, 100],
  [14500, 58500, 750, 100],
  [14500, 60000, 750, 100],
];

/** Selects a good break by its number. Each of them also exists mirrored. */
export function poolOpening(
  { phase, breaking }: PoolState,
  number: number,
): OpeningSuggestion | null {
  if (!breaking || phase !== "place") return null;
  const isMirrored = Math.floor(number / BREAKS.length) % 2 === 1;
  const mirrored = (x: number) => (isMirrored ? poolTable.width - x : x);
  const [fromLeft, y, beside, power] = BREAKS[number % BREAKS.length]!;
  const x = mirrored(fromLeft);
  const aim = aimOf(mirrored(FOOT_SPOT.x + beside) - x, FOOT_SPOT.y - y);
  return { spot: [x, y], aim, power };
}
