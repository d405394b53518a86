/*
 * Implements push messages with the browser's push manager and the service worker. The push
 * manager holds the address, while the worker records which registration is shown, and the page
 * reads or changes that record by message. A registration runs in order: `claim` yields a
 * revision, `subscribe` gets the address, and `commit` hands the revision back with the marker.
 * Replies from the worker are checked here and turned into a `PushFault` if they don't fit.
 */
import { askOne } from "@/core/askWorker";
import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import {
  type Permission,
  type PushAddress,
  type PushDevice,
  PushFault,
  withTimeout,
} from "./pushDevice";
import { readPushPayload } from "./pushMessage";

const REPLY_MS = 7500;
const WORKER_MS = 8000;
const SUBSCRIBE_MS = 45_000;

/** Returns null if the browser doesn't support push messages. */
export function webDevice(): PushDevice | null {
  const isOffered =
    globalThis.isSecureContext &&
    "serviceWorker" in navigator &&
    "PushManager" in globalThis &&
    "Notification" in globalThis;
  if (!isOffered) return null;
  const workers = navigator.serviceWorker;

  async function ask(message: object): Promise<unknown> {
    // Looked up for each message, so that after an update the message goes to the worker that is
    // active now.
    const worker = (await workers.getRegistration())?.active;
    if (!worker) throw new PushFault("generic");
    const answer = await askOne(worker, message, REPLY_MS);
    if (isRecord(answer) && answer.error) throw new PushFault("storage");
    return answer;
  }

  // The revision stays unchecked because the page only hands it back to the worker in `claim`.
  async function recorded(): Promise<{ revision: unknown; generation: string | null }> {
    const state = await ask({ type: "PUSH_STATE" });
    if (!isRecord(state)) throw new PushFault("generic");
    const { revision, generation } = state;
    return { revision, generation: typeof generation === "string" ? generation : null };
  }

  // `ready` waits until a worker is active, however long that takes. Call this after `prepare` has
  // returned null.
  const manager = async () => (await workers.ready).pushManager;

  return {
    isWeb: true,
    async prepare(ready) {
      // The time limit ends only this wait, not `workers.ready` itself, which can therefore still
      // trigger `ready` later.
      const registration = await withTimeout(WORKER_MS, workers.ready).catch(() => null);
      // On a slow connection the service worker is installed late, after the files of the first
      // visit.
      if (!registration) void workers.ready.then(ready);
      return registration?.active ? null : "unavailable";
    },
    permission: async () => permissionOf(Notification.permission),
    askPermission: async () => permissionOf(await Notification.requestPermission()),
    async claim(expected) {
      const { revision: expectedRevision, generation } = await recorded();
      const revision = crypto.randomUUID();
      const isFree = generation === null || generation === expected;
      // If the worker records generation A and the caller expected null or B, this fails before
      // anything is claimed. Otherwise the worker gets the revision just read along with the new
      // one, and any reply but true counts as a change made elsewhere.
      if (!isFree || (await ask({ type: "PUSH_CLAIM", expectedRevision, revision })) !== true) {
        throw new PushFault("changed");
      }
      return revision;
    },
    async subscribe(serverKey) {
      if (!serverKey) throw new PushFault("generic");
      const pushManager = await manager();
      const held = await pushManager.getSubscription();
      // A browser refuses to subscribe with a new key while a subscription with another key
      // exists, so the old one must go first.
      if (held && !isFor(held, serverKey)) await held.unsubscribe();
      const subscription = await withTimeout(
        SUBSCRIBE_MS,
        pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: serverKey }),
      );
      const address = addressOf(subscription);
      if (!address) throw new PushFault("generic");
      return address;
    },
    // Only looks up a subscription and doesn't create one, unlike `subscribe`.
    async existing(serverKey) {
      if (Notification.permission !== "granted" || !serverKey) return null;
      const held = await (await manager()).getSubscription();
      return held && isFor(held, serverKey) ? addressOf(held) : null;
    },
    async commit(revision, { v, sessionRef, generation }) {
      // Copies three fields, so that an address digest in the marker isn't sent to the worker.
      const marker = { v, sessionRef, generation };
      if ((await ask({ type: "PUSH_COMMIT", revision, marker })) !== true) {
        throw new PushFault("storage");
      }
    },
    async clear(generation, revision) {
      const nextRevision = crypto.randomUUID();
      const answer = await ask({ type: "PUSH_CLEAR", generation, revision, nextRevision });
      // False is accepted as well as true; only a reply that isn't a boolean counts as a failure.
      if (typeof answer !== "boolean") throw new PushFault("storage");
    },
    async unsubscribe() {
      await (await (await manager()).getSubscription())?.unsubscribe();
    },
    shown: async () => (await recorded()).generation,
    listen(hear) {
      const listener = async ({ data, source }: MessageEvent) => {
        const { type, payload: sent } = fieldsOf(data);
        const payload = readPushPayload(sent);
        // Ignores messages that don't come from the active worker, such as those of a worker that
        // has been replaced.
        if (!payload || source !== (await workers.getRegistration())?.active) return;
        if (type === "QEB_PUSH") hear("arrived", payload);
        if (type === "QEB_PUSH_TAP") hear("tapped", payload);
      };
      workers.addEventListener("message", listener);
      // With `addEventListener`, the browser may hold messages back until the document has loaded.
      // This call starts their delivery at once.
      workers.startMessages();
      return () => workers.removeEventListener("message", listener);
    },
    takeTap: async (marker) => readPushPayload(await ask({ ...marker, type: "PUSH_TAKE" })),
  };
}

function permissionOf(permission: NotificationPermission): Permission {
  return permission === "default" ? "undecided" : permission;
}

/**
 * True if the subscription has this server's key. Otherwise the server's messages would be
 * rejected.
 */
function isFor({ options }: PushSubscription, serverKey: string): boolean {
  const key = options.applicationServerKey;
  if (!key) return false;
  // The browser gives the key as bytes, while `serverKey` is compared as URL-safe base64 without
  // padding. The bytes 0xfb 0xff, for example, become "+/8=" and then "-_8". A key with padding
  // wouldn't match.
  const text = btoa(String.fromCharCode(...new Uint8Array(key)));
  return text.replace(/\+/g, "-").replace(/\//g, "_").replace(/=+$/, "") === serverKey;
}

/**
 * Returns null if the endpoint or either key is missing. The text contains all three, so a change
 * in any of them makes it a different address.
 */
function addressOf(subscription: PushSubscription): PushAddress | null {
  const { endpoint, keys: { p256dh, auth } = {} } = subscription.toJSON();
  if (!endpoint || !p256dh || !auth) return null;
  return {
    body: { transport: "web", subscription: { endpoint, keys: { p256dh, auth } } },
    text: `web|${endpoint}|${p256dh}|${auth}`,
  };
}
