/*
 * Renders the dock's buttons from the computed controls and keeps the keyboard focus across
 * renders. Each render replaces all the buttons, so focus is matched by what a button is for and
 * not by its element. Buttons that make a move carry the index and identity of their choice, along
 * with the sequence number of the state they were made for.
 */
import { buildElement } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import type { PropertyState } from "../state";
import type { Control } from "./controls";
import type { PaneContext } from "./paneContext";
import { controlPicture } from "./pictures";

/**
 * A line with news or advice, and the buttons. The dock must keep its height, because the board's
 * size depends on it.
 */
export const DOCK = `
<div class="monopoly-line" data-el="line"></div>
<div class="monopoly-controls" data-el="orders" role="group"></div>`;

/** Attributes that identify a choice. `data-seq` invalidates the button when the state changes. */
export function choiceAttributes({ state }: PaneContext, index: number): Record<string, string> {
  const choice = state.choices[index]!;
  // Absent fields join as empty strings, so a choice with only a type reads "buy////".
  const { type, position, owner, deck, recipient } = choice;
  return {
    "data-index": `${index}`,
    "data-seq": `${state.moveSeq}`,
    "data-identity": [type, position, owner, deck, recipient].join("/"),
  };
}

export function renderControls(
  table: BaseGameModule<PropertyState>,
  context: PaneContext,
  controls: readonly Control[],
): void {
  const { orders, hud } = table.els;
  if (!orders || !hud) return;
  // This and the key of the focused button must be taken before the old buttons are removed, since
  // removal loses the focus.
  const passFocus = holdFocus(table, hud);
  const focused = context.doc.activeElement;
  const held = focused instanceof HTMLElement && orders.contains(focused) ? keyOf(focused) : null;
  const buttons = controls.map((control) => controlButton(context, control));
  orders.replaceChildren(...buttons);
  hud.toggleAttribute("data-idle", context.state.choices.length === 0);
  // Focus goes to the button with the same purpose, else to the primary one, else to the first.
  passFocus(
    buttons.find((button) => keyOf(button) === held) ??
      buttons.find((button) => button.matches(".qeb-btn--primary")) ??
      buttons[0],
  );
}

/** Identifies the purpose of a button across states. */
function keyOf({ dataset }: HTMLElement): string {
  // Leaves out the index and sequence number, which can change while the purpose stays the same.
  return `${dataset.mp}|${dataset.identity}`;
}

function controlButton(context: PaneContext, control: Control): HTMLButtonElement {
  const { does, label, picture, isPrimary, isReady } = control;
  const { doc, enabled } = context;
  const attrs: Record<string, string> =
    "pane" in does
      ? { "data-mp": does.pane, "data-meaning": does.pane }
      : { "data-mp": "intent", ...choiceAttributes(context, does.choice) };
  // Spreading a false or undefined isReady adds no attribute.
  const button = buildElement(doc, "button", {
    className: `qeb-btn ${isPrimary ? "qeb-btn--primary" : "qeb-btn--ghost"}`,
    attrs: { type: "button", ...attrs, ...(isReady && { "data-ready": "" }) },
    children: [
      controlPicture(doc, picture),
      buildElement(doc, "span", { className: "monopoly-label", text: label }),
    ],
  });
  // Only moves are disabled; panes can still be opened by someone who cannot act.
  button.disabled = "choice" in does && !enabled;
  return button;
}
