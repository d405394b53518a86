import { outcomeClass } from "./outcome";
import { attempt, type Table } from "./table";

/**
 * Plays the sound and vibration of the result once, and only if the table was open before the end.
 */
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

/** Only standalone tables show their results themselves. */
export function renderEnd(table: Table): void {
  const { host, state, standalone } = table;
  standalone?.renderEnd((host && state && table.presentation?.().outcome(state)) || null);
}
