/*
 * Recomputes the stock of buildings, each player's worth and the legal choices from the rest of
 * the state. Run it after changes, or these fields stay outdated.
 */
import { buildingStock } from "./bankRegister";
import { choicesFor } from "./choices";
import { netWorth } from "./property";
import type { PropertyState } from "./state";

export function deriveFields(state: PropertyState): void {
  const { players, closingCharges, turn } = state;
  state.bank = buildingStock(state.buildings);
  state.worth = Object.fromEntries(
    players.map((player) => [player, netWorth(state, player) - (closingCharges[player] ?? 0)]),
  );
  state.choices = turn === null ? [] : choicesFor(state, turn);
}
