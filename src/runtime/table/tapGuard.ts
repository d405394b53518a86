import { FINISHED_PHASE, type GameState } from "../rules/state";
import { showError } from "./feedback";
import { overlayOpen } from "./overlays";
import type { Table } from "./table";
import { controls, spectating } from "./turns";

/** Whether a tap may become a move now; where a reason helps the player, it is shown. */
export function guardTap(
  table: Table,
  { phase, turn }: Pick<GameState, "phase" | "turn">,
): boolean {
  if (overlayOpen(table)) return false;
  if (phase === FINISHED_PHASE || turn === null) {
    showError(table, "errors.game_over");
    return false;
  }
  if (table.pending) return false;
  if (controls(table, turn)) return true;
  showError(table, spectating(table) ? "errors.not_in_match" : "errors.not_your_turn");
  return false;
}
