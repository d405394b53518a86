import type { GameRules } from "./gameRules";
import type { GameState, PlayerId } from "./state";

/** For JSON values. */
export function cloneState<T>(state: T): T {
  if (typeof state !== "object" || state === null) return state;
  if (Array.isArray(state)) return state.map(cloneState) as T;
  const copy: Record<string, unknown> = {};
  for (const key in state) copy[key] = cloneState(state[key]);
  return copy as T;
}

/** Returns a copy without the fields that `table` doesn't have, such as leftovers in a save. */
export function pick<Of extends object>(record: Of, table: object): Of {
  const known = Object.entries(record).filter(([name]) => Object.hasOwn(table, name));
  return Object.fromEntries(known) as Of;
}

/** For display only; never pass the result to the rules. */
export function viewFor<State extends GameState>(
  rules: Pick<GameRules<State>, "forPlayer">,
  state: State,
  playerId: PlayerId,
): State {
  return rules.forPlayer ? rules.forPlayer(state, playerId) : state;
}

export function publicView<State extends GameState>(
  rules: Pick<GameRules<State>, "forPublic">,
  state: State,
): State {
  return rules.forPublic ? rules.forPublic(state) : state;
}

/** Validates the state that a player or spectator received. Returns null if it isn't valid. */
export function readSeen<State extends GameState>(
  rules: Pick<GameRules<State>, "readState" | "readView">,
  raw: unknown,
): State | null {
  return (rules.readView ?? rules.readState)(raw);
}
