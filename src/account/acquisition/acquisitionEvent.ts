import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { loadNativeIdentity } from "@/core/native/nativeIdentity";
import { platformKind } from "@/core/native/nativeShell";
import { apiRequest } from "@/core/requests/request";
import { sessionStore } from "@/core/storage";
import { readFirstTouch } from "./firstTouch";
import { noteArrival } from "./noteArrival";

const VISITED_KEY = "tarnivo.landing-visit.v1";

/** Counts an action on the public site. The visit itself is counted once per tab. */
export function trackAcquisitionEvent(event: string): void {
  if (isBrowserOffline()) return;
  if (event === "visit") {
    if (sessionStore.get(VISITED_KEY) !== null) return;
    sessionStore.set(VISITED_KEY, "1");
  }
  void sendAcquisitionEvent(event);
}

/** Sends an anonymous event with the visitor's origin (campaign or invitation). */
export async function sendAcquisitionEvent(event: string): Promise<void> {
  noteArrival();
  const surface = platformKind();
  // The request's headers contain the native build, so it must be known first.
  if (surface === "android") await loadNativeIdentity().catch(() => {});
  const { at: _, ...touch } = readFirstTouch() ?? { at: 0 };
  const body = { event, surface, ...touch };
  await apiRequest("/acquisition/events", { auth: false, keepalive: event !== "visit", body });
}
