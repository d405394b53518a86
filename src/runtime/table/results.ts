import type { PlayerId } from "../rules/state";
import { outcomeClass, rankingFor, type Winner } from "./outcome";
import type { ResultOptions } from "./standaloneTable";
import { attempt, type Table } from "./table";
import { outcomeHeading } from "./texts";
import { spectating } from "./turns";

/** Asks the screen around the table to read `presentation` again. */
export function refreshPresentation(table: Table): void {
  table.host?.refreshPresentation();
  settleResult(table);
}

/** Gives the sound and buzz of the end once, and only at a table that was seen running. */
export function settleResult(table: Table): void {
  const { host, state } = table;
  if (!host || !state || table.isMoving()) return;
  const standings = table.finishedStandings(state);
  if (!standings) {
    table.sawUnfinished = true;
    table.resultDecided = false;
    return;
  }
  if (table.resultDecided) return;
  table.resultDecided = true;
  if (!table.sawUnfinished) return;
  const outcome = outcomeClass(standings, host.match.myPlayerId, spectating(table));
  attempt(() => {
    if (outcome === "win") host.haptic("success");
  });
  attempt(() => table.onResult(outcome));
}

/** Shows the outcome that the presentation names; closes the results while the game runs. */
export function renderEnd(table: Table): void {
  const { host, state, standalone } = table;
  const outcome = (host && state && table.presentation?.().outcome(state)) || null;
  if (standalone) standalone.renderEnd(outcome);
  else renderResults(table, outcome?.ranking);
}

/**
 * Shows the results of a standalone table, or closes them when there is no ranking. Where a shell
 * shows the results, it only answers whether one has just been reached.
 */
export function renderResults(
  table: Table,
  ranking: readonly PlayerId[] | null | undefined,
  subtitle = "",
  options: ResultOptions = {},
): boolean {
  if (table.standalone) return table.standalone.renderResults(ranking, subtitle, options);
  const finished = !!ranking?.length;
  const reached = finished && !table.resultShown;
  table.resultShown = finished;
  return reached;
}

/** Shows the results of a game that one player won or nobody did; closes them without a winner. */
export function renderOutcome(
  table: Table,
  winner: Winner | null,
  players: readonly PlayerId[],
  subtitle?: string,
  options?: ResultOptions,
): boolean {
  if (winner === null) return renderResults(table, null);
  const heading = outcomeHeading(table.host, winner, players);
  const draw = winner === "draw";
  return renderResults(table, rankingFor(winner, players), subtitle, { ...options, heading, draw });
}
