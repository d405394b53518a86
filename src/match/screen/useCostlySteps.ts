import { useState } from "react";

/** Asks for confirmation before steps that would lose the player's game. */
export interface CostlySteps<Step extends string> {
  /** The step that waits for the player's answer. */
  question: Step | null;
  /** Runs the step, or asks first. */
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
