import type { PlayerId } from "@/runtime/rules/state";
import { FLEET_LENGTHS, type FleetShip } from "../board";
import { type FleetState, fleetOf } from "../rules";
import type { SeaSide } from "./painting";

/** Which sea the board shows with a new state, and the one it turns to when the shot has landed. */
export interface SeaChoice {
  sea: SeaSide;
  next: SeaSide | null;
}

/** The board follows the guns; the sea that a player has turned to stays until the turn passes. */
export function followGuns(
  shown: SeaSide,
  before: FleetState | null,
  state: FleetState,
  viewer: PlayerId,
  isSeen: boolean,
): SeaChoice {
  const { phase, turn, endReason, lastShot } = state;
  if (phase === "deploy") return { sea: "mine", next: null };
  if (phase === "finished") {
    const isSunk = endReason === "fleet" && lastShot !== null;
    return { sea: isSunk ? seaOf(lastShot.target, viewer) : shown, next: null };
  }
  const aim = turn === viewer ? "enemy" : "mine";
  if (before?.phase !== "fire") return { sea: aim, next: null };
  if (before.turn === turn || aim === shown) return { sea: shown, next: null };
  return isSeen ? { sea: shown, next: aim } : { sea: aim, next: null };
}

export function seaOf(owner: PlayerId, viewer: PlayerId): SeaSide {
  return owner === viewer ? "mine" : "enemy";
}

/**
 * Online, what everybody may see is sent beside the player's own view, and may come first: the
 * player's ships are then those known so far, and those just laid out, without the sunk ones.
 */
export function withOwnFleet(
  state: FleetState,
  before: FleetState | null,
  staged: readonly FleetShip[],
  viewer: PlayerId,
): FleetState {
  if (state.secret[viewer]) return state;
  const known = before ? fleetOf(before, viewer) : [];
  const isSunk = (id: number) => state.wrecks[viewer]!.some((wreck) => wreck.id === id);
  const ships = FLEET_LENGTHS.flatMap((_, id) => {
    const ship = [...known, ...staged].find((candidate) => candidate.id === id);
    return ship && id < state.deployed[viewer]! && !isSunk(id) ? [ship] : [];
  });
  return { ...state, secret: { [viewer]: ships } };
}
