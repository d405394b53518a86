import { lateModule } from "@/core/late/lateModule";
import type { TextOptions } from "../contract";
import { escapeHtml } from "../markup";
import { gameLayerOpen } from "./overlays";
import { type RuleExample, requireHost, type Table } from "./table";

/** Dialogs and notices. Fetched once the board stands: no table opens with one. */
const lateLayers = lateModule(async () => (await import("./layers/tableLayers")).tableLayers);

type Layers = NonNullable<ReturnType<typeof lateLayers.get>>;

/** Does this with the table's layers, at once or as soon as they have come. */
export function withLayers(table: Table, action: (layers: Layers) => void): void {
  lateLayers.use((layers) => {
    if (table.host) action(layers);
  });
}

/** Keys inside the table: a held key presses once, and an open dialog has keys of its own. */
export function handleTableKey(table: Table, event: KeyboardEvent): void {
  const pressesButton = event.key === "Enter" || event.key === " ";
  if (event.repeat && pressesButton && isButton(event.target)) {
    event.preventDefault();
    event.stopPropagation();
  } else if (gameLayerOpen(table)) {
    withLayers(table, (layers) => layers.handleDialogKey(table, event));
  }
}

function isButton(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, [role="button"]') !== null;
}

/** The markup of the game's rules, for `showSheet`. */
export function rulesSheetHtml(
  table: Table,
  bodyClass: string,
  options?: TextOptions,
  examples: readonly RuleExample[] = [],
): string {
  const host = requireHost(table, "rulesSheetHtml");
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
