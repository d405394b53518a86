import type { TableOutcome } from "../../contract";
import type { PlayerId } from "../../rules/state";
import { reportDialog } from "../layers/reportDialog";
import type { ResultOptions } from "../standaloneTable";
import type { Table } from "../table";
import { resultsCard } from "./resultsCard";

/** Shows how the game ended; closes the results while it runs. */
export function renderEnd(table: Table, outcome: TableOutcome | null): void {
  const { host } = table;
  if (!host || !outcome) {
    renderResults(table, null, "", {});
    return;
  }
  const { ranking, subtitle = "", draw } = outcome;
  const won = ranking[0] === host.match.myPlayerId;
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
    if (isOpen) return false;
    layer.replaceChildren(resultsCard(table, ranking, subtitle, options));
  } else {
    layer.replaceChildren();
  }
  layer.classList.toggle("qeb-open", !!ranking?.length);
  reportDialog(table);
  return !!ranking?.length;
}
