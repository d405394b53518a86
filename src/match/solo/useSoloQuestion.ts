import { useState } from "react";
import { useBackQuestion } from "@/navigation/backQuestion";
import type { ShownRun } from "./useSoloTable";

/** What the screen asks before it does it. */
export type SoloQuestion = "leave" | "newGame" | "switchDaily";

/** The steps that may cost the player a run: each asks first where it does. */
export interface SoloSteps {
  /** The question on show. */
  question: SoloQuestion | null;
  answer(agreed: boolean): void;
  leave(): void;
  newGame(): void;
  switchDaily(): void;
}

export function useSoloQuestion(run: ShownRun, goAway: () => void): SoloSteps {
  const [question, setQuestion] = useState<SoloQuestion | null>(null);
  const { view, table, date } = run;
  const isReady = view.status === "ready";
  const acts = { leave: goAway, newGame: run.startAnew, switchDaily: run.switchDaily };

  function askIf(costs: boolean, step: SoloQuestion): void {
    if (costs) setQuestion(step);
    else acts[step]();
  }

  function leave(): void {
    const costs = isReady && view.resumable;
    if (costs) table?.pause();
    askIf(costs, "leave");
  }
  useBackQuestion(() => {
    const costs = isReady && view.resumable && view.save === "unavailable";
    if (costs) leave();
    return costs;
  });

  return {
    question,
    answer(agreed) {
      setQuestion(null);
      if (agreed && question) acts[question]();
      // What the player cannot pause must not stay paused.
      else if (!view.pausable) table?.resume();
    },
    leave,
    newGame() {
      // The puzzle of the day is played once; only a save that cannot be used is replaced.
      if (date !== null && view.status !== "invalid") return;
      askIf(view.status === "invalid" || view.resumable, "newGame");
    },
    switchDaily: () => askIf(isReady && view.save === "unavailable", "switchDaily"),
  };
}
