/*
 * Keeps the available games that have the "room" mode and sorts them by rank, then by popularity;
 * `filter` makes a new array, so sorting leaves the caller's `profiles` untouched.
 */
import type { GameProfile } from "@/catalog/online/gameProfile";

/**
 * Recent games rank by position, 0 to 5, so this limit must stay below `SAVED_RANK` to keep the
 * groups apart.
 */
const RECENT = 6;
const SAVED_RANK = 100;
const OTHER_RANK = 200;

/** Games for a party: recently played first, then pinned, then popular ones. */
export function orderPartyGames(
  profiles: readonly GameProfile[],
  recentGameIds: readonly string[],
  savedGameIds: readonly string[],
): GameProfile[] {
  const recent = recentGameIds.slice(0, RECENT);
  const rankOf = ({ id }: GameProfile) => {
    // Checked first, so a game that is both recent and saved takes its recent rank.
    if (recent.includes(id)) return recent.indexOf(id);
    return savedGameIds.includes(id) ? SAVED_RANK : OTHER_RANK;
  };
  // Lower numbers come first, and null goes last. Two nulls differ by 0, whereas Infinity minus
  // Infinity would give NaN.
  const popularityOf = ({ popularity }: GameProfile) => popularity ?? Number.MAX_VALUE;
  return profiles
    .filter(({ availability, modes }) => availability.available && modes.includes("room"))
    .sort((one, other) => rankOf(one) - rankOf(other) || popularityOf(one) - popularityOf(other));
}
