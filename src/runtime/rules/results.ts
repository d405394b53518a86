import type { GameResult, GameState, PlayerId } from "./state";

/** The game goes on. */
export function unfinishedResult(): GameResult {
  return { finished: false, rankings: [], draw: false, tiers: [] };
}

/** Every place is distinct; best first. */
export function orderedResult(ranking: readonly PlayerId[]): GameResult {
  return { finished: true, rankings: [...ranking], draw: false, tiers: [] };
}

/** Groups of players who share a place; best group first. */
export function tieredResult(groups: readonly (readonly PlayerId[])[]): GameResult {
  return {
    finished: true,
    rankings: groups.flat(),
    draw: false,
    tiers: groups.map((group) => group.length),
  };
}

/** Level for everybody. */
export function drawResult(state: GameState): GameResult {
  return { finished: true, rankings: [...state.players], draw: true, tiers: [] };
}

/** Lengths of the runs of neighbours with equal keys: a list ranked by score gives its ties. */
export function tiersOf<T>(list: readonly T[], keyOf: (entry: T) => unknown): number[] {
  const tiers: number[] = [];
  list.forEach((entry, index) => {
    if (index > 0 && keyOf(entry) === keyOf(list[index - 1]!)) tiers[tiers.length - 1]! += 1;
    else tiers.push(1);
  });
  return tiers;
}

/** The result that a state with `winner`, `rankings` and `tiers` spells out. */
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

/** At a table for two, whoever has more points; nobody when both have as many. */
export function leaderOf({
  players,
  scores,
}: Pick<GameState, "players"> & { scores: Readonly<Record<PlayerId, number>> }): PlayerId | "draw" {
  const [first, second] = players as [PlayerId, PlayerId];
  if (scores[first] === scores[second]) return "draw";
  return scores[first]! > scores[second]! ? first : second;
}
