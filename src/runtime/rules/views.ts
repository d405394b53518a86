import type { GameRules } from "./gameRules";
import type { GameState, PlayerId } from "./state";

/** An independent deep copy of a JSON-shaped value. */
export function cloneState<T>(state: T): T {
  if (typeof state !== "object" || state === null) return state;
  if (Array.isArray(state)) return state.map(cloneState) as T;
  const copy: Record<string, unknown> = {};
  for (const key in state) copy[key] = cloneState(state[key]);
  return copy as T;
}

/** A copy of the record without the fields that `table` doesn't have, such as a save may bring along. */
export function pick<Of extends object>(record: Of, table: object): Of {
  const known = Object.entries(record).filter(([name]) => Object.hasOwn(table, name));
  return Object.fromEntries(known) as Of;
}

/** The state as this player may see it. Views are for reading, never for the rules. */
export function viewFor<State extends GameState>(
  rules: Pick<GameRules<State>, "forPlayer">,
  state: State,
  playerId: PlayerId,
): State {
  return rules.forPlayer ? rules.forPlayer(state, playerId) : state;
}

/** The state as a spectator may see it. */
export function publicView<State extends GameState>(
  rules: Pick<GameRules<State>, "forPublic">,
  state: State,
): State {
  return rules.forPublic ? rules.forPublic(state) : state;
}

/** Reads what a seat or a spectator was sent; null when it is no valid view of this game. */
export function readSeen<State extends GameState>(
  rules: Pick<GameRules<State>, "readState" | "readView">,
  raw: unknown,
): State | null {
  return (rules.readView ?? rules.readState)(raw);
}
