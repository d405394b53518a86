/*
 * Builds the controls of a table as an HTML string and keeps them in step with the game. The
 * data-el names in DOCK are the keys under which the functions look up their elements in
 * table.els, so a renamed element must change in both places. prepareDock writes the labels that
 * don't depend on the state and comes first. After that, updateDock brings racers, buttons and
 * status up to date with a state, while updateClock deals with the remaining time. Both touch
 * data-count on the board: updateClock sets it during the countdown, and either of them can remove
 * it.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { writeText } from "@/runtime/markup";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { holdFocus } from "@/runtime/table/dockFocus";
import { freePairs, PAIRS } from "../board";
import { pairsOf, type TilePairsState } from "../state";
import {
  hintsLeft,
  isSolo,
  modeText,
  secondsText,
  standingHint,
  statusText,
  type Table,
} from "./words";

/**
 * Each key serves as the icon name, the data-action value and the data-el name of its button.
 */
const ICONS = {
  hint: '<path d="M9 17.5h6M10 20.5h4M8.7 14.5a5 5 0 1 1 6.6 0c-.5.5-.8 1-.8 1.7h-5c0-.7-.3-1.2-.8-1.7z"/>',
  alternate: '<path d="M20 11a8 8 0 1 0-1.5 6M20 5v6h-6"/>',
  undo: '<path d="M8.5 5 4 9.5 8.5 14M4 9.5h10a5 5 0 0 1 0 10h-3"/>',
  practice:
    '<rect x="2.5" y="7" width="5.5" height="10" rx="1.5"/><rect x="9.3" y="7" width="5.5" height="10" rx="1.5"/><rect x="16" y="7" width="5.5" height="10" rx="1.5"/>',
};

/**
 * The label span stays empty here. It gets its own name, for example hintText, so that a new label
 * replaces the words and leaves the icon alone.
 */
const button = (action: keyof typeof ICONS, kind = "ghost") =>
  `<button type="button" class="qeb-btn qeb-btn--${kind} tp-button" data-action="${action}" data-el="${action}">` +
  `${strokedSvg("tp-icon", ICONS[action])}<span data-el="${action}Text"></span></button>`;

/**
 * The seat number becomes part of three names, so seat 1 has racer1, count1 and fill1. updateRacer
 * puts the same names together from the index of the player.
 */
const racer = (seat: number) =>
  `<div class="tp-racer" data-seat="${seat}" data-el="racer${seat}"><span data-el="count${seat}"></span>` +
  `<i class="tp-racer__rail"><i class="tp-racer__fill" data-el="fill${seat}"></i></i></div>`;

/**
 * Retry, clock and records start hidden, so that no empty control shows before the first update.
 */
export const DOCK = `<div class="tp-dock" data-el="dock">
<button type="button" class="qeb-btn qeb-btn--primary tp-button" data-action="retry-private" data-el="retry-private" hidden></button>
<div class="tp-head"><b class="tp-clock" data-el="clock" role="timer" hidden></b>
<div class="tp-progress" data-el="progress">${racer(0)}${racer(1)}</div></div>
<div class="tp-actions">${button("hint", "primary")}${button("alternate")}${button("undo")}${button("practice")}</div>
<p class="tp-status" data-el="status"></p>
<button type="button" class="qeb-btn qeb-btn--ghost tp-button tp-records" data-action="records" data-el="records" hidden></button>
</div>`;

/**
 * A solo game keeps the racer of seat 0 and drops the other one, whose rail would have no player
 * to fill it.
 */
export function prepareDock(table: Table): void {
  const { dock, undoText, practiceText, racer1 } = table.els;
  dock!.dataset.solo = String(isSolo(table));
  write(undoText, table.text("ui.solo.undo"));
  write(practiceText, table.text("ui.practice"));
  write(table.els["retry-private"], table.text("ui.retryBoard"));
  if (isSolo(table)) racer1!.remove();
}

