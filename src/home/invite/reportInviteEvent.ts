/*
 * Sends an invitation event unless this tab's session storage already lists it.
 */
import { sendAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";

export type InviteEvent =
  "invite_instagram" | "invite_telegram" | "invite_whatsapp" | "invite_sms" | "invite_more";

const REPORTED_KEY = "tarnivo.invite-events.v1";

/** Counts each way of inviting once per tab. */
export function reportInviteEvent(event: InviteEvent): void {
  // Nothing is stored while offline, so a later press can still be counted.
  if (isBrowserOffline()) return;
  const stored = readStoredJson<unknown>(REPORTED_KEY, [], sessionStore);
  const reported = Array.isArray(stored) ? stored : [];
  if (reported.includes(event)) return;
  // Stored before sending and without waiting for the result, so a quick second press isn't
  // counted again.
  writeStoredJson(REPORTED_KEY, [...reported, event], sessionStore);
  void sendAcquisitionEvent(event);
}
