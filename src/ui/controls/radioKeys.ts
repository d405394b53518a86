import type { KeyboardEvent } from "react";

export type ReadingDirection = "rtl" | "ltr";

/**
 * Returns 1 or -1 for the arrow keys that move forwards or backwards in the reading direction,
 * otherwise 0.
 */
export function sidewaysStep(key: string, dir: ReadingDirection): number {
  const forwards = dir === "rtl" ? "ArrowLeft" : "ArrowRight";
  const backwards = dir === "rtl" ? "ArrowRight" : "ArrowLeft";
  return key === forwards ? 1 : key === backwards ? -1 : 0;
}

export function wrapIndex(index: number, count: number): number {
  return (index + count) % count;
}

/**
 * Key handler of a radio group: focuses the next radio and presses it. `focusOnly` is for groups in
 * which a press has further effects, such as closing a list.
 */
export function moveAmongRadios(
  event: KeyboardEvent<HTMLElement>,
  dir: ReadingDirection,
  { busy = false, focusOnly = false } = {},
): void {
  const step = sidewaysStep(event.key, dir) || upAndDown[event.key] || 0;
  if (step === 0) return;
  const radios = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="radio"]')];
  const from = radios.indexOf(event.target as HTMLElement);
  if (from < 0) return;
  event.preventDefault();
  if (busy) return;
  const target = radios[wrapIndex(from + step, radios.length)];
  target?.focus();
  if (!focusOnly) target?.click();
}

const upAndDown: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1 };

/** Tab reaches the selected option, or the first one if none is selected. */
export function rovingTabIndex<T extends { value: string }>(
  options: readonly T[],
  selected: string | null | undefined,
  option: T,
): 0 | -1 {
  const reachable = options.find(({ value }) => value === selected) ?? options[0];
  return option === reachable ? 0 : -1;
}
