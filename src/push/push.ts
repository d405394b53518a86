/*
 * Builds the page's push client from browser or shell parts and connects it to two window events:
 * the network's return retries leftover clears, and a change of storage makes the client follow
 * the tab that caused it. Client and listeners are created as soon as the module is imported.
 */
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { notifyInboxChanged } from "@/core/inboxChanged";
import { isNativePlatform } from "@/core/native/nativeShell";
import { sessionToken } from "@/core/session/sessionToken";
import { createPushClient } from "./pushClient";
import { openPushMemory, PUSH_KEYS } from "./pushMemory";
import { openPushServer } from "./pushServer";
import { shellDevice } from "./shellDevice";
import { webDevice } from "./webDevice";

const isWeb = !isNativePlatform();

/** The push client of this page. */
export const push = createPushClient({
  device: isWeb ? webDevice() : shellDevice(),
  server: openPushServer(isWeb),
  memory: openPushMemory(),
  token: sessionToken,
  isOnline: () => !isBrowserOffline(),
  now: () => performance.now(),
  newId: () => crypto.randomUUID(),
  async digest(text) {
    const bytes = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(text));
    // Padding keeps two digits for bytes below 16, so 10 becomes "0a" and the result has 64
    // digits.
    return [...new Uint8Array(bytes)].map((byte) => byte.toString(16).padStart(2, "0")).join("");
  },
  async runInOneTab(run) {
    // Without locks, several tabs may run it at the same time.
    if (!navigator.locks) return run().then(() => true);
    // With `ifAvailable`, a lock held elsewhere arrives as null at once instead of queueing, so
    // this tab skips the run.
    return navigator.locks.request("tarnivo-push-auto", { ifAvailable: true }, async (lock) => {
      if (lock) await run();
      return lock !== null;
    });
  },
  inboxChanged: notifyInboxChanged,
});

listenTo(window, "online", () => void push.clearLeftovers());

const FOLLOWED: readonly (string | null)[] = [PUSH_KEYS.marker, PUSH_KEYS.choice, PUSH_KEYS.stop];

listenTo(window, "storage", (event) => {
  // `key` is null if the whole storage was cleared.
  const { key } = event as StorageEvent;
  if (key === null || FOLLOWED.includes(key)) push.followOtherTab();
});
