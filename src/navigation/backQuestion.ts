import { useEffect, useEffectEvent } from "react";

const questions = new Set<() => boolean>();

/**
 * For a screen on which something may be lost: the phone's Back button lets it ask the player first.
 * `question` answers whether it does; else Back leads away as always.
 */
export function useBackQuestion(question: () => boolean): void {
  const latest = useEffectEvent(question);
  useEffect(() => {
    const ask = () => latest();
    questions.add(ask);
    return () => void questions.delete(ask);
  }, []);
}

/** Lets the screen that came last ask. Returns whether it does. */
export function askBeforeBack(): boolean {
  return [...questions].at(-1)?.() ?? false;
}
