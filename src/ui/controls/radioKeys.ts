import type { KeyboardEvent } from "react";

export type ReadingDirection = "rtl" | "ltr";

/** The step of a left or right arrow along a row that runs in the reading direction; else 0. */
export function sidewaysStep(key: string, dir: ReadingDirection): number {
  const forwards = dir === "rtl" ? "ArrowLeft" : "ArrowRight";
  const backwards = dir === "rtl" ? "ArrowRight" : "ArrowLeft";
  return key === forwards ? 1 : key === backwards ? -1 : 0;
}

/** The place that a step leads to in a row whose ends meet. */
export function wrapIndex(index: number, count: number): number {
  return (index + count) % count;
}

/**
 * For the element of a radio group: an arrow key focuses the neighbouring radio and presses it. Where
 * a press has an end, such as closing the list, `looks` leaves it to the player.
 */
export function moveAmongRadios(
  event: KeyboardEvent<HTMLElement>,
  dir: ReadingDirection,
  { busy = false, looks = false } = {},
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
  if (!looks) target?.click();
}

const upAndDown: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1 };

/** Tab reaches the selected row, or the first while nothing is selected. */
export function rovingTabIndex<T extends { value: string }>(
  options: readonly T[],
  selected: string | null | undefined,
  option: T,
): 0 | -1 {
  const reachable = options.find(({ value }) => value === selected) ?? options[0];
  return option === reachable ? 0 : -1;
}
