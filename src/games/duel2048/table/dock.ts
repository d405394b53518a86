/*
 * Builds the markup for the scores, clock, status line and direction buttons, then keeps it in
 * step with the state. The HTML string carries no state and almost no text: prepareDock adds the
 * fixed labels, and updateDock writes what depends on the state. The three steps meet only through
 * the `data-el` names, which are looked up in `table.els`, so a name has to change in the markup
 * and in the lookups together. Solo markup lacks some elements, and the updating code skips those
 * when their lookup finds nothing.
 */
import type { Direction } from "@/runtime/grid/directions";
import type { PlayerId } from "@/runtime/rules/state";

import { type Duel2048State, MAX_MOVES, RACE_MS, racerOf } from "../state";
import { isSolo, secondsToStart, statusText, type Table, tileText } from "./words";

/** From left to right, in every language. */
const CONTROLS: readonly [Direction, string][] = [
  ["up", "↑"],
  ["left", "←"],
  ["down", "↓"],
  ["right", "→"],
];

/**
 * The seat number ends every `data-el` name, so updateRacer can address one panel by its seat. The
 * short count is hidden from assistive technology because it repeats the number of moves.
 */
const racerPanel = (seat: number) =>
  `<div class="d48-racer" data-el="racer${seat}" data-seat="${seat}">` +
  `<p class="d48-racer__top"><span class="d48-racer__name" data-el="name${seat}"></span>` +
  `<span class="d48-racer__move" data-el="move${seat}"></span>` +
  `<span class="d48-racer__count" data-el="count${seat}" aria-hidden="true"></span></p>` +
  `<b class="d48-racer__score" data-el="score${seat}"></b>` +
  `<span class="d48-racer__stats" data-el="largest${seat}"></span>` +
  `<span class="d48-racer__bar"><span class="d48-racer__fill" data-el="fill${seat}"></span></span></div>`;

/**
 * The direction is also the `data-el` name, which is why `els[direction]` finds the button.
 */
const control = ([direction, arrow]: (typeof CONTROLS)[number]) =>
  `<button type="button" class="d48-control" data-direction="${direction}" data-el="${direction}">${arrow}</button>`;

const practiceButton = (action: string, name: string) =>
  `<button type="button" class="qeb-btn qeb-btn--ghost" data-action="${action}" data-el="${name}"></button>`;

const PRACTICE =
  '<div class="d48-practice">' +
  practiceButton("practice-open", "practiceOpen") +
  practiceButton("practice-retry", "practiceRetry") +
  practiceButton("practice-exit", "practiceExit") +
  "</div>";

/**
 * Solo play gets one racer panel, no clock and the practice buttons; otherwise there are two
 * panels with the clock between them.
 */
export function dockHtml(solo: boolean): string {
  const clock = '<span class="d48-clock" dir="ltr" role="timer" data-el="time"></span>';
  return (
    `<div class="d48-dock${solo ? " d48-dock--solo" : ""}"><div class="d48-score">${racerPanel(0)}` +
    `${solo ? "" : clock + racerPanel(1)}</div>` +
    '<p class="d48-status"><span data-el="status"></span></p>' +
    `<div class="d48-controls" data-el="controls" data-play="">${CONTROLS.map(control).join("")}</div>` +
    `<p class="d48-hint" data-el="hint"></p>${solo ? PRACTICE : ""}</div>`
  );
}

/**
 * Needs the dock's elements to be in `table.els` already, because the direction buttons are looked
 * up without a check.
 */
export function prepareDock(table: Table): void {
  for (const [direction] of CONTROLS) {
    table.els[direction]!.setAttribute("aria-label", table.text(`ui.directions.${direction}`));
  }
  for (const [name, key] of [
    ["practiceOpen", "open"],
    ["practiceRetry", "retry"],
    ["practiceExit", "back"],
  ] as const) {
    // Only the solo dock has these buttons.
    const button = table.els[name];
    if (button) button.textContent = table.text(`ui.solo.practice.${key}`);
  }
}

