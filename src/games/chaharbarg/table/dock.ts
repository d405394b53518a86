/*
 * Creates the clear, confirm and claim buttons once, then adapts them to the state and the
 * selection on each update. Confirm and claim share one place: claim is offered while no card is
 * selected, and confirm takes over as soon as one is.
 */
import { writeText } from "@/runtime/markup";
import type { ChaharBargState } from "../rules";
import { type CardTable, claimOutcome, selectedPlay } from "./selection";

type Table = CardTable;

/**
 * The keys become `data-el` names, by which `updateControls` finds the buttons, so both must
 * change together.
 */
const ACTIONS = { clear: "ghost", confirm: "primary", claim: "primary" } as const;

/** Created once; `updateControls` shows and hides them. */
export function buildControls(table: Table): void {
  const { controls } = table.els;
  controls?.setAttribute("role", "group");
  controls?.setAttribute("aria-label", table.text("ui.a11y.controls"));
  controls?.append(
    ...Object.entries(ACTIONS).map(([action, look]) =>
      table.el("button", {
        className: `qeb-btn qeb-btn--${look} chahar-${action}`,
        attrs: { type: "button", "data-action": action, "data-el": action, hidden: "" },
      }),
    ),
  );
  // Makes the new buttons available in `table.els`; without it the update would return early.
  table.refreshEls();
}

export function updateControls(table: Table, state: ChaharBargState): void {
  const { controls, clear, confirm, claim } = table.els;
  if (!controls || !clear || !confirm || !claim) return;
  const { selected, taking, pending } = table;
  const outcome = selected ? null : claimOutcome(table);
  const mayAct = table.isOwnTurn(state) && table.hand.complete;
  const count = taking.length;
  const play = count > 0 ? "ui.captureCards" : "ui.playCard";
  const show = (button: HTMLElement, visible: boolean, text: string, disabled: boolean) => {
    button.hidden = !visible;
    writeText(button, text);
    (button as HTMLButtonElement).disabled = disabled;
  };
  show(clear, !!selected, table.text("ui.cancel"), pending);
  const chosen = table.counted(play, count);
  // Visible but disabled until the selection is a legal move, so a card that must capture can't be
  // confirmed alone.
  show(confirm, !!selected || (mayAct && !outcome), chosen, pending || !selectedPlay(table));
  show(claim, !!outcome, table.text("ui.claim"), pending);
  // Only a winning claim is highlighted; one that ties or loses stays available but plain.
  claim.classList.toggle("qeb-btn--primary", outcome === "wins");
  claim.classList.toggle("qeb-btn--ghost", outcome !== "wins");
  controls.hidden = table.owner === null;
  // Keeps its height while others play, so that the layout doesn't jump.
  controls.toggleAttribute("data-idle", !selected && !mayAct);
}
