/*
 * Wraps a change with two snapshots of the current season's places and compares them, so the
 * change itself needn't know about notifications. `run` must apply the change before it returns,
 * since the second snapshot follows at once.
 */
import { createAccounts } from "../accounts";
import { createNotifications } from "../notifications/notifications";
import type { Platform } from "../routeGroup";
import { createSeasons, type Ranked } from "./seasons";
import type { Climb } from "./standing";

/** Runs a change of these players' heights, and notifies everybody whom they have passed. */
export function notifyPassed<Result>(
  platform: Platform,
  publicIds: readonly string[],
  run: () => Result,
): Result {
  const { climbers } = platform.part(createSeasons);
  const before = placesOf(climbers());
  const result = run();
  const now = climbers();
  const after = placesOf(now);
  for (const { publicId, place, card } of now) {
    if (!publicIds.includes(publicId)) continue;
    for (const [other, otherBefore] of before) {
      // A player without an earlier place counts as behind everybody listed. Someone rising from
      // place 5 to 3 passes those formerly at 3 and 4, unless they are still ahead afterwards.
      const wasAhead = otherBefore < (before.get(publicId) ?? Number.POSITIVE_INFINITY);
      if (!wasAhead || after.get(other)! < place || other === publicId) continue;
      const account = platform.part(createAccounts).byPublicId.get(other);
      if (account) {
        platform.part(createNotifications).notify(account, "ascent.passed", { user: card });
      }
    }
  }
  return result;
}

const placesOf = (climbers: readonly Ranked<Climb>[]) =>
  new Map(climbers.map(({ publicId, place }) => [publicId, place]));
