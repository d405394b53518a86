/*
 * Prepares two solo lists for display: the practices to choose from, as an HTML string, and the
 * tile milestones, as figures with captions. Both take their wording from the table. Only the
 * first one puts text into markup itself, so it escapes that text.
 */
import { escapeHtml } from "@/runtime/markup";
import { goalFigure } from "@/runtime/solo/goalFigure";
import type { RuleExample } from "@/runtime/table/table";
import { type Duel2048State, type SoloPractice, TILE_MILESTONES } from "../state";
import { type Table, tileText } from "./words";

/**
 * Entries in `targets` and `bests` belong together by position. The button carries the position
 * counted from zero, while its label counts from one: position 0 is shown as 1.
 */
export function practiceSheet(table: Table, { targets, bests }: SoloPractice): string {
  const text = (key: string) => escapeHtml(table.text(`ui.solo.practice.${key}`));
  const number = table.fmt();
  const items = targets.map((target, position) => {
    const facts = { n: number(position + 1), tile: tileText(table, target) };
    // A missing entry counts as no record, so `bests` may be shorter than `targets`. A best of 0
    // would still be shown as a record.
    const best = bests[position] ?? null;
    const record =
      best === null ? text("none") : escapeHtml(table.counted("ui.solo.practice.best", best));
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

/** The milestones that have been reached on this device, and those that are left. */
export function milestoneList(table: Table, state: Duel2048State | null): RuleExample[] {
  // Without a state or milestone data the list is empty, which differs from having reached none:
  // then all are listed as open.
  const reached = state?.soloMilestones?.reached;
  if (!reached) return [];
  return TILE_MILESTONES.map((tile) => {
    const isMet = reached.includes(tile);
    const key = `ui.solo.${isMet ? "milestoneMet" : "milestoneOpen"}`;
    return {
      figure: goalFigure(isMet, "tile"),
      caption: table.text(key, { tile: tileText(table, tile) }),
    };
  });
}
