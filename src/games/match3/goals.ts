import { FIVE_BONUS, pointsOf } from "./board";
import type { CascadeStep } from "./cascade";

/** A run after a swap, and what the swap set off. */
interface RunMoment {
  points: number;
  moves: number;
  steps: readonly CascadeStep[];
}

export type GoalId = keyof typeof CONDITIONS;

/** The goals of whoever plays alone. Each is reached once, and stays so in later runs. */
export interface GoalProgress {
  done: GoalId[];
  total: number;
  /** Those that the last swap has reached. */
  fresh: GoalId[];
}

const CONDITIONS = {
  tripleChain: ({ steps }: RunMoment) => steps.some(({ multiplier }) => multiplier === 3),
  fiveInLine: ({ steps }: RunMoment) => steps.some((step) => bonusOf(step) >= FIVE_BONUS),
  points1000: ({ points }: RunMoment) => points >= 1000,
  swift500: ({ points, moves }: RunMoment) => points >= 500 && moves <= 15,
};

export const SOLO_GOALS = Object.keys(CONDITIONS) as readonly GoalId[];

/** The goals that this swap has reached and none before it. */
export function newGoals(moment: RunMoment, done: readonly GoalId[]): GoalId[] {
  return SOLO_GOALS.filter((goal) => !done.includes(goal) && CONDITIONS[goal](moment));
}

/** What a step brought beyond its gems. */
function bonusOf({ points, multiplier, removed }: CascadeStep): number {
  return points / multiplier - pointsOf({ removed, bonus: 0 });
}
