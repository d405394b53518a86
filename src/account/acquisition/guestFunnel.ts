import { isAppActive } from "@/core/appActivity";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { apiRequest } from "@/core/requests/request";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { readStoredJson, sessionStore, writeStoredJson } from "@/core/storage";
import { sendAcquisitionEvent } from "./acquisitionEvent";

/*
 * Anonymous statistics about guests: how far they get without an account. Each step is counted once
 * per tab, and never after the visitor has had an account in this tab.
 */

export type DevicePlay = "solo" | "bot" | "local";

const SENT_KEY = "tarnivo.guest-funnel.v1";
const ENTERED_KEY = "tarnivo.guest-entered.v1";
const HELD_ACCOUNT_KEY = "tarnivo.guest-held-account.v1";

/** These steps end the visit as a guest. */
const LAST_STEPS = ["guest_signup", "guest_signin"];

export function trackAcquisition(event: string): void {
  if (isBrowserOffline()) return;
  if (!LAST_STEPS.includes(event)) {
    if (heldAccount()) return;
    sessionStore.set(ENTERED_KEY, "1");
  }
  const stored = readStoredJson<unknown>(SENT_KEY, [], sessionStore);
  const sent = Array.isArray(stored) ? stored : [];
  if (sent.includes(event)) return;
  writeStoredJson(SENT_KEY, [...sent, event], sessionStore);
  void sendAcquisitionEvent(event);
}

export function trackGuestEnter(): void {
  if (heldAccount()) return;
  // Guests who arrive offline are counted too.
  sessionStore.set(ENTERED_KEY, "1");
  trackAcquisition("guest_enter");
}

/** Call it before the session starts. */
export function trackGuestAuth(signedUp: boolean): void {
  if (sessionStore.get(ENTERED_KEY) === null || heldAccount()) return;
  trackAcquisition(signedUp ? "guest_signup" : "guest_signin");
}

export function markGuestHeldAccount(): void {
  sessionStore.set(HELD_ACCOUNT_KEY, "1");
}

/**
 * Call it when a table on this device is shown; `token` is the session at the time of the request.
 */
export function reportDevicePlay(kind: DevicePlay, token: string | null): void {
  if (token === null) {
    trackAcquisition(`guest_play_${kind}`);
    return;
  }
  markGuestHeldAccount();
  const isCurrent = token === sessionToken.get() && registration.isRegistered(token);
  if (!isCurrent || isBrowserOffline() || !isAppActive()) return;
  void apiRequest("/auth/journey/local-play", { body: { kind } });
}

function heldAccount(): boolean {
  return sessionStore.get(HELD_ACCOUNT_KEY) !== null;
}
