import type { PlayerId } from "@/runtime/rules/state";
import { buildingStock, managementLines, nextPiece } from "./bankRegister";
import { kit } from "./kit";
import type { Piece, PropertyState } from "./state";

/** The bank's last house or hotel goes to nobody who builds before the others have been asked. */

/** The streets on which that player could use such a piece now. */
export function claimableStreets(state: PropertyState, player: PlayerId, piece: Piece): number[] {
  return managementLines(state, player, false)
    .filter(({ type, position }) => type === "build" && nextPiece(state, position) === piece)
    .map(({ position }) => position);
}

/** Who else wants the last piece that a building on that street would take, in order after the builder. */
export function contendersFor(
  state: PropertyState,
  builder: PlayerId,
  position: number,
): PlayerId[] {
  const piece = nextPiece(state, position);
  if (buildingStock(state.buildings)[piece] !== 1) return [];
  return kit
    .seatsAfter(state, builder)
    .filter((player) => player !== builder && claimableStreets(state, player, piece).length > 0);
}
