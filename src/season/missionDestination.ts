import { type MyMatches, primaryActiveMatch, recentGameIds } from "@/account/myMatches";
import { GAME_IDS } from "@/catalog/games";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { paths } from "@/catalog/paths";
import type { Mission } from "./missionTypes";

/** The screen on which a player can continue a mission. */
export interface MissionDestination {
  path: string;
  gameId: string;
  /** True if it opens the player's unfinished match. */
  resume: boolean;
  /** True if the match counts for the mission. */
  advances: boolean;
}

/**
 * Prefers an unfinished match, then the most recently played game that counts. Returns null if
 * there is none.
 */
export function missionDestination(
  { destination }: Pick<Mission, "destination">,
  profiles: readonly GameProfile[],
  matches: MyMatches | null,
): MissionDestination | null {
  const requiredGame = destination.gameId;
  const active = primaryActiveMatch(matches);
  if (active) {
    const { gameId, rated } = active;
    if (!profiles.some(({ id, availability }) => id === gameId && availability.available)) {
      return null;
    }
    const advances = rated && (requiredGame === null || requiredGame === gameId);
    return { path: paths.game.resume(gameId), gameId, resume: true, advances };
  }

  const eligible = profiles.filter(countsForMissions).map(({ id }) => id);
  const played = recentGameIds(matches).find((id) => eligible.includes(id));
  const gameId =
    requiredGame === null ? (played ?? eligible[0]) : eligible.find((id) => id === requiredGame);
  if (!gameId) return null;
  return { path: paths.game.mission(gameId), gameId, resume: false, advances: true };
}

function countsForMissions({ id, availability, modes }: GameProfile): boolean {
  const { available, matchmaking, ranked } = availability;
  return GAME_IDS.includes(id) && available && matchmaking && ranked && modes.includes("quick");
}
