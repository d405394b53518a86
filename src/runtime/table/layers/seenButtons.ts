import type { Table } from "../table";
import type { Redraw } from "../tableState";

/** Nobody reacts faster than this to a button that has changed. */
const REACTION_MS = 250;
/** Busy phones handle presses late. */
const KEPT_MS = 2000;
/** All except the cells of the board and the cards of a hand. */
const BUTTONS = "button:not(.qeb-target, .qeb-playing-card)";

/**
 * Call this before the table is redrawn because of a new state or the end of an animation. Ignores
 * prompt answers to the player's own moves, and games for one player: quick players expect the
 * buttons that their own taps bring.
 */
export function noteRedraw(table: Table): void {
  const { host, state, sentAt, redraws } = table;
  const at = performance.now();
  const isOwn = host?.soloLifecycle || (sentAt !== null && at - sentAt < REACTION_MS);
  if (!state || isOwn) return;
  const redraw = { at, hasLayer: table.gameLayerOpen(), rows: rowsOf(table) };
  table.redraws = [...redraws.filter((other) => other.at > at - KEPT_MS), redraw];
}

/**
 * The buttons that the table shows now, without the pressed one if the player can only have meant
 * another button, which was in its place a moment ago.
 */
export function readableButtons(
  table: Table,
  pressedAt: number,
  pressed: HTMLElement | null,
): ReadonlySet<string> {
  const buttons = new Set(visibleButtons(table).map(describe));
  const redraw = table.redraws.find(({ at }) => at > pressedAt - REACTION_MS);
  if (pressed && redraw && replacesOther(table, pressed, redraw)) buttons.delete(describe(pressed));
  return buttons;
}

/**
 * True if the button is new in its row and another one has left the row, or if a layer has opened or
 * closed since then.
 */
function replacesOther(table: Table, pressed: HTMLElement, { hasLayer, rows }: Redraw): boolean {
  if (hasLayer !== table.gameLayerOpen()) return true;
  const row = pressed.parentElement;
  const before = rows.get(row);
  const now = rowsOf(table).get(row);
  if (!before || before.has(meaningOf(pressed))) return false;
  return [...before].some((meaning) => !now?.has(meaning));
}

/**
 * True if a tap reaches a button that has appeared, moved or changed its meaning since the finger
 * came down, since the first half of a double tap, or too late for the player to have read it.
 */
export function hitsNewButton({ lastPress }: Table, target: Element): boolean {
  const button = target.closest<HTMLElement>(BUTTONS);
  return button !== null && lastPress !== null && !lastPress.seen.has(describe(button));
}

/** Returns null outside the table's buttons. */
export function describePressed({ root }: Table, target: Element): string | null {
  const button = target.closest<HTMLElement>(BUTTONS);
  return button && root?.contains(button) ? describe(button) : null;
}

/** Docks hide buttons with the attribute `hidden`. To measure them instead could force a layout. */
function visibleButtons({ root }: Table): HTMLElement[] {
  const buttons = Array.from(root?.querySelectorAll<HTMLElement>(BUTTONS) ?? []);
  return buttons.filter((button) => button.closest("[hidden]") === null);
}

/** What the visible buttons do, by their parent element. */
function rowsOf(table: Table): Redraw["rows"] {
  const rows: Redraw["rows"] = new Map();
  for (const button of visibleButtons(table)) {
    const { parentElement: row } = button;
    rows.set(row, (rows.get(row) ?? new Set()).add(meaningOf(button)));
  }
  return rows;
}

/** What a button does and where it is. */
function describe(button: HTMLElement): string {
  const place = Array.from(button.parentElement?.children ?? []).indexOf(button);
  return [meaningOf(button), place].join();
}

/**
 * Only letters count, because counters and countdowns don't change what a button does.
 * `data-meaning` replaces the text if that describes more than the action, and `data-armed` marks a
 * button whose next tap confirms.
 */
function meaningOf({ dataset, textContent }: HTMLElement): string {
  return [dataset.meaning ?? textContent.replace(/\P{L}/gu, ""), "armed" in dataset].join();
}
