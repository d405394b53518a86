/*
 * Builds the sheet with the times of a solo game, which has to be present in the state.
 */
import { localeJoiner } from "@/core/joinForLocale";
import { escapeHtml } from "@/runtime/markup";
import type { TilePairsState } from "../state";
import { modeText, secondsText, type Table } from "./words";

export function recordsHtml(table: Table, state: TilePairsState): string {
  const { elapsedMs, bestMs, assistedBestMs } = state.solo!;
  const records = table.text("ui.solo.records", {
    mode: modeText(table, state),
    elapsed: secondsText(table, elapsedMs),
    best: secondsText(table, bestMs),
    assisted: secondsText(table, assistedBestMs),
  });
  // The translation is a single text whose parts are separated by the joiner of the language.
  // Splitting it there gives one list item per part, so a translation must keep that separator.
  const parts = records.split(localeJoiner(table.host!.locale));
  const lines = parts.map((part) => `<li>${escapeHtml(part)}</li>`);
  return (
    `<div class="qeb-results-card qeb-rules-card tp-sheet" dir="${table.host?.dir}">` +
    `<h3>${escapeHtml(table.text("ui.solo.recordTitle"))}</h3>` +
    `<ul class="tp-record-list">${lines.join("")}</ul><div class="qeb-results-actions">` +
    `<button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">` +
    `${escapeHtml(table.text("ui.close"))}</button></div></div>`
  );
}
