import type { GameResult, GameState, PlayerId } from "./state";

export function unfinishedResult(): GameResult {
  return { finished: false, rankings: [], draw: false, tiers: [] };
}

/** Best player first; no shared places. */
export function orderedResult(ranking: readonly PlayerId[]): GameResult {
  return { finished: true, rankings: [...ranking], draw: false, tiers: [] };
}

/** Best group first. The players of a group share a place. */
export function tieredResult(groups: readonly (readonly PlayerId[])[]): GameResult {
  return {
    finished: true,
    rankings: groups.flat(),
    draw: false,
    tiers: groups.map((group) => group.length),
  };
}

export function drawResult(state: GameState): GameResult {
  return { finished: true, rankings: [...state.players], draw: true, tiers: [] };
}

/**
 * Sizes of the groups of neighbours with equal keys. For a list sorted by score, these are the
 * ties.
 */
export function tiersOf<T>(list: readonly T[], keyOf: (entry: T) => unknown): number[] {
  const tiers: number[] = [];
  list.forEach((entry, index) => {
    if (index > 0 && keyOf(entry) === keyOf(list[index - 1]!)) tiers[tiers.length - 1]! += 1;
    else tiers.push(1);
  });
  return tiers;
}

/** Reads the result from the state's `winner`, `rankings` and `tiers`. */
export function rankedResult(state: GameState): GameResult {
  const { winner, players } = state;
  if (winner === null || winner === undefined) return unfinishedResult();
  if (winner === "draw") return drawResult(state);
  const rankings = state.rankings?.length
    ? state.rankings
    : [winner, ...players.filter((player) => player !== winner)];
  const tiers = state.tiers ?? [];
  const shared = tiers.length > 1 && tiers.some((size) => size > 1);
  return shared ? tieredResult(groupsOf(rankings, tiers)) : orderedResult(rankings);
}

function groupsOf(rankings: readonly PlayerId[], sizes: readonly number[]): PlayerId[][] {
  let from = 0;
  return sizes.map((size) => {
    const group = rankings.slice(from, from + size);
    from += size;
    return group;
  });
}

/** For two players: returns the one with more points. */
export function leaderOf({
  players,
  scores,
}: Pick<GameState, "players"> & { scores: Readonly<Record<PlayerId, number>> }): PlayerId | "draw" {
  const [first, second] = players as [PlayerId, PlayerId];
  if (scores[first] === scores[second]) return "draw";
  return scores[first]! > scores[second]! ? first : second;
}
