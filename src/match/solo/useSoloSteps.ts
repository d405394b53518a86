import { useBackQuestion } from "@/navigation/backQuestion";
import { type CostlySteps, useCostlySteps } from "../screen/useCostlySteps";
import type { ShownRun } from "./useSoloTable";

/** Steps that may lose the run, and so may ask first. */
export type SoloStep = "leave" | "newGame" | "switchDaily";

/** `canAsk` tells whether the dialog's code has loaded. */
export function useSoloSteps(
  run: ShownRun,
  goAway: () => void,
  canAsk: () => boolean,
): CostlySteps<SoloStep> {
  const { view, session, date } = run;
  const isReady = view.status === "ready";
  const isUnsaved = isReady && view.save === "unavailable";
  const costs: Record<SoloStep, boolean> = {
    leave: isReady && view.resumable,
    newGame:
      view.status === "invalid" || (view.resumable && (isUnsaved || !view.game?.freeRestart)),
    switchDaily: isUnsaved,
  };
  const acts = { leave: goAway, newGame: run.restart, switchDaily: run.switchDaily };
  const steps = useCostlySteps<SoloStep>(acts, (step) => costs[step]);

  function take(step: SoloStep): void {
    // While the question is still loading, a second press leaves: the player would be stuck.
    if (step === "leave" && steps.question === "leave" && !canAsk()) {
      goAway();
      return;
    }
    // A daily puzzle can't be restarted; only an unusable save is replaced.
    if (step === "newGame" && date !== null && view.status !== "invalid") return;
    if (step === "leave" && costs.leave) session?.pause();
    steps.take(step);
  }
  useBackQuestion(() => {
    const asks = isUnsaved && costs.leave;
    if (asks) take("leave");
    return asks;
  });

  return {
    question: steps.question,
    take,
    answer(agreed) {
      steps.answer(agreed);
      // `take` has paused the run, and without a pause button the player couldn't resume it.
      if (!agreed && !view.pausable) session?.resume();
    },
  };
}
