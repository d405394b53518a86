/*
 * Turns the URL of a game on a shared device into a profile and seat count, or into a redirect if
 * either isn't offered.
 */
import { paths } from "@/catalog/paths";
import type { RouteParams } from "@/navigation/router";
import { type LocalAddress, pageOf, profileOf, type TableAddress } from "./tableAddress";

export function readLocalAddress(
  { gameId = "", players }: RouteParams,
  offline: boolean,
): TableAddress<LocalAddress> {
  const profile = profileOf(gameId);
  if (!profile) return { redirectTo: paths.solo };
  // Compares as text: "4" matches the count 4, while "04" or a missing value matches nothing and
  // redirects.
  const seats = profile.localSeatCounts.find((count) => `${count}` === players);
  return seats ? { profile, seats } : { redirectTo: pageOf(gameId, offline) };
}
