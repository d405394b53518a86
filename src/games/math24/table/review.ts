/*
 * Builds the review sheet as one HTML string, with the newest round first and, in solo play, the
 * records above the rounds. Answers and solutions are stored as encoded programs and are decoded
 * against the numbers of their own round, since `state.numbers` belongs to the current one. Player
 * names, translated texts and formulas pass through escapeHtml before they enter the markup.
 */
import { escapeHtml } from "@/runtime/markup";
import { decodeProgram, programSteps, programText, solutionText } from "../arithmetic";
import type { Math24Round, Math24State } from "../rules";
import type { Math24SoloState } from "../session";
import { isSolo, type Math24Table } from "./words";

/** Returns a sheet that lists all finished rounds with both answers and an example solution. */
export function reviewHtml(table: Math24Table, state: Math24State): string {
  const number = table.fmt();
  // Escapes after the options were filled in, so inserted values are covered as well as the
  // translation.
  const text = (key: string, options?: Record<string, unknown>) =>
    escapeHtml(table.text(key, options));
  const answerOf = ({ answers, points, numbers }: Math24Round, player: number) => {
    const score = table.text("ui.score", { score: number(points[player] ?? 0) });
    const label = escapeHtml(table.joined(table.isolatedName(player), score));
    const answer = answers[player] ?? null;
    // A missing answer was turned into null above and is shown as a pass. The test is for null,
    // not for a falsy value, so a program encoded as 0 would still be decoded.
    const shown =
      answer === null
        ? `<span>${text("ui.passed")}</span>`
        : `<span class="m24-formula" dir="ltr">${escapeHtml(programText(numbers, decodeProgram(answer), number))}</span>`;
    return `<p><span>${label}</span>${shown}</p>`;
  };

  const solutionOf = ({ solution, numbers }: Math24Round) => {
    // A round without a stored solution gets no solution block at all.
    if (solution === null) return "";
    const steps = programSteps(numbers, decodeProgram(solution), number);
    const items = steps.map((step) => `<li dir="ltr">${escapeHtml(step)}</li>`).join("");
    return (
      `<p class="m24-solution"><span>${text("ui.oneSolution")}</span>` +
      `<span class="m24-formula" dir="ltr">${escapeHtml(solutionText(numbers, solution, number))}</span></p>` +
      `<ol class="m24-steps" aria-label="${text("ui.solutionSteps")}">${items}</ol>`
    );
  };

  const total = number(state.totalRounds);
  // toReversed returns a copy, so the state keeps its rounds in the order played.
  const rounds = state.rounds.toReversed().map((round) => {
    const title = text("ui.round", { round: number(round.round), total });
    const answers = state.players.map((player) => answerOf(round, player));
    return `<section><h4>${title}</h4>${answers.join("")}${solutionOf(round)}</section>`;
  });
  // The element with `dir` must stay the direct parent of m24-scroll: the style sheet picks the
  // arrows between the steps by that relation. The tabindex lets the keyboard focus the scrolling
  // part.
  return (
    `<div class="qeb-results-card m24-history" dir="${table.host?.dir}"><header><h3>${text("ui.review")}</h3>` +
    `<button type="button" class="qeb-btn qeb-btn--ghost m24-button" data-action="close-sheet">${text("ui.close")}</button></header>` +
    `<div class="m24-scroll" tabindex="0">${isSolo(table) ? recordsHtml() : ""}${rounds.join("")}</div></div>`
  );

  // Can be called above its declaration because function declarations are hoisted. The cast to the
  // solo state holds because the call depends on isSolo.
  function recordsHtml(): string {
    const { unassisted, assisted, streak, bestStreak } = (state as Math24SoloState).soloRecords;
    const facts = {
      unassisted: number(unassisted),
      assisted: number(assisted),
      streak: number(streak),
      best: number(bestStreak),
    };
    return `<p class="m24-records">${text("ui.solo.recordsSummary", facts)}</p>`;
  }
}
