/*
 * Builds the sheet that lists the played rounds, newest first, from the state alone. It keeps no
 * reference to the state's later changes, so a new sheet is needed to show a new round.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { BalloonState } from "../rules";
import { burstText, roundText, shownName, stopText, verdictText } from "./words";

export function historySheet(table: BaseGameModule<BalloonState>, state: BalloonState): Element {
  // Rounds get their numbers here, in playing order, before the list is reversed. With three
  // rounds the sheet reads 3, 2, 1. `map` makes a new array, so the later `reverse` doesn't touch
  // the state.
  const rounds = state.rounds.map((round, index) =>
    table.el("li", {
      children: [
        table.el("strong", {
          text: table.joined(roundText(table, index + 1), verdictText(table, round)),
        }),
        table.el("span", { text: burstText(table, round) }),
        ...state.players.map((player) =>
          table.el("span", {
            className: "bl-pick",
            attrs: { ...(round.winner === player && { "data-won": "" }) },
            children: [
              table.el("bdi", { text: shownName(table, player) }),
              table.el("span", { text: stopText(table, round, player) }),
            ],
          }),
        ),
      ],
    }),
  );
  const close = table.el("button", {
    className: "qeb-btn qeb-btn--primary",
    attrs: { type: "button", "data-action": "close-sheet" },
    text: table.text("ui.close"),
  });
  // The list has a tabindex so that it can take the focus and be scrolled with the keyboard.
  return table.el("div", {
    className: "qeb-results-card qeb-rules-card",
    attrs: { dir: table.host?.dir ?? "rtl" },
    children: [
      table.el("h3", { text: table.text("ui.history") }),
      table.el("ol", {
        className: "bl-rounds",
        attrs: { tabindex: 0 },
        children: rounds.reverse(),
      }),
      table.el("div", { className: "qeb-results-actions", children: [close] }),
    ],
  });
}
