/*
 * Builds the HTML of a sheet that shows where each side's points come from, for the running round
 * and, once there is one, the last scored round. Both sections go through the same `Tally` shape,
 * which live state and stored record can supply alike.
 */
import { escapeHtml } from "@/runtime/markup";
import { type Side, SUR_POINTS } from "../actions";
import { CLUB_POINTS, CLUBS_WANTED } from "../captures";
import type { ChaharBargState, RoundRecord } from "../rules";
import type { CardTable } from "./selection";
import { teamName } from "./words";

type Table = CardTable;
type Tally = Pick<RoundRecord, "points" | "clubs" | "surs">;

/** Explains the points of the current and the last round. */
export function breakdownHtml(table: Table, state: ChaharBargState): string {
  // The current tallies cover captured cards only; what lies on the table isn't credited until the
  // round is scored.
  const { round, roundPoints, clubs, surs, lastRound, scores } = state;
  const number = table.fmt();
  // Translated text goes into an HTML string, so it is escaped here.
  const text = (key: string, options?: Record<string, unknown>) =>
    escapeHtml(table.text(`ui.${key}`, options));
  const [a, b] = scores.map(number);
  const section = (key: string, at: number, tally: Tally) =>
    `<section class="chahar-breakdown"><h4>${text(`breakdown.${key}`, { round: number(at) })}</h4>` +
    `${([0, 1] as const).map((side) => sideHtml(table, state, side, tally)).join("")}</section>`;
  return (
    `<div class="qeb-results-card qeb-rules-card" dir="${table.host?.dir}">` +
    `<h3>${text("breakdown.title")}</h3><div class="qeb-rules-scroll" tabindex="0">` +
    section("current", round, { points: roundPoints, clubs, surs }) +
    (lastRound ? section("last", lastRound.number, lastRound) : "") +
    `<p>${text("breakdown.note", { a, b })}</p></div>` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" ` +
    `data-action="close-sheet">${text("rules.gotIt")}</button></div></div>`
  );
}

function sideHtml(table: Table, state: ChaharBargState, side: Side, tally: Tally): string {
  const number = table.fmt();
  const [points, clubs, surs] = [tally.points, tally.clubs, tally.surs].map(
    (pair) => pair[side] ?? 0,
  ) as [number, number, number];
  const fromClubs = clubs >= CLUBS_WANTED ? CLUB_POINTS : 0;
  const fromSurs = SUR_POINTS * surs;
  // Card points are what remains after clubs and surs: if a side has 20 points, 7 from clubs and
  // 10 from surs, the line shows 3. Any point from another source would be shown there too.
  const lines: [string, number, number][] = [
    ["clubs", clubs, fromClubs],
    ["surs", surs, fromSurs],
    ["cards", 0, points - fromClubs - fromSurs],
    ["total", 0, points],
  ];
  const rows = lines.map(([key, n, value]) => {
    const label = escapeHtml(table.text(`ui.breakdown.${key}`, { n: number(n) }));
    // `ltr` keeps the plus sign in front of the number in right-to-left languages.
    return `<dt>${label}</dt><dd dir="ltr">${value > 0 ? "+" : ""}${number(value)}</dd>`;
  });
  return (
    `<div class="chahar-breakdown-team" data-team="${side}">` +
    `<h5>${escapeHtml(teamName(table, state, side))}</h5><dl>${rows.join("")}</dl></div>`
  );
}
