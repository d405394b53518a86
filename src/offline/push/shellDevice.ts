/*
 * Builds a push device from two plugins of the Android shell: one registers for the token, the
 * other handles permission and messages. Both must exist, or there is no device. `address` is the
 * one way to a token, shared by `subscribe` and `existing`. Methods with nothing to do here just
 * resolve, so the device still has the full interface.
 */
import { shellPlugin } from "@/core/native/nativeShell";
import { fieldsOf } from "@/core/requests/readFields";
import {
  type Permission,
  type PushAddress,
  type PushDevice,
  PushFault,
  within,
} from "./pushDevice";
import { readPushPayload } from "./pushMessage";

const ANSWER_MS = 15_000;
/** Printable letters of ASCII. */
const TOKEN = /^[\x21-\x7e]{1,4096}$/;

/** Push messages through the Android shell; null where it cannot receive any. */
export function shellDevice(): PushDevice | null {
  const own = shellPlugin("QebPush");
  const system = shellPlugin("PushNotifications");
  if (!own || !system) return null;

  const permissionOf = (answer: string): Permission =>
    answer === "granted" || answer === "denied" ? answer : "undecided";

  async function address(): Promise<PushAddress> {
    // A missing token becomes empty text, which `TOKEN` rejects because it wants at least one
    // letter.
    const { token = "" } = await within(ANSWER_MS, own!.register());
    if (!TOKEN.test(token)) throw new PushFault("generic");
    return { body: { token }, text: `fcm|${token}` };
  }

  return {
    isWeb: false,
    async prepare() {
      const { configured } = await within(ANSWER_MS, own.getStatus());
      return configured === true ? null : "notConfigured";
    },
    permission: async () => permissionOf(await system.checkPermission()),
    askPermission: async () => permissionOf(await system.requestPermission()),
    claim: async () => null,
    subscribe: address,
    // Registers only if permission was already granted, and doesn't ask for it.
    existing: async () => ((await system.checkPermission()) === "granted" ? address() : null),
    commit: async () => {},
    async clear() {
      await within(ANSWER_MS, Promise.all([own.unregister(), system.removeDelivered()]));
    },
    unsubscribe: async () => {},
    shown: async () => null,
    listen(hear) {
      const read = (kind: "arrived" | "tapped") => (detail: unknown) => {
        // The payload may lie in `notification.data`, in `data`, or be the detail itself, tried in
        // that order.
        const { notification, data = detail } = fieldsOf(detail);
        const payload = readPushPayload(notification ? fieldsOf(notification).data : data);
        if (payload) hear(kind, payload);
      };
      const stops = [system.on("received", read("arrived")), system.on("tapped", read("tapped"))];
      return () => {
        for (const stop of stops) stop();
      };
    },
    takeTap: async () => null,
  };
}
