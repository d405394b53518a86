import { FIVE_BONUS, pointsOf } from "./board";
import type { CascadeStep } from "./cascade";

/** A solo run after a swap; `steps` belong to this swap only. */
interface RunMoment {
  points: number;
  moves: number;
  steps: readonly CascadeStep[];
}

export type GoalId = keyof typeof CONDITIONS;

/** Goals of solo runs. Reached goals carry over to later runs. */
export interface GoalProgress {
  done: GoalId[];
  total: number;
  /** Reached by the last swap. */
  fresh: GoalId[];
}

const CONDITIONS = {
  tripleChain: ({ steps }: RunMoment) => steps.some(({ multiplier }) => multiplier === 3),
  fiveInLine: ({ steps }: RunMoment) => steps.some((step) => bonusOf(step) >= FIVE_BONUS),
  points1000: ({ points }: RunMoment) => points >= 1000,
  swift500: ({ points, moves }: RunMoment) => points >= 500 && moves <= 15,
};

export const SOLO_GOALS = Object.keys(CONDITIONS) as readonly GoalId[];

export function newGoals(moment: RunMoment, done: readonly GoalId[]): GoalId[] {
  return SOLO_GOALS.filter((goal) => !done.includes(goal) && CONDITIONS[goal](moment));
}

/** The points for long lines. */
function bonusOf({ points, multiplier, removed }: CascadeStep): number {
  return points / multiplier - pointsOf({ removed, bonus: 0 });
}
