/*
 * Opens and closes the results layer. `renderEnd` takes a presentation's outcome and
 * `renderOutcome` a single winner or a draw; both turn it into a ranking and a heading for
 * `renderResults`. The class `qeb-open` on the layer is the record of whether the results are
 * showing.
 */
import type { TableOutcome } from "../../contract";
import type { PlayerId } from "../../rules/state";
import { reportDialog } from "../layers/reportDialog";
import { rankingFor, type Winner } from "../outcome";
import type { ResultOptions } from "../standaloneTable";
import type { Table } from "../table";
import { resultsCard } from "./resultsCard";

/** Shows the results, or closes them while the game runs. */
export function renderEnd(table: Table, outcome: TableOutcome | null): void {
  const { host } = table;
  if (!host || !outcome) {
    renderResults(table, null, "", {});
    return;
  }
  const { ranking, subtitle = "", draw } = outcome;
  const won = ranking[0] === host.match.myPlayerId;
  // A loser or a spectator gets no heading here, so `resultsCard` falls back to naming the winner.
  const heading = draw ? "ui.draw" : won ? "ui.youWin" : null;
  renderResults(table, ranking, subtitle, { draw, heading: heading ? host.t(heading) : undefined });
}

export function renderResults(
  table: Table,
  ranking: readonly PlayerId[] | null | undefined,
  subtitle: string,
  options: ResultOptions,
): boolean {
  const layer = table.els.results;
  if (!layer) return false;
  const isOpen = layer.classList.contains("qeb-open");
  if (ranking?.length) {
    // An open card is left as it is, so repeated renders neither rebuild it nor return true a
    // second time.
    if (isOpen) return false;
    layer.replaceChildren(resultsCard(table, ranking, subtitle, options));
  } else {
    // A missing or an empty ranking both close the layer.
    layer.replaceChildren();
  }
  layer.classList.toggle("qeb-open", !!ranking?.length);
  reportDialog(table);
  return !!ranking?.length;
}

export function renderOutcome(
  table: Table,
  winner: Winner | null,
  players: readonly PlayerId[],
  subtitle = "",
  options: ResultOptions = {},
): boolean {
  if (winner === null) return renderResults(table, null, "", {});
  const heading = outcomeHeading(table, winner, players);
  const draw = winner === "draw";
  // `heading` and `draw` come after the spread, so the values worked out here win over those in
  // `options`.
  return renderResults(table, rankingFor(winner, players), subtitle, { ...options, heading, draw });
}

/** The title of the results, from the view of this device's player. */
export function outcomeHeading(table: Table, winner: Winner, players: readonly PlayerId[]): string {
  const me = table.host?.match.myPlayerId ?? null;
  if (winner === "draw") return table.text("ui.draw");
  if (winner === me) return table.text("ui.youWin");
  // Only someone who took part can have lost; a spectator reads the winner's name instead.
  if (me !== null && players.includes(me)) return table.text("ui.youLose");
  return table.text("ui.winner", table.about(winner));
}
