import type { PlayerId } from "@/runtime/rules/state";
import { buildingStock, managementLines, nextPiece } from "./bankRegister";
import { kit } from "./kit";
import type { Piece, PropertyState } from "./state";

/**
 * Before somebody builds with the bank's last house or hotel, the other players are asked whether
 * they want it.
 */

export function claimableStreets(state: PropertyState, player: PlayerId, piece: Piece): number[] {
  return managementLines(state, player, false)
    .filter(({ type, position }) => type === "build" && nextPiece(state, position) === piece)
    .map(({ position }) => position);
}

/**
 * If building on this street takes the last piece, the others who could use it, in seat order after
 * the builder. Empty otherwise.
 */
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
