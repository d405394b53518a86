import type { BaseGameModule } from "@/runtime/table/baseGameModule";

/**
 * Whoever touches the board, or a dimmed button, on another player's turn reads why nothing happens.
 * Bodies that still roll say so themselves.
 */
export function answerEarlyTaps(table: BaseGameModule): void {
  // The press itself closes what the line above the board has said before.
  table.listen(table.root!, "pointerup", ({ target }) => {
    const { state } = table;
    const isOwn = (target as Element).closest(".qeb-board, button:disabled");
    if (!isOwn || !state || state.turn === null) return;
    if (table.spectating() || table.isMoving() || table.controls(state.turn)) return;
    table.guardTap(state);
  });
}
