import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { loadNativeIdentity } from "@/core/native/nativeIdentity";
import { platformKind } from "@/core/native/nativeShell";
import { apiRequest } from "@/core/requests/request";
import { sessionStore } from "@/core/storage";
import { readFirstTouch } from "./firstTouch";
import { noteArrival } from "./noteArrival";

const VISITED_KEY = "tarnivo.landing-visit.v1";

/** Counts what visitors of the public site do; that they came, once a tab. */
export function trackAcquisitionEvent(event: string): void {
  if (isBrowserOffline()) return;
  if (event === "visit") {
    if (sessionStore.get(VISITED_KEY) !== null) return;
    sessionStore.set(VISITED_KEY, "1");
  }
  void sendAcquisitionEvent(event);
}

/** Counts something that brings players, with where this visitor came from; it names nobody. */
export async function sendAcquisitionEvent(event: string): Promise<void> {
  noteArrival();
  const surface = platformKind();
  // The request says which build it comes from, once that is known.
  if (surface === "android") await loadNativeIdentity().catch(() => {});
  const { at: _, ...touch } = readFirstTouch() ?? { at: 0 };
  const body = { event, surface, ...touch };
  await apiRequest("/acquisition/events", { auth: false, keepalive: event !== "visit", body });
}
