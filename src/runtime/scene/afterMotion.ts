import type { TablePresentation } from "../contract";
import type { BoardScene } from "./boardScene";

/**
 * Seats, status and result that wait for the board: they tell of a move when its animation has
 * ended, not while the piece is on its way.
 */
export function afterMotion<State>(
  table: { readonly scene: BoardScene<State> | null },
  presentation: TablePresentation<State>,
): TablePresentation<State> {
  const { seats, activeSeats, status, lastMove, outcome, guidance } = presentation;
  const shown = (state: State): State => {
    const { scene } = table;
    return (scene?.busy && scene.shownState) || state;
  };
  return {
    ...presentation,
    seats: (state) => seats(shown(state)),
    activeSeats: (state) => activeSeats(shown(state)),
    status: (state) => status(shown(state)),
    lastMove: lastMove && ((state) => lastMove(shown(state))),
    outcome: (state) => outcome(shown(state)),
    guidance: guidance && ((state, paused) => guidance(shown(state), paused)),
  };
}
