import type { Table } from "../table";
import type { Press } from "../tableState";

/** Nobody reacts faster than this to a button that has changed. */
const REACTION_MS = 250;
/** Busy phones handle presses late. */
const KEPT_MS = 2000;
/** All except the cells of the board. */
const BUTTONS = "button:not(.qeb-target)";

/**
 * Call this before the table is redrawn because of a new state or the end of an animation. Ignores
 * prompt answers to the player's own moves: quick players expect the buttons that these bring.
 */
export function noteRedraw(table: Table): void {
  const { state, sentAt, redraws } = table;
  const at = performance.now();
  if (!state || (sentAt !== null && at - sentAt < REACTION_MS)) return;
  const buttons = buttonsOf(table).map((button) => ({
    meaning: meaningOf(button),
    box: button.getBoundingClientRect(),
  }));
  table.redraws = [...redraws.filter((redraw) => redraw.at > at - KEPT_MS), { at, buttons }];
}

/**
 * The buttons that the table shows now, without the pressed one if the player can only have meant
 * another button, which was in its place a moment ago.
 */
export function readableButtons(
  table: Table,
  { x, y, at }: Pick<Press, "x" | "y" | "at">,
  pressed: HTMLElement | null,
): ReadonlySet<string> {
  const buttons = new Set(buttonsOf(table).map(describe));
  const redraw = table.redraws.find((other) => other.at > at - REACTION_MS);
  // Layers come after what they cover.
  const replaced = redraw?.buttons.findLast(
    ({ box }) => box.left < x && x < box.right && box.top < y && y < box.bottom,
  );
  if (pressed && replaced && replaced.meaning !== meaningOf(pressed)) {
    buttons.delete(describe(pressed));
  }
  return buttons;
}

/**
 * True if a tap reaches a button that has appeared, moved or changed its meaning since the finger
 * came down, since the first half of a double tap, or too late for the player to have read it.
 */
export function hitsNewButton({ lastPress }: Table, target: Element): boolean {
  const button = target.closest<HTMLElement>(BUTTONS);
  return button !== null && lastPress !== null && !lastPress.seen.has(describe(button));
}

function buttonsOf({ root }: Table): HTMLElement[] {
  return Array.from(root?.querySelectorAll<HTMLElement>(BUTTONS) ?? []);
}

/** What a button does and where it is. */
function describe(button: HTMLElement): string {
  const place = Array.from(button.parentElement?.children ?? []).indexOf(button);
  return [meaningOf(button), place, button.offsetWidth > 0].join();
}

/**
 * Only letters count, because counters and countdowns don't change what a button does.
 * `data-meaning` replaces the text if that describes more than the action, and `data-armed` marks a
 * button whose next tap confirms.
 */
function meaningOf({ dataset, textContent }: HTMLElement): string {
  return [dataset.meaning ?? textContent.replace(/\P{L}/gu, ""), "armed" in dataset].join();
}