export function updateDock(table: Table, state: TilePairsState): void {
  const { els, reader } = table;
  // The focus is noted before the buttons change and passed on at the end, because a button that
  // gets hidden or disabled in between can lose it.
  const passFocus = holdFocus(table, els.dock!);
  for (const [seat, player] of state.players.entries()) updateRacer(table, state, seat, player);
  // The big countdown number goes as soon as the start is over, without waiting for the next call
  // of updateClock.
  if (state.phase !== "starting") delete els.board!.dataset.count;
  els.dock!.dataset.over = String(state.phase === FINISHED_PHASE);
  updateButtons(table, state);
  const retry = els["retry-private"] as HTMLButtonElement;
  // During a new attempt hasFailed keeps its old value until the answer arrives, so the button
  // stays visible but can't be pressed twice.
  retry.hidden = !reader.hasFailed;
  retry.disabled = reader.isReading;
  els.clock!.hidden = state.clock === null || state.phase === FINISHED_PHASE;
  table.writeSpoken(els.status, statusText(table, state));
  const { targets } = table;
  passFocus(targets?.buttons.get(`${targets.current}`));
}

function updateRacer(table: Table, state: TilePairsState, seat: number, player: PlayerId): void {
  const { els } = table;
  const pairs = pairsOf(state, player);
  const name = table.isolatedName(player);
  write(els[`count${seat}`], table.text("ui.progress", { name, count: table.fmt()(pairs) }));
  // The rail shows the share of all pairs, so half of PAIRS gives a width of 50%.
  els[`fill${seat}`]!.style.width = `${(100 * pairs) / PAIRS}%`;
  // For a spectator no racer is marked as their own, whatever table.controls says.
  els[`racer${seat}`]!.dataset.self = String(table.controls(player) && !table.spectating());
}

function updateButtons(table: Table, state: TilePairsState): void {
  const { hint, alternate, undo, practice, records } = table.els as Record<
    string,
    HTMLButtonElement
  >;
  const { hintText, alternateText } = table.els;
  const alone = isSolo(table);
  const watches = table.spectating();
  const canAsk = table.canAsk(state);
  const shown = standingHint(state.privateBoard, state);
  const left = hintsLeft(state);
  const facts = { left: table.fmt()(left) };
  // Running out of hints matters in a race. Alone, the count is neither shown nor a reason to
  // disable a button.
  const isSpent = !alone && left === 0;

  write(
    hintText,
    shown
      ? table.text("ui.showHint")
      : alone
        ? table.text("ui.solo.hint")
        : table.text("ui.hint", facts),
  );
  // A hint that already stands can be shown again even with none left: with left at 0 and shown
  // set, the button stays enabled as long as the player can ask.
  hint!.disabled = !canAsk || (isSpent && !shown);
  hint!.hidden = watches;
  write(alternateText, alone ? table.text("ui.alternate") : table.text("ui.alternateLeft", facts));
  // Another pair can be offered only if at least two are free. With one free pair the hint already
  // points to it.
  alternate!.disabled = !canAsk || isSpent || freePairs(state.privateBoard).length < 2;
  alternate!.hidden = watches || !shown;
  undo!.hidden = !alone;
  // A missing solo part and an undo count of 0 both disable the button.
  undo!.disabled = !canAsk || !state.solo?.undo;
  practice!.disabled = table.pending;
  records!.hidden = !alone;
  if (state.solo) {
    const elapsed = secondsText(table, state.solo.elapsedMs);
    write(records, table.text("ui.solo.details", { elapsed, mode: modeText(table, state) }));
  }
}

/** Called once per second. */
export function updateClock(table: Table, { phase }: TilePairsState, leftMs: number): void {
  const { clock, board } = table.els;
  // Rounding up keeps the display at 1 until the time is really over: 9,200 ms shows 10, and 1 ms
  // shows 1.
  const left = Math.ceil(leftMs / 1000);
  const seconds = table.fmt()(left);
  if (phase === "starting") write(clock, table.text("ui.countdown", { seconds }));
  else if (leftMs <= 0) write(clock, table.text("ui.awaitResult"));
  else write(clock, table.counted("ui.timeLeft", left));
  // At zero the attribute is removed instead of showing a 0 on the board.
  if (phase === "starting" && leftMs > 0) board!.dataset.count = seconds;
  else delete board!.dataset.count;
  // The limit itself counts as urgent, and so does a race whose time has run out but which has no
  // result yet.
  clock!.dataset.urgent = String(phase === "race" && leftMs <= URGENT_MS);
}

export const URGENT_MS = 10_000;

/**
 * A missing element is skipped here, unlike in the lines that use an element directly with an
 * exclamation mark.
 */
function write(element: HTMLElement | undefined, text: string): void {
  if (element) writeText(element, text);
}
