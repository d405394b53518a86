import type { PlayerId } from "@/runtime/rules/state";
import type { RoundRecord, RpsState } from "../rules";

/**
 * Returns the round in which the lead became too large to catch up; null if the match is undecided,
 * a draw, or ended early.
 */
export function decidingRound(state: RpsState): number | null {
  const { rounds, players, totalRounds, winner, endReason } = state;
  if (winner !== null && (winner === "draw" || endReason !== "rounds")) return null;
  let lead = 0;
  for (const record of rounds) {
    if (record.winner !== null) lead += record.winner === players[0] ? 1 : -1;
    if (Math.abs(lead) > totalRounds - record.round) return record.round;
  }
  return null;
}

/** Restores the state before the last round was revealed. */
export function beforeReveal(state: RpsState): RpsState {
  const { lastRound, rounds, scores, players } = state;
  if (!lastRound) return state;
  const { winner } = lastRound;
  const undone = winner === null ? {} : { [winner]: Math.max(0, scores[winner]! - 1) };
  return {
    ...state,
    phase: "choose",
    round: lastRound.round,
    secret: {},
    winner: null,
    endReason: null,
    rounds: rounds.slice(0, -1),
    lastRound: rounds.at(-2) ?? null,
    scores: { ...scores, ...undone },
    chosen: Object.fromEntries(players.map((player) => [player, true])),
  };
}

/** Returns the round's winner. For a tie that ends the match, returns the leading player. */
export function holderOf({ players, scores }: RpsState, { winner }: RoundRecord): PlayerId {
  if (winner !== null) return winner;
  const [first, second] = players as [PlayerId, PlayerId];
  return scores[first]! > scores[second]! ? first : second;
}
