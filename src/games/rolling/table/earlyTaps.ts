import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/**
 * Explains why nothing happens when a player taps the board or a disabled button during another
 * player's turn. Does nothing while pieces are moving.
 */
export function answerEarlyTaps(table: BaseGameModule): void {
  // Use `pointerup`, because `pointerdown` closes the previous notice.
  table.listen(table.root!, "pointerup", ({ target }) => {
    const { state } = table;
    const isOwn = (target as Element).closest(".qeb-board, button:disabled");
    if (!isOwn || !state || state.turn === null) return;
    if (table.spectating() || table.isMoving() || table.controls(state.turn)) return;
    table.guardTap(state);
  });
}
