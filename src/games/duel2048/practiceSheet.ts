/*
 * Builds the sheet for choosing a practice position and the list of tile milestones. Both
 * functions only read the solo part of the state and take their wording and number format from the
 * table.
 */
import { escapeHtml } from "@/runtime/markup";
import type { RuleExample } from "@/runtime/table/table";
import { type Duel2048State, type SoloPractice, TILE_MILESTONES } from "./state";
import { type Table, tileText } from "./words";

/** The positions to choose from, each with the fewest moves so far. */
export function practiceSheet(table: Table, { targets, bests }: SoloPractice): string {
  // Escapes here, so the results can go straight into the markup below.
  const text = (key: string) => escapeHtml(table.text(`ui.solo.practice.${key}`));
  const number = table.fmt();
  const items = targets.map((target, position) => {
    const facts = { n: number(position + 1), tile: tileText(table, target) };
    // A missing entry and a null both mean that the position has no record yet.
    const best = bests[position] ?? null;
    const record =
      best === null ? text("none") : escapeHtml(table.counted("ui.solo.practice.best", best));
    // The button carries the position counted from 0, while its label counts from 1.
    return (
      `<button type="button" class="qeb-btn qeb-btn--ghost" data-action="practice-start" data-position="${position}">` +
      `<span>${escapeHtml(table.text("ui.solo.practice.item", facts))}</span><small>${record}</small></button>`
    );
  });
  return (
    `<div class="qeb-results-card qeb-rules-card" dir="${table.host?.dir}"><h3>${text("title")}</h3>` +
    `<div class="qeb-rules-scroll" tabindex="0"><p class="qeb-sheet-copy">${text("intro")}</p>` +
    `<div class="d48-practice-list">${items.join("")}</div></div><div class="qeb-results-actions">` +
    `<button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">` +
    `${escapeHtml(table.text("ui.close"))}</button></div></div>`
  );
}

/**
 * A reached goal is a filled tile with a check mark, an open one a dashed outline.
 */
const goalFigure = (isMet: boolean) =>
  '<svg class="d48-goal" viewBox="0 0 32 32">' +
  (isMet
    ? '<rect x="3" y="3" width="26" height="26" rx="7" fill="#d7b978"/>' +
      '<path d="m10 16.5 4.2 4.2 8-9" fill="none" stroke="#161a2c" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>'
    : '<rect x="4" y="4" width="24" height="24" rx="6" fill="none" stroke="#c7cdd8" stroke-width="2" stroke-dasharray="4 3.5"/>') +
  "</svg>";

/** The tiles that were ever made on this device, and those still to make. */
export function milestoneList(table: Table, state: Duel2048State | null): RuleExample[] {
  // A null state and a state without solo milestones, such as a duel's, both give an empty list.
  const reached = state?.soloMilestones?.reached;
  if (!reached) return [];
  // The list follows the order of `TILE_MILESTONES`, not the order in which tiles were reached.
  return TILE_MILESTONES.map((tile) => {
    const isMet = reached.includes(tile);
    const key = `ui.solo.${isMet ? "milestoneMet" : "milestoneOpen"}`;
    return { figure: goalFigure(isMet), caption: table.text(key, { tile: tileText(table, tile) }) };
  });
}
