import { latestAfterPaint } from "@/core/defer/afterPaint";
import type { Table } from "../table";
import type { SeenButton } from "../tableState";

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
  attributeFilter: ["class", "hidden", "data-armed"],
};

/** The buttons that the table showed from this time on. */
interface View {
  at: number;
  buttons: SeenButton[];
}

const views = new WeakMap<Table, View[]>();

/**
 * The buttons that the player saw when deciding to press. For the second half of a double tap,
 * `previous` is the time of the first one.
 */
export function buttonsBefore(table: Table, at: number, previous = at): SeenButton[] {
  const known = views.get(table) ?? watchButtons(table);
  const decidedAt = Math.min(previous, at - REACTION_MS);
  return (known.findLast((view) => view.at <= decidedAt) ?? known[0]!).buttons;
}

/**
 * True if a tap reaches a button that has appeared, moved or changed its meaning too late for the
 * player to have meant it.
 */
export function hitsNewButton({ lastPress }: Table, target: Element): boolean {
  const button = target.closest<HTMLElement>(BUTTONS);
  if (!button || !lastPress) return false;
  const { meaning, left, top, width, height } = describe(button);
  const box = button.getBoundingClientRect();
  // Browsers also accept presses slightly outside of a button.
  const x = left + Math.min(Math.max(lastPress.x - box.left, 0), width);
  const y = top + Math.min(Math.max(lastPress.y - box.top, 0), height);
  const isSame = (seen: SeenButton) =>
    seen.meaning === meaning &&
    x >= seen.left &&
    x <= seen.left + seen.width &&
    y >= seen.top &&
    y <= seen.top + seen.height;
  return !lastPress.seen.some(isSame);
}

function watchButtons(table: Table): View[] {
  const root = table.root!;
  const known: View[] = [];
  const note = () => {
    const at = performance.now();
    const buttons = Array.from(root.querySelectorAll<HTMLElement>(BUTTONS), describe);
    known.push({ at, buttons });
    while (known[1] && known[1].at < at - KEPT_MS) known.shift();
  };
  note();
  views.set(table, known);
  const whenPainted = latestAfterPaint();
  const observer = new MutationObserver(() => whenPainted(note));
  observer.observe(root, CHANGES);
  table.endWithTable(() => {
    observer.disconnect();
    views.delete(table);
  });
  return known;
}

/**
 * Only letters count, because counters and countdowns don't change what a button does. `data-armed`
 * marks a button whose next tap confirms.
 */
function describe(button: HTMLElement): SeenButton {
  const words = button.textContent.replace(/\P{L}/gu, "");
  return {
    meaning: `${words} ${button.matches("[data-armed]")}`,
    left: button.offsetLeft,
    top: button.offsetTop,
    width: button.offsetWidth,
    height: button.offsetHeight,
  };
}
