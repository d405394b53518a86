/*
 * Renders the dock of the minesweeper table: race tracks, a status line, action buttons and
 * counters. The `data-el` names in the markup tie the parts together, because the functions look
 * the elements up in `table.els` under the same names. `prepareDock` writes what doesn't depend on
 * the game state, such as button captions, and `updateDock` rewrites the rest from the state it is
 * given. No state is kept here, so an update can be repeated at any time.
 */
import { feedbackIconSvg, strokedSvg } from "@/runtime/feedbackIcons";
import { writeText } from "@/runtime/markup";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { holdFocus } from "@/runtime/table/dockFocus";
import type { MinesweeperState } from "../state";
import { reasonOf, type SweepTable } from "./presentation";

const TICK = strokedSvg("ms-icon", '<path d="m4.5 12.5 5 5 10-11"/>');

/**
 * The rail has no `aria-valuenow` or label yet; `updateTracks` adds both.
 */
const track = (seat: number) =>
  `<div class="ms-track" data-seat="${seat}" data-el="track${seat}">` +
  `<div class="ms-track__top"><span class="ms-track__name" data-el="raceName${seat}"></span>` +
  `<b class="ms-track__pct" data-el="racePct${seat}"></b></div>` +
  `<div class="ms-track__rail" role="progressbar" aria-valuemin="0" aria-valuemax="100" data-el="rail${seat}">` +
  `<div class="ms-track__fill" data-el="raceFill${seat}"></div></div></div>`;

/**
 * `action` becomes the class and `data-action`, while `name` forms the element keys. They differ
 * for the flag button: "flag-mode" is its action, but it is found as `flagBtn` and `flagText`.
 */
const button = (action: string, name: string, icon: string) =>
  `<button type="button" class="ms-btn ms-${action}" data-action="${action}" data-el="${name}Btn">` +
  `${icon}<span data-el="${name}Text"></span></button>`;

export const DOCK = `<div class="ms-dock" data-el="controls">
<div class="ms-race" data-el="race">${track(0)}${track(1)}</div>
<p class="ms-status" data-el="status"></p>
<div class="ms-actions">${button("ready", "ready", TICK)}${button("recover", "recover", TICK)}${button("flag-mode", "flag", feedbackIconSvg("flag"))}</div>
<div class="ms-stats" data-el="stats"><span class="ms-chip" data-el="mineStat"></span><span class="ms-chip" data-el="flagStat"></span><span class="ms-chip ms-chip--hot" data-el="mistakeStat"></span><span class="ms-chip ms-chip--hot" data-el="penaltyStat"></span></div>
</div>`;

export function prepareDock(table: SweepTable): void {
  const { controls, readyText, recoverText, flagText, track1 } = table.els;
  controls!.classList.toggle("ms-dock--solo", table.isAlone);
  controls!.classList.toggle("ms-dock--watch", table.spectating());
  if (table.isAlone) {
    // The markup contains two tracks in any case, so a solo game has to drop the second one, or an
    // empty progress bar would remain.
    track1!.remove();
    controls!.dataset.play = "all";
  }
  writeText(readyText!, table.text("ui.ready"));
  writeText(recoverText!, table.text("ui.recover"));
  writeText(flagText!, table.text("ui.flagMode"));
}

export function updateDock(table: SweepTable, state: MinesweeperState): void {
  table.els.controls!.classList.toggle("ms-dock--over", state.phase === FINISHED_PHASE);
  updateTracks(table, state);
  updateButtons(table, state);
  updateStatus(table, state);
  const { mineCount, myStats } = state;
  const { mineStat, flagStat, mistakeStat, penaltyStat } = table.els;
  const number = table.fmt();
  // Passes the number twice: raw as `count` and formatted by `table.fmt()` as `n`.
  const count = (key: string, n: number) => table.text(key, { count: n, n: number(n) });
  writeText(mineStat!, count("ui.mines", mineCount));
  writeText(flagStat!, count("ui.flags", myStats.flags));
  writeText(mistakeStat!, count("ui.mistakes", myStats.mistakes));
  // Both chips depend on the number of mistakes, so the penalty chip changes together with the
  // mistake chip.
  for (const chip of [mistakeStat, penaltyStat]) {
    chip?.classList.toggle("ms-chip--none", myStats.mistakes === 0);
  }
  // Milliseconds become seconds without rounding: 2500 is passed to the formatter as 2.5.
  writeText(penaltyStat!, table.text("ui.penalty", { n: number(myStats.penaltyMs / 1000) }));
}

