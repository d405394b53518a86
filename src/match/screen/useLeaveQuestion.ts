/*
 * Wraps a table's exits so that they ask first while `costs()` is true and leave at once
 * otherwise. Going back passes through the same `ask`. The wanted way stays in state until
 * `answer` clears it and, if the player agreed, runs the exit.
 */
import { useState } from "react";
import { useBackQuestion } from "@/navigation/backQuestion";
import type { TableExits } from "./tableExits";

export interface LeaveQuestion {
  open: boolean;
  answer(agreed: boolean): void;
}

/** The ways away from a table, which ask first where leaving costs the game. */
export function useLeaveQuestion(
  exits: TableExits,
  costs: () => boolean,
): { exits: TableExits; question: LeaveQuestion } {
  const [way, setWay] = useState<keyof TableExits | null>(null);
  // Returns true if the step is now held back by the question.
  function ask(wanted: keyof TableExits): boolean {
    if (!costs()) return false;
    setWay(wanted);
    return true;
  }
  useBackQuestion(() => ask("exit"));
  const through = (wanted: keyof TableExits) => () => void (ask(wanted) || exits[wanted]());
  return {
    exits: {
      exit: through("exit"),
      changeGame: through("changeGame"),
      signUp: through("signUp"),
    },
    question: {
      open: way !== null,
      answer(agreed) {
        setWay(null);
        // `way` still has this render's value after `setWay(null)`. The call uses the original
        // exits, because the wrapped ones would ask again.
        if (agreed && way) exits[way]();
      },
    },
  };
}
