import { loadNativeIdentity } from "@/core/native/nativeIdentity";
import { platformKind } from "@/core/native/nativeShell";
import { apiRequest } from "@/core/requests/request";
import { readFirstTouch } from "./firstTouch";

/** Counts something that brings players, with where this visitor came from; it names nobody. */
export async function sendAcquisitionEvent(event: string): Promise<void> {
  const surface = platformKind();
  // The request says which build it comes from, once that is known.
  if (surface === "android") await loadNativeIdentity().catch(() => {});
  const { at: _, ...touch } = readFirstTouch() ?? { at: 0 };
  const body = { event, surface, ...touch };
  await apiRequest("/acquisition/events", { auth: false, keepalive: true, body });
}
