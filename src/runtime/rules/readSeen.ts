import type { GameRules } from "./gameRules";
import { readShared } from "./readShared";
import type { GameState } from "./state";

/** Reads what a seat or a spectator was sent; null when it is no valid view of this game. */
export function readSeen<State extends GameState>(
  rules: Pick<GameRules<State>, "readState" | "readView" | "forPlayer">,
  raw: unknown,
): State | null {
  if (rules.readView) return rules.readView(raw);
  return rules.forPlayer ? (readAnyShared(raw) as State | null) : rules.readState(raw);
}

/** Of a view that the game does not read itself, only the fields are known that all games share. */
const readAnyShared = (raw: unknown) =>
  readShared(raw, { seats: [1, Number.POSITIVE_INFINITY], phases: [Object(raw).phase] });