/** `queued` is the direction that waits until the current slide has been answered. */
export function updateDock(table: Table, state: Duel2048State, queued: Direction | null): void {
  const { els } = table;
  // The controls stand for the whole dock. Once they are found, the unchecked lookups below can
  // rely on its markup.
  if (!els.controls) return;
  for (const [seat, player] of state.players.entries()) updateRacer(table, state, seat, player);
  const canSlide = table.canSlide(state);
  for (const [direction] of CONTROLS) {
    const button = els[direction] as HTMLButtonElement;
    button.disabled = !canSlide;
    // The mark goes as soon as sliding is impossible, even if a direction is still queued.
    button.dataset.queued = String(canSlide && queued === direction);
  }
  write(els.status, statusText(table, state));
  const hint = table.spectating()
    ? "ui.a11y.hidden"
    : canSlide && state.phase === "race" && "ui.hint";
  write(els.hint, hint ? table.text(hint) : "");
  // Opening a practice and leaving it exclude each other, so the first button is hidden exactly
  // when the other two are shown.
  const practices = !!state.soloPractice?.active;
  els.practiceOpen?.toggleAttribute("hidden", practices);
  els.practiceRetry?.toggleAttribute("hidden", !practices);
  els.practiceExit?.toggleAttribute("hidden", !practices);
  updateClock(table, state);
}

/**
 * Fills one panel. The seat is the player's index in `state.players`, and a panel with that number
 * must exist.
 */
function updateRacer(table: Table, state: Duel2048State, seat: number, player: PlayerId): void {
  const { els } = table;
  const { score, moves, largest } = racerOf(state, player);
  const number = table.fmt();
  const facts = { n: number(moves), max: number(MAX_MOVES) };
  write(els[`name${seat}`], table.nameOf(player));
  write(els[`score${seat}`], number(score));
  write(
    els[`move${seat}`],
    isSolo(table) ? table.counted("ui.solo.moves", moves) : table.text("ui.moves", facts),
  );
  // A short form, for phones on which the score needs the space.
  write(els[`count${seat}`], table.text("ui.movesOf", facts));
  write(els[`largest${seat}`], table.text("ui.largest", { n: tileText(table, largest) }));
  els[`racer${seat}`]!.dataset.self = String(player === state.myPlayer);
  // The number of moves is used directly as a percentage, so 40 moves fill 40% of the bar. It is
  // full at the last move only as long as MAX_MOVES is 100.
  els[`fill${seat}`]!.style.width = `${Math.min(MAX_MOVES, moves)}%`;
}

/** Before the race, shows its full length, then the time left. */
function updateClock(table: Table, state: Duel2048State): void {
  const { phase, clock } = state;
  const { time, board } = table.els;
  // The solo dock has no clock element.
  if (!time) return;
  const number = table.fmt();
  const isStarting = phase === "starting" && clock !== null;
  // Players who wait for the start look at the board, so the countdown is shown there.
  if (isStarting) board!.dataset.count = number(secondsToStart(table, state));
  else delete board!.dataset.count;
  if (!clock) {
    write(time, "");
    return;
  }
  // The clock stands still at the full length until the race begins. Afterwards it is measured
  // against the server's time and stops at zero once the closing time has passed.
  const left = isStarting ? RACE_MS : Math.max(0, clock.closesAtMs - table.serverNow());
  // Rounding up keeps 0:00 off the display until no time is left. For example, 61,200 ms become 62
  // seconds, shown as 1:02.
  const seconds = Math.ceil(left / 1000);
  const padded = `${seconds % 60 < 10 ? number(0) : ""}${number(seconds % 60)}`;
  write(time, `${number(Math.floor(seconds / 60))}:${padded}`);
  // Compares the unrounded time: 15,001 ms still shows 0:16 and isn't urgent, while 15,000 ms
  // shows 0:15 and is.
  time.dataset.urgent = String(left <= URGENT_MS);
}

export const URGENT_MS = 15_000;

/**
 * Ignores a missing element and leaves equal text alone, so frequent updates don't replace text
 * nodes for nothing.
 */
function write(element: HTMLElement | undefined, text: string): void {
  if (element && element.textContent !== text) element.textContent = text;
}
