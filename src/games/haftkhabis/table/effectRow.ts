import { ACE, rankOf } from "../../cards/identity";
import { EIGHT, SEVEN, TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import { showNews } from "./news";
import type { HaftKhabisTable } from "./view";
import { effectLine } from "./words";

/** One line that says what the latest action has done. */
export interface EffectRow {
  element: HTMLElement;
  update(state: HaftKhabisState): void;
}

/** How the line of a card comes in. What a ten or a jack changes moves by itself. */
const MOTIONS: Record<number, string> = {
  [ACE]: "skip",
  [EIGHT]: "again",
  [TWO]: "charge",
  [SEVEN]: "charge",
};

export function buildEffectRow(table: HaftKhabisTable): EffectRow {
  // Whoever cannot see it hears it with the move.
  const element = table.el("p", { className: "haft-effect", attrs: { "aria-hidden": "true" } });
  let shownSeq: number | null = null;

  return {
    element,
    update(state) {
      const { lastMove, moveSeq } = state;
      const line = effectLine(table, state);
      // Two sevens in a row say the same, and are two pieces of news.
      if (element.textContent === line && shownSeq === moveSeq) return;
      shownSeq = moveSeq;
      element.textContent = line;
      element.dataset.motion =
        (lastMove?.type === "play" && MOTIONS[rankOf(lastMove.card)]) || "plain";
      showNews(element);
    },
  };
}
