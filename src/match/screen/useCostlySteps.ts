import { useState } from "react";

/** Steps that may cost the player a game: each asks first where it does. */
export interface CostlySteps<Step extends string> {
  /** The step that the player is asked about. */
  question: Step | null;
  /** Does it, or asks first. */
  take(step: Step): void;
  answer(agreed: boolean): void;
}

export function useCostlySteps<Step extends string>(
  acts: Record<Step, () => void>,
  costs: (step: Step) => boolean,
): CostlySteps<Step> {
  const [question, setQuestion] = useState<Step | null>(null);
  return {
    question,
    take(step) {
      if (costs(step)) setQuestion(step);
      else acts[step]();
    },
    answer(agreed) {
      setQuestion(null);
      if (agreed && question) acts[question]();
    },
  };
}
