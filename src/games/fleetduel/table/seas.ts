import type { PlayerId } from "@/runtime/rules/state";
import { FLEET_LENGTHS, type FleetShip } from "../board";
import { type FleetState, fleetOf } from "../rules";
import type { SeaSide } from "./painting";

/** The sea to show with a new state, and the one to show after the shot has landed. */
export interface SeaChoice {
  sea: SeaSide;
  next: SeaSide | null;
}

/**
 * Shows the sea that is being shot at. If the player has switched to the other one, it stays until
 * the turn changes.
 */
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
 * Online, the public state may arrive before the player's own view, without their ships. They are
 * restored from the previous state and from the ships just placed, except for sunk ones.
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
