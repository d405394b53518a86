import { useEffect, useEffectEvent } from "react";

let ask: (() => boolean) | null = null;

/**
 * For a screen on which something may be lost: the phone's Back button lets it ask the player first.
 * `question` answers whether it does; else Back leads away as always.
 */
export function useBackQuestion(question: () => boolean): void {
  const latest = useEffectEvent(question);
  useEffect(() => {
    const own = () => latest();
    ask = own;
    return () => {
      if (ask === own) ask = null;
    };
  }, []);
}

export function askBeforeBack(): boolean {
  return ask?.() ?? false;
}
