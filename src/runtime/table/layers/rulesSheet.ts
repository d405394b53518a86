import type { TextOptions } from "../../contract";
import { escapeHtml } from "../../markup";
import type { RuleExample, Table } from "../table";

/** Opens the rules, and opens them again if their drawings arrive in the meantime. */
export function showRules(table: Table, open: () => void): void {
  const areDrawn = table.ruleDrawings?.get() !== null;
  open();
  const shown = table.els.sheet!.firstElementChild;
  if (areDrawn) return;
  table.ruleDrawings?.use(() => {
    if (!shown?.isConnected) return;
    open();
    // The rules are already open, so they appear without an animation.
    table.els.sheet!.firstElementChild?.classList.add("qeb-results-card--steady");
  });
}

/** Markup of the game's rules, for `showSheet`. */
export function rulesSheetHtml(
  table: Table,
  bodyClass: string,
  options?: TextOptions,
  examples: readonly RuleExample[] = [],
): string {
  const host = table.requireHost("rulesSheetHtml");
  const text = (key: string) => escapeHtml(host.t(key, options));
  const paragraph = (focus: string) =>
    `<p class="${escapeHtml(bodyClass)}"${focus}>${text("ui.rules.body")}</p>`;
  const items = examples.map(
    ({ figure, caption }) =>
      `<li><span class="qeb-rule-figure" aria-hidden="true">${figure}</span><p>${escapeHtml(caption)}</p></li>`,
  );
  const body = items.length
    ? `<div class="qeb-rules-scroll" tabindex="0">${paragraph("")}<ol class="qeb-rule-examples">${items.join("")}</ol></div>`
    : paragraph(' tabindex="0"');
  return (
    `<div class="qeb-results-card qeb-rules-card" dir="${host.dir}"><h3>${text("ui.rules.title")}</h3>${body}` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">` +
    `${text("ui.rules.gotIt")}</button></div></div>`
  );
}
