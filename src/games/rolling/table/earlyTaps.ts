import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/**
 * Whoever touches the board on another player's turn reads why nothing moves. Bodies that still roll
 * say so themselves.
 */
export function answerEarlyTaps(table: BaseGameModule): void {
  // The press itself closes what the line above the board has said before.
  table.listen(table.els.board!, "pointerup", () => {
    const { state } = table;
    if (!state || state.turn === null || table.spectating() || table.isMoving()) return;
    if (!table.controls(state.turn)) table.guardTap(state);
  });
}
