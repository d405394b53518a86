/*
 * Builds the help pane from translated texts: a summary, one section per topic and a button that
 * closes the sheet.
 */
import type { PaneContext } from "../paneContext";
import { box, decisions, note } from "./kit";

/**
 * Sets the order on the page. Each name needs a `title` and a `body` under `ui.rules.sections`.
 */
const SECTIONS = ["goal", "start", "turn", "buy", "rent", "build", "trade", "jail", "debt"];

export function rulesBody(context: PaneContext): HTMLElement {
  const { t } = context;
  const sections = SECTIONS.map((section) =>
    box(context, "section", "monopoly-rule", [
      box(context, "h4", "monopoly-heading", [t(`ui.rules.sections.${section}.title`)]),
      box(context, "p", "", [t(`ui.rules.sections.${section}.body`)]),
    ]),
  );
  // The decisions must stay a direct child here, or `panel` won't find them.
  return box(context, "div", "monopoly-group monopoly-rules", [
    note(context, t("ui.rules.body")),
    ...sections,
    decisions(context, [
      box(context, "button", "qeb-btn qeb-btn--primary", [t("ui.rules.gotIt")], {
        attrs: { type: "button", "data-action": "close-sheet", "data-key": "back" },
      }),
    ]),
  ]);
}
