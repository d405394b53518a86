import type { MyMatchesState } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { type MissionDestination, missionDestination } from "./missionDestination";
import type { Mission } from "./missionTypes";

/** How to reach a match that counts for a mission. */
export interface MissionMatch {
  /**
   * `elsewhere`: the player must first finish a match that doesn't count. `none`: no game is
   * available now.
   */
  state: "loading" | "failed" | "none" | "elsewhere" | "open";
  /** Null unless the state is `open` or `elsewhere`. */
  destination: MissionDestination | null;
}

/** For goals that any ranked match advances. */
export const ANY_GAME: Pick<Mission, "destination"> = { destination: { gameId: null } };

/**
 * Returns a function that finds the match for a mission, from the available games and the player's
 * own matches.
 */
export function useMissionMatches({
  loading,
  failed,
  matches,
}: MyMatchesState): (mission: Pick<Mission, "destination">) => MissionMatch {
  const games = useGames();
  return (mission) => {
    if (games.failed || failed) return { state: "failed", destination: null };
    if (games.loading || loading) return { state: "loading", destination: null };
    const destination = missionDestination(mission, games.profiles, matches);
    if (!destination) return { state: "none", destination };
    return { state: destination.advances ? "open" : "elsewhere", destination };
  };
}
