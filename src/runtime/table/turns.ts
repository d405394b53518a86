import type { GameHost } from "../contract";
import { type GameState, type PlayerId, RESIGN_INTENT } from "../rules/state";

/**
 * How a state follows from the one shown before. `moved`: exactly one action later, which can be
 * animated. `repeated`: the same position again, as often happens online; running animations
 * continue. `jumped`: anything else, which is drawn without an animation.
 */
export type StateChange = "moved" | "repeated" | "jumped";

export function changeBetween(shown: GameState | null, state: GameState): StateChange {
  if (typeof shown?.moveSeq !== "number") return "jumped";
  // A resignation and the end of a phase don't change `moveSeq`.
  const repeated = (["moveSeq", "phase", "turn", "winner", "round"] as const).every(
    (field) => shown[field] === state[field],
  );
  if (repeated) return "repeated";
  // A resignation leaves the last action unchanged; don't animate it again.
  if (state.endReason === RESIGN_INTENT) return "jumped";
  return state.moveSeq === shown.moveSeq + 1 ? "moved" : "jumped";
}

/**
 * True if the last command must have been accepted although its answer is missing: the position has
 * changed, and nobody else has moved.
 */
export function hasPlayedOn({
  host,
  playedFrom,
  state,
}: {
  host: GameHost | null;
  playedFrom: GameState | null;
  state: GameState | null;
}): boolean {
  if (!playedFrom || !state || changeBetween(playedFrom, state) === "repeated") return false;
  // In a race, in which everybody moves, the state names the player.
  const { lastMove } = state as { lastMove?: { player?: PlayerId } | null };
  return (playedFrom.turn ?? lastMove?.player) === host?.match.myPlayerId;
}
