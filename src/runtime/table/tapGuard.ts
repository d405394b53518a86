import { FINISHED_PHASE, type GameState } from "../rules/state";
import type { BaseGameModule } from "./baseGameModule";

/** Whether a tap may become a move now; where a reason helps the player, it is shown. */
export function guardTap(table: BaseGameModule, state: Pick<GameState, "phase" | "turn">): boolean {
  if (table.overlayOpen()) return false;
  const { phase, turn } = state;
  if (phase === FINISHED_PHASE || turn === null) {
    table.showError("errors.game_over");
    return false;
  }
  if (table.pending) return false;
  if (table.controls(turn)) return true;
  table.showError(table.spectating() ? "errors.not_in_match" : "errors.not_your_turn");
  return false;
}
