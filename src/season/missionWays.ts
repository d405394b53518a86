import type { MyMatchesState } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { type MissionDestination, missionDestination } from "./missionDestination";
import type { Mission } from "./missionTypes";

/** The way to a match that counts for a mission. */
export interface MissionWay {
  /** `elsewhere`: an open table comes first, which does not count. `none`: no game can be played now. */
  state: "loading" | "failed" | "none" | "elsewhere" | "open";
  /** Null unless there is a way. */
  destination: MissionDestination | null;
}

/** Any ranked match counts. */
export const ANY_GAME: Pick<Mission, "destination"> = { destination: { gameId: null } };

/**
 * Finds the ways to missions, by what can be played and what the player has open. Each screen has words
 * of its own for them.
 */
export function useMissionWays({
  loading,
  failed,
  matches,
}: MyMatchesState): (mission: Pick<Mission, "destination">) => MissionWay {
  const games = useGames();
  return (mission) => {
    if (games.failed || failed) return { state: "failed", destination: null };
    if (games.loading || loading) return { state: "loading", destination: null };
    const destination = missionDestination(mission, games.profiles, matches);
    if (!destination) return { state: "none", destination };
    return { state: destination.advances ? "open" : "elsewhere", destination };
  };
}
