/*
 * Builds the sheet on which a player decides how to go on: one button for each rule choice if the
 * state has choices, otherwise one for each ball that may be nominated. It sends no move itself;
 * the buttons carry `data-action` and `data-value`, which `handleClick` in the table module reads.
 * The title also labels the button that opens the sheet.
 */
import type { CueTableModule } from "../../cue/table/table";
import { ballValue } from "../snookerTable";
import type { SnookerState } from "../state";
import { snookerBall } from "./look";
import { ballName, foulText, instructionText, warningText } from "./presentation";

type Table = CueTableModule<SnookerState>;

export function optionsTitle(table: Table, state: SnookerState): string {
  const { phase, choices, freeBall } = state;
  // Choices in the "play" phase mean a claim, so the phase is tested before the bare count. A free
  // ball matters only if there are no choices.
  const key =
    phase === "play" && choices.length > 0
      ? "claim"
      : choices.length > 0
        ? "play"
        : freeBall
          ? "freeBall"
          : "colour";
  return table.text(`ui.choose.${key}`);
}

export function optionsCard(table: Table, state: SnookerState, chosen: number | null): HTMLElement {
  const { choices, nominations, on, freeBall, phase } = state;
  const hasChoices = choices.length > 0;
  const isClaim = hasChoices && phase === "play";
  const button = (
    action: string,
    value: string | number,
    children: (Node | string)[],
    kind = "ghost",
  ) =>
    table.el("button", {
      className: `qeb-btn qeb-btn--${kind}`,
      attrs: { type: "button", "data-action": action, "data-value": value },
      children,
    });
  const named = (id: number) => {
    // Points appear only when a colour is on; for a free ball the span stays empty.
    const points = on === "colour" ? table.fmt()(ballValue(id)) : "";
    const mark = table.el("i", { style: { "--ball": snookerBall(id).color } });
    const words = [ballName(table, id), points].map((text) => table.el("span", { text }));
    const choice = button("snooker-nominate", id, [mark, ...words]);
    choice.setAttribute("aria-pressed", `${id === chosen}`);
    return choice;
  };
  const offered = hasChoices
    ? choices.map((option, index) => {
        // The first choice continues from the current position.
        const kind = index === 0 ? "primary" : "ghost";
        return button("snooker-choice", option, [table.text(`ui.choices.${option}`)], kind);
      })
    : nominations.map(named);
  if (freeBall && !hasChoices) {
    // `handleClick` turns the empty value into null, the ball on. Without that case, `Number("")`
    // would give 0, the cue ball.
    offered.push(button("snooker-nominate", "", [table.text("ui.choose.ballOn")]));
  }
  // After a foul, the opponent chooses, so the warning is about the other player.
  const lines = [
    warningText(table, state, phase === "choice" ? "rival" : "self"),
    instructionText(table, state, "self", chosen),
  ].filter(Boolean);
  // Closing is the main action when only balls are offered, because aiming at the table can
  // nominate one too.
  const close = table.el("button", {
    className: `qeb-btn qeb-btn--${hasChoices ? "ghost" : "primary"}`,
    attrs: { type: "button", "data-action": "close-sheet" },
    text: table.text(hasChoices ? "ui.choose.seeTable" : "ui.touch.back"),
  });
  return table.el("div", {
    className: "qeb-results-card snooker-options",
    children: [
      table.el("h3", { text: foulText(table, state) || optionsTitle(table, state) }),
      table.el("p", {
        className: "qeb-sheet-copy",
        text: isClaim ? table.text("ui.choose.claimText") : lines.join(" "),
      }),
      table.el("div", { className: "snooker-choices", children: offered }),
      table.el("div", { className: "qeb-results-actions", children: [close] }),
    ],
  });
}
