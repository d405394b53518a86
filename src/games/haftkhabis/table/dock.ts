import { writeText } from "@/runtime/markup";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { HaftKhabisState } from "../rules";
import { drawLabel } from "./centre";
import { type HaftKhabisTable, openActions, playableCards, selectedPlay } from "./view";

const OPTIONS = ["catch_last_card", "last-card", "clear"] as const;
const PRIMARY = ["confirm", "draw", "pass"] as const;

export const DOCK_HTML =
  '<div class="haft-controls" data-el="controls" data-table-density="compact"></div>';

/** Created once; `updateControls` shows and hides them. */
export function buildControls(table: HaftKhabisTable): void {
  const { controls } = table.els;
  const button = (look: string) => (action: string) =>
    table.el("button", {
      className: `qeb-btn qeb-btn--${look}`,
      attrs: { type: "button", "data-action": action, "data-el": action, hidden: "" },
    });
  const hint = table.el("p", { className: "haft-hint", attrs: { "data-el": "hint" } });
  const part = (className: string, children: Node[]) =>
    table.el("div", { className, attrs: { "data-el": className }, children });
  controls?.setAttribute("role", "group");
  controls?.setAttribute("aria-label", table.text("ui.a11y.controls"));
  controls?.append(
    part("haft-options", [...OPTIONS.map(button("ghost")), hint]),
    part("haft-primary", PRIMARY.map(button("primary"))),
  );
  table.refreshEls();
}

export function updateControls(table: HaftKhabisTable, state: HaftKhabisState): void {
  const { els, selection, pending, hand } = table;
  const { controls, hint } = els;
  if (!controls || !hint) return;
  const isOpen = new Set(openActions(table).map(({ type }) => type));
  const show = (action: string, visible: boolean, text: string, isReady = true) => {
    const button = els[action] as HTMLButtonElement;
    button.hidden = !visible;
    button.disabled = pending || !isReady;
    writeText(button, text);
  };
  const declared = selection?.declared ?? false;
  const call = declared ? "ui.lastCardDeclared" : "ui.declareLastCard";
  const mayCall = !!selection && hand.cards.length === 2;
  const mayCatch = !selection && isOpen.has("catch_last_card");
  show("catch_last_card", mayCatch, table.text("ui.catchLastCard"));
  show("last-card", mayCall, table.text(call));
  els["last-card"]!.setAttribute("aria-pressed", `${declared}`);
  show("clear", !!selection, table.text("ui.cancel"));
  show("confirm", !!selection, table.text("ui.confirmPlay"), !!selectedPlay(table));
  const draws = !selection && isOpen.has("draw");
  const passes = !selection && isOpen.has("pass");
  show("draw", draws, drawLabel(table, state.pendingDraw));
  show("pass", passes, table.text("ui.pass"));

  writeText(hint, selection || mayCatch ? "" : hintText(table, state, draws || passes));
  hint.hidden = !hint.textContent;
  els["haft-options"]!.hidden = hint.hidden && !selection && !mayCatch;
  els["haft-primary"]!.hidden = !selection && !draws && !passes;
  // Keeps its height, so that the layout doesn't jump.
  const isIdle = els["haft-options"]!.hidden && els["haft-primary"]!.hidden;
  controls.toggleAttribute("data-idle", isIdle);
}

function hintText(table: HaftKhabisTable, { phase }: HaftKhabisState, hasButton: boolean): string {
  if (phase === FINISHED_PHASE || table.spectating()) return "";
  // No card is highlighted while a move awaits confirmation.
  if (table.pending && !hasButton) return "";
  const count = playableCards(table).size;
  if (count === 0) return hasButton ? "" : table.text("ui.goal");
  const playable = table.text("ui.playable", { n: table.fmt()(count) });
  return hasButton ? playable : table.joined(playable, table.text("ui.pick"));
}
