/*
 * Builds the score sheet as one HTML string, with a column for each player and a row for each
 * category, followed by bonuses, total and notes. The string is meant to be used as markup, so
 * names and texts are escaped on their way in, while formatted numbers go in directly.
 */
import { escapeHtml } from "@/runtime/markup";
import { EXTRA_FIVE_BONUS, SCORE_CATEGORIES, upperBonusOf } from "../card";
import type { DiceScoreState } from "../state";
import { isSolo, type Table } from "./words";

/** Both cards side by side. */
export function reviewHtml(table: Table, state: DiceScoreState): string {
  const { players, cards, fiveKindBonuses, scores, soloBest = 0, soloRecent = [] } = state;
  const number = table.fmt();
  const text = (key: string, options?: Record<string, unknown>) =>
    escapeHtml(table.text(key, options));
  // `label` and `kind` are inserted as they are, so a label must come from `text`, which escapes
  // it. Null shows a dash for an open category, while a recorded 0 shows as a number.
  const row = (label: string, valueFor: (player: number) => number | null, kind = "") => {
    const values = players.map((player) => {
      const value = valueFor(player);
      return `<td>${value === null ? "—" : number(value)}</td>`;
    });
    return `<tr${kind && ` class="${kind}"`}><th scope="row">${label}</th>${values.join("")}</tr>`;
  };
  const names = players.map((player) => `<th scope="col">${escapeHtml(table.nameOf(player))}</th>`);
  const rows = [
    ...SCORE_CATEGORIES.map((category) =>
      row(text(`ui.categories.${category}`), (player) => cards[player]![category]),
    ),
    row(text("ui.upperBonus"), (player) => upperBonusOf(cards[player]!)),
    row(text("ui.fiveBonus"), (player) => EXTRA_FIVE_BONUS * fiveKindBonuses[player]!),
    row(text("ui.total"), (player) => scores[player]!, "ds-score-total"),
  ];
  const notes = [text("ui.bonusGuide")];
  if (isSolo(table)) {
    notes.push(text("ui.solo.best", { points: number(soloBest) }));
    // Copied first, because `reverse` works in place and would reorder the match state. The
    // separator needs no escaping here, as `text` escapes the finished note. An empty list gives
    // an empty string and no note.
    const recent = [...soloRecent].reverse().map(number).join(table.text("ui.listSeparator"));
    if (recent) notes.push(text("ui.solo.recent", { scores: recent }));
  }
  return (
    `<div class="qeb-results-card ds-score-sheet" dir="${table.host?.dir}"><h3>${text("ui.scorecards")}</h3>` +
    `<div class="ds-score-scroll" tabindex="0"><table><thead><tr><th scope="col">${text("ui.category")}</th>${names.join("")}</tr></thead>` +
    `<tbody>${rows.join("")}</tbody></table>${notes.map((note) => `<p>${note}</p>`).join("")}</div>` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet" autofocus>` +
    `${text("ui.close")}</button></div></div>`
  );
}
