import type { BaseGameModule } from "./baseGameModule";
import { outcomeClass } from "./outcome";
import { quietly } from "./quietly";

/** Gives the sound and buzz of the end once, and only at a table that was seen running. */
export function settleResult(table: BaseGameModule): void {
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
  const outcome = outcomeClass(standings, host.match.myPlayerId, table.spectating());
  quietly(() => {
    if (outcome === "win") host.haptic("success");
  });
  quietly(() => table.onResult(outcome));
}