function updateTracks(table: SweepTable, { players, racers }: MinesweeperState): void {
  const number = table.fmt();
  // The index in `players` is the seat number, which completes the element names: seat 0 writes to
  // `raceName0`, `rail0` and so on.
  for (const [seat, player] of players.entries()) {
    // Used directly as a percentage, so it must stay within 0 to 100. A player without a racer
    // entry counts as 0.
    const progress = racers[player]?.progress ?? 0;
    const racer = table.about(player);
    const rail = table.els[`rail${seat}`];
    writeText(table.els[`raceName${seat}`]!, racer.name);
    writeText(table.els[`racePct${seat}`]!, table.text("ui.percent", { n: number(progress) }));
    table.els[`raceFill${seat}`]?.style.setProperty("inline-size", `${progress}%`);
    // This attribute needs a plain number; only the visible text and the label get the formatted
    // one.
    rail?.setAttribute("aria-valuenow", `${progress}`);
    rail?.setAttribute(
      "aria-label",
      table.text("ui.a11y.progress", { ...racer, n: number(progress) }),
    );
  }
}

function updateButtons(table: SweepTable, state: MinesweeperState): void {
  const { phase, ready } = state;
  const viewer = table.viewer();
  // Must run before the buttons are hidden or disabled below, because the browser may drop the
  // focus from a button at that moment.
  const passFocus = holdFocus(table, table.els.hud!);
  const { readyBtn, recoverBtn, flagBtn } = table.els as Record<string, HTMLButtonElement>;
  readyBtn!.hidden = phase !== "ready";
  readyBtn!.disabled = viewer === null || ready[viewer] === true || table.pending;
  // Recovery outlasts the penalty, so this button appears when the time is up and stays until
  // recovery ends.
  recoverBtn!.hidden = !table.isRecovering(state) || table.penaltyLeftMs() > 0;
  recoverBtn!.disabled = table.pending;
  flagBtn!.hidden = phase !== "race";
  flagBtn!.disabled = !table.mayDig(state);
  flagBtn!.setAttribute("aria-pressed", `${table.flagMode}`);
  // If the focused button disappears, move the focus to the next button or back to the field.
  const { targets } = table;
  // The flag button is no candidate. With the other two hidden, the focus goes to the cell stored
  // under `targets.current`.
  const button = [readyBtn!, recoverBtn!].find(({ hidden }) => !hidden);
  passFocus(button ?? targets?.buttons.get(`${targets.current}`));
}

function updateStatus(table: SweepTable, state: MinesweeperState): void {
  const status = table.els.status!;
  const isRecovering = table.isRecovering(state);
  const leftMs = isRecovering ? table.penaltyLeftMs() : 0;
  // An empty string differs from null here: `??` keeps it, so it blanks the status line instead of
  // letting old news through.
  const urgent = urgentText(table, state, leftMs);
  const text = urgent ?? table.news;
  status.dataset.tone = isRecovering ? "danger" : "normal";
  status.classList.toggle("ms-recovery", isRecovering);
  status.classList.toggle("ms-status--idle", text === null);
  status.classList.toggle("ms-status--news", urgent === null && text !== null);
  // The share of the penalty still left: 5000 of 20000 ms gives 25%. The check avoids a division
  // by zero, and the cap keeps the bar at 100% at most.
  const share = state.penaltyMs > 0 ? Math.min(1, leftMs / state.penaltyMs) : 0;
  status.style.setProperty("--recovery", `${100 * share}%`);
  // Announce only the end of the penalty to screen readers, not every second.
  if (text !== null && leftMs === 0) table.writeSpoken(status, text);
  else writeText(status, text ?? table.text("ui.tapReveal"));
}

/** Returns the message that has priority over news, or null while the player can open cells. */
function urgentText(table: SweepTable, state: MinesweeperState, leftMs: number): string | null {
  const { phase, endReason, ready } = state;
  if (phase === FINISHED_PHASE) {
    // The platform's shell shows the reason above the board.
    if (!table.isAlone) return table.standalone ? reasonOf(table, state) : "";
    return table.text(endReason === "solo_cleared" ? "ui.solo.cleared" : "ui.solo.mine");
  }
  const viewer = table.viewer();
  // Has to precede the next check, which uses `viewer` as a key.
  if (viewer === null) return table.text("ui.watchHint");
  if (phase === "ready") return table.text(ready[viewer] ? "ui.waitingReady" : "ui.readyAction");
  if (!table.isRecovering(state)) return null;
  // Rounding up shows 4200 ms as 5 and the last millisecond as 1, so 0 appears only when the
  // recover button may be shown too.
  const seconds = Math.ceil(leftMs / 1000);
  return seconds === 0
    ? table.text("ui.recoverReady")
    : table.text("ui.recovering", { count: seconds, n: table.fmt()(seconds) });
}
