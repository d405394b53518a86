import type { Table } from "../table";

/** All except the cells of the board. */
const BUTTONS = "button:not(.qeb-target)";

/** The buttons that the table shows now. */
export function shownButtons({ root }: Table): ReadonlySet<string> {
  return new Set(Array.from(root?.querySelectorAll<HTMLElement>(BUTTONS) ?? [], describe));
}

/**
 * True if a tap reaches a button that has appeared, moved or changed its meaning since the finger
 * came down, or since the first half of a double tap.
 */
export function hitsNewButton({ lastPress }: Table, target: Element): boolean {
  const button = target.closest<HTMLElement>(BUTTONS);
  return button !== null && lastPress !== null && !lastPress.seen.has(describe(button));
}

/**
 * What a button does and where it is. Only letters count, because counters and countdowns don't
 * change its meaning. `data-meaning` replaces the text if that describes more than the action, and
 * `data-armed` marks a button whose next tap confirms.
 */
function describe(button: HTMLElement): string {
  const { dataset, textContent, parentElement, offsetWidth } = button;
  const meaning = dataset.meaning ?? textContent.replace(/\P{L}/gu, "");
  const place = Array.from(parentElement?.children ?? []).indexOf(button);
  return [meaning, place, "armed" in dataset, offsetWidth > 0].join();
}
