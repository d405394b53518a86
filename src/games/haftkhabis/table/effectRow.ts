import { writeText } from "@/runtime/markup";
import { ACE, rankOf } from "../../cards/identity";
import { EIGHT, SEVEN, TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import { restartAnimation } from "./restartAnimation";
import type { HaftKhabisTable } from "./view";
import { effectLine } from "./words";

/** A line that describes the effect of the last action. */
export interface EffectRow {
  element: HTMLElement;
  update(state: HaftKhabisState): void;
}

/**
 * Animation of the line by rank. Tens and jacks have none, because the arrow or the suit is
 * animated instead.
 */
const MOTIONS: Record<number, string> = {
  [ACE]: "skip",
  [EIGHT]: "again",
  [TWO]: "charge",
  [SEVEN]: "charge",
};

export function buildEffectRow(table: HaftKhabisTable): EffectRow {
  // Hidden from screen readers, because the text of the last move says the same.
  const element = table.el("p", { className: "haft-effect", attrs: { "aria-hidden": "true" } });
  let shownSeq: number | null = null;

  return {
    element,
    update(state) {
      const { lastMove, moveSeq } = state;
      const line = effectLine(table, state);
      // Also compares `moveSeq`: two sevens in a row give the same text, but each is new.
      if (element.textContent === line && shownSeq === moveSeq) return;
      shownSeq = moveSeq;
      writeText(element, line);
      element.dataset.motion =
        (lastMove?.type === "play" && MOTIONS[rankOf(lastMove.card)]) || "plain";
      restartAnimation(element);
    },
  };
}
