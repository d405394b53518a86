import { FINISHED_PHASE, type GameState } from "../rules/state";
import type { BaseGameModule } from "./baseGameModule";

/** The seat on turn, for `activeSeats`; none once the game is over. */
export function seatsOnTurn({ phase, turn, players }: GameState): number[] {
  return phase === FINISHED_PHASE || turn === null ? [] : [players.indexOf(turn)];
}

/** Whose turn it is, or that the game is over. */
export function turnTitle(table: BaseGameModule, state: GameState): string {
  const host = table.requireHost("turnTitle");
  const { phase, turn } = state;
  if (phase === FINISHED_PHASE || turn === null) return host.t("ui.standings");
  return table.mayMove(state)
    ? host.t("ui.yourTurn")
    : host.t("ui.turn", { name: table.nameOf(turn) });
}
