import { latestAfterPaint } from "@/core/defer/afterPaint";
import type { Table } from "../table";

/** Nobody can have read a button that appeared less than this before the press. */
const REACTION_MS = 250;
/** Busy phones handle presses late. */
const KEPT_MS = 2000;
/** All except the cells of the board. */
const BUTTONS = "button:not(.qeb-target)";
const CHANGES = {
  subtree: true,
  childList: true,
  characterData: true,
  attributeFilter: ["class", "hidden", "data-armed", "data-idle"],
};

/** The buttons that the table showed from this time on. */
interface View {
  at: number;
  buttons: ReadonlySet<string>;
}

const views = new WeakMap<Table, View[]>();

/**
 * The buttons that the player saw when deciding to press. For the second half of a double tap,
 * `previous` is the time of the first one.
 */
export function buttonsBefore(table: Table, at: number, previous = at): ReadonlySet<string> {
  const known = views.get(table) ?? watchButtons(table);
  const decidedAt = Math.min(previous, at - REACTION_MS);
  const { buttons } = known.findLast((view) => view.at <= decidedAt) ?? known[0]!;
  // Styles can show a button without a change in the table. Then the next press finds it here.
  noteButtons(table, known);
  return buttons;
}

/**
 * True if a tap reaches a button that has appeared, moved or changed its meaning too late for the
 * player to have meant it.
 */
export function hitsNewButton({ lastPress }: Table, target: Element): boolean {
  const button = target.closest<HTMLElement>(BUTTONS);
  return button !== null && lastPress !== null && !lastPress.seen.has(describe(button));
}

function watchButtons(table: Table): View[] {
  const known: View[] = [];
  noteButtons(table, known);
  views.set(table, known);
  const whenPainted = latestAfterPaint();
  const observer = new MutationObserver(() => whenPainted(() => noteButtons(table, known)));
  observer.observe(table.root!, CHANGES);
  table.endWithTable(() => {
    observer.disconnect();
    views.delete(table);
  });
  return known;
}

function noteButtons({ root }: Table, known: View[]): void {
  const at = performance.now();
  const buttons = Array.from(root?.querySelectorAll<HTMLElement>(BUTTONS) ?? [], describe);
  known.push({ at, buttons: new Set(buttons) });
  while (known[1] && known[1].at < at - KEPT_MS) known.shift();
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
