import { useEffect, useEffectEvent } from "react";

const questions = new Set<() => boolean>();

/**
 * For screens where Back would lose something. `question` may ask the player first and return true.
 * If it returns false, Back navigates as usual.
 */
export function useBackQuestion(question: () => boolean): void {
  const latest = useEffectEvent(question);
  useEffect(() => {
    const ask = () => latest();
    questions.add(ask);
    return () => void questions.delete(ask);
  }, []);
}

/** Calls the question of the screen that was mounted last. Returns whether it asks the player. */
export function askBeforeBack(): boolean {
  return [...questions].at(-1)?.() ?? false;
}
