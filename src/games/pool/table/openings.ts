import { aimOf } from "../../cue/approach";
import type { OpeningSuggestion } from "../../cue/table/aiming";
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
const PRACTICE_BREAKS: readonly (readonly [beside: number, power: number])[] = [
  [200, 94],
  [875, 97],
  [600, 97],
  [1050, 87],
  [600, 98],
  [875, 100],
  [1125, 99],
];

/** Selects a good break by its number. Each of them also exists mirrored. */
export function poolOpening(
  { phase, breaking, balls }: PoolState,
  number: number,
  isPractice: boolean,
): OpeningSuggestion | null {
  if (!breaking) return null;
  const breaks = isPractice ? PRACTICE_BREAKS : BREAKS;
  const isMirrored = Math.floor(number / breaks.length) % 2 === 1;
  const aimFrom = (x: number, y: number, beside: number) =>
    aimOf(FOOT_SPOT.x + (isMirrored ? -beside : beside) - x, FOOT_SPOT.y - y);
  if (isPractice) {
    const white = balls.find(([id]) => id === 0);
    if (phase !== "break" || !white) return null;
    const [beside, power] = PRACTICE_BREAKS[number % breaks.length]!;
    return { aim: aimFrom(white[1], white[2], beside), power };
  }
  if (phase !== "place") return null;
  const [fromLeft, y, beside, power] = BREAKS[number % breaks.length]!;
  const x = isMirrored ? poolTable.width - fromLeft : fromLeft;
  return { spot: [x, y], aim: aimFrom(x, y, beside), power };
}
