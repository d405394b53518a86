import type { GameHost } from "../contract";
import { type GameState, type PlayerId, RESIGN_INTENT } from "../rules/state";

/**
 * How a state follows from the one shown before. `moved`: one action further, so there is one to
 * animate. `repeated`: the same position came again, as it often does online, and whatever moves on
 * the board goes on. `jumped`: anything else, to be drawn as it is.
 */
export type StateChange = "moved" | "repeated" | "jumped";

export function changeBetween(shown: GameState | null, state: GameState): StateChange {
  if (typeof shown?.moveSeq !== "number") return "jumped";
  // A resignation and the end of a phase count no action.
  const repeated = (["moveSeq", "phase", "turn", "winner", "round"] as const).every(
    (field) => shown[field] === state[field],
  );
  if (repeated) return "repeated";
  // Whoever concedes plays nothing: the last action stays on record, and is not to be shown again.
  if (state.endReason === RESIGN_INTENT) return "jumped";
  return state.moveSeq === shown.moveSeq + 1 ? "moved" : "jumped";
}

/** Only the answer was lost: the position is another one, and nobody else has moved. */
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
  // In a race, where all move, the state says who did.
  const { lastMove } = state as { lastMove?: { player?: PlayerId } | null };
  return (playedFrom.turn ?? lastMove?.player) === host?.match.myPlayerId;
}
