/*
 * Implements push messages with two plugins of the native shell: one supplies the token and the
 * configuration, the other handles permission and events. `subscribe` and `existing` both register
 * through `address`, which remembers the token so that `listen` can tell a changed one from a
 * repeated one. Revisions and recorded generations aren't used here, so those methods return null
 * or do nothing.
 */
import { isText } from "@/core/checks";
import { shellPlugin } from "@/core/native/nativeShell";
import { fieldsOf } from "@/core/reading";
import {
  type Permission,
  type PushAddress,
  type PushDevice,
  PushFault,
  withTimeout,
} from "./pushDevice";
import { readPushPayload } from "./pushMessage";

const ANSWER_MS = 15_000;
/** Printable ASCII characters without spaces. */
const TOKEN = /^[\x21-\x7e]{1,4096}$/;

/** Returns null if the installed shell doesn't support push messages. */
export function shellDevice(): PushDevice | null {
  const own = shellPlugin("QebPush");
  const system = shellPlugin("PushNotifications");
  if (!own || !system) return null;

  const permissionOf = (answer: string): Permission =>
    answer === "granted" || answer === "denied" ? answer : "undecided";

  /** The last token that this page requested. */
  let known: string | null = null;
  async function address(): Promise<PushAddress> {
    // The `!` is needed because the null check above doesn't narrow `own` inside a function
    // declaration. The function is reachable only through the object returned after that check.
    const { token = "" } = await withTimeout(ANSWER_MS, own!.register());
    if (!TOKEN.test(token)) throw new PushFault("generic");
    known = token;
    // The prefix keeps this text different from a web address, which starts with "web|".
    return { body: { token }, text: `fcm|${token}` };
  }

  return {
    isWeb: false,
    async prepare() {
      const { configured } = await withTimeout(ANSWER_MS, own.getStatus());
      return configured === true ? null : "notConfigured";
    },
    permission: async () => permissionOf(await system.checkPermission()),
    askPermission: async () => permissionOf(await system.requestPermission()),
    claim: async () => null,
    subscribe: address,
    existing: async () => ((await system.checkPermission()) === "granted" ? address() : null),
    commit: async () => {},
    // Ignores generation and revision and clears the whole device. Both calls start together and
    // share one time limit; if one fails, the other isn't undone.
    async clear() {
      await withTimeout(ANSWER_MS, Promise.all([own.unregister(), system.removeDelivered()]));
    },
    unsubscribe: async () => {},
    shown: async () => null,
    listen(hear, moved) {
      const read = (kind: "arrived" | "tapped") => (detail: unknown) => {
        const { notification, data = detail } = fieldsOf(detail);
        // Accepts three shapes: the payload under `notification.data`, under `data`, or as the
        // detail itself.
        const payload = readPushPayload(notification ? fieldsOf(notification).data : data);
        if (payload) hear(kind, payload);
      };
      // `register` also triggers this event, with an unchanged token.
      const renew = (detail: unknown) => {
        const { token } = fieldsOf(detail);
        // Before this page has requested a token, there is nothing to compare with, so the event
        // is ignored.
        if (known !== null && isText(token) && token !== known) moved();
      };
      const stops: (() => void)[] = [];
      const stop = () => {
        for (const each of stops) each();
      };
      try {
        stops.push(system.on("received", read("arrived")));
        stops.push(system.on("tapped", read("tapped")));
        stops.push(system.on("registration", renew));
      } catch {
        // Removes the listeners added before the failure, because the caller gets no function to
        // stop them.
        stop();
        throw new PushFault("generic");
      }
      return stop;
    },
    takeTap: async () => null,
  };
}
