import type { Account } from "./accounts";
import type { Platform } from "./routeGroup";

/** Sends an event to this player's private channel. */
export function publishToUser(
  platform: Platform,
  account: Account,
  event: string,
  data: unknown,
): void {
  platform.publish(`private-App.Models.User.${account.id}`, event, data);
}
