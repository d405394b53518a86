import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/**
 * Explains why nothing happens when a player taps the board or a disabled button during another
 * player's turn, or before their own move is confirmed. Does nothing while pieces are moving.
 */
export function explainEarlyTaps(table: BaseGameModule): void {
  // Use `pointerup`, because `pointerdown` closes the previous notice.
  table.listen(table.root!, "pointerup", ({ target }) => {
    const { state } = table;
    const isOwn = (target as Element).closest(".qeb-board, button:disabled");
    if (!isOwn || !state || state.turn === null) return;
    if (table.spectating() || table.isMoving()) return;
    // Ignore the press that has just sent the move.
    const isWaiting = table.pending && table.lastPress !== table.sentBy;
    if (isWaiting || !table.controls(state.turn)) table.guardTap(state);
  });
}
