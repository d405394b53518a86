import { outcomeClass } from "./outcome";
import { attempt, type Table } from "./table";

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
  const outcome = outcomeClass(standings, host.match.myPlayerId, table.spectating());
  attempt(() => {
    if (outcome === "win") host.haptic("success");
  });
  attempt(() => table.onResult(outcome));
}

/** Where no shell shows the results, they follow the presentation. */
export function renderEnd(table: Table): void {
  const { host, state, standalone } = table;
  standalone?.renderEnd((host && state && table.presentation?.().outcome(state)) || null);
}
