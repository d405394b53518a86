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

interface PlayedTable {
  host: GameHost | null;
  playedFrom: GameState | null;
  state: GameState | null;
  ownMoves?(state: GameState, player: PlayerId): unknown;
}

/**
 * True if the state proves that the last command was accepted, even without its answer: the position
 * has changed since, and nobody else could move.
 */
export function hasPlayedOn(table: PlayedTable): boolean {
  const { host, playedFrom, state } = table;
  const me = host?.match.myPlayerId;
  if (!me || !playedFrom || !state) return false;
  if (!table.ownMoves) {
    return playedFrom.turn === me && changeBetween(playedFrom, state) !== "repeated";
  }
  // In a new phase, the old one's moves no longer matter.
  const [before, now] = [playedFrom, state].map((at) =>
    String([at.phase, table.ownMoves!(at, me)]),
  );
  return before !== now;
}
