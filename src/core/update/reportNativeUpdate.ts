/*
 * Sends the server one event about an update of the installed app, and drops the event when the
 * browser is offline or the version isn't three numbers separated by dots.
 */
import { matching } from "@/core/checks";
import { isBrowserOffline } from "../connection/connectivityContext";
import type { DistributionChannel } from "../native/distributionChannel";
import { apiRequest } from "../requests/request";

export type NativeUpdateEvent =
  | "store_notice"
  | "store_opened"
  | "unsupported"
  | "check_failed"
  | "download_failed"
  | "staged"
  | "rolled_back"
  | "activated"
  | "running";

/** Accepts three numbers, such as 15.0.2. */
export const isVersion = matching(/^\d+\.\d+\.\d+$/);

export function reportNativeUpdate(
  channel: DistributionChannel,
  event: NativeUpdateEvent,
  version: string | null,
): void {
  // `15.0` fails the check and sends nothing; an event dropped here isn't queued for later.
  if (isBrowserOffline() || !isVersion(version)) return;
  const body = { channel, event, version };
  void apiRequest("/mobile/update-events", { body, keepalive: true });
}
