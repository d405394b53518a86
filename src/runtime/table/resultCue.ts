import { outcomeClass } from "./outcome";
import { quietly } from "./quietly";
import type { Table } from "./table";
import { spectating } from "./turns";

/** Asks the screen around the table to read what the table says of itself again. */
export function refreshPresentation(table: Table): void {
  table.host?.refreshPresentation();
  settleResult(table);
}

/** Gives the sound and buzz of the end once, and only at a table that was seen running. */
export function settleResult(table: Table): void {
  const { host, state } = table;
  if (!host || !state) return;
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
  quietly(() => {
    if (outcome === "win") host.haptic("success");
  });
  quietly(() => table.onResult(outcome));
}
