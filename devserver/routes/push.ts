/*
 * Reads, replaces and removes the push registration of the caller's session. Both writing routes
 * end in write, which compares generations so that a client with outdated knowledge can't
 * overwrite a newer registration. A null subscription means removal, and the reply shows the state
 * after the write.
 */
import { fieldsOf } from "../../src/core/reading";
import { isUuid } from "../../src/push/pushMessage";
import {
  createPushRegistrations,
  type PushRegistration,
  type PushSubscriptionRecord,
} from "../push/registrations";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { settingsOf } from "./settings";

/** The push registration of this device. */
export default function push(platform: Platform): RouteGroup {
  const registrations = platform.part(createPushRegistrations);

  /** The Android application uses another push service, for which this server has no key. */
  const isWeb = ({ query, body }: Call) => (query.get("transport") ?? body.transport) === "web";

  function answer(call: Call) {
    if (!isWeb(call)) {
      // Called just for its sign-in check; the result isn't needed.
      signedIn(call);
      return { available: false, registered: false, generation: null, applicationServerKey: null };
    }
    const { generation, subscription } = registrations.of(signedIn(call));
    const { publicKey } = registrations.sender;
    const registered = subscription !== null;
    return { available: true, registered, generation, applicationServerKey: publicKey };
  }

  function write(call: Call, subscription: PushRegistration["subscription"]) {
    const session = signedIn(call);
    const { generation, expectedGeneration = null } = call.body;
    if (!isUuid(generation)) refuse(422, { message: "push.errors.unsupported" });
    // With A stored, a request that expects A and brings B is accepted. Sent again, it still
    // expects A, finds B and gets 409. A client that sends no expected generation is treated as
    // expecting null.
    if (registrations.of(session).generation !== expectedGeneration) {
      refuse(409, { message: "push.errors.stale" });
    }
    registrations.set(session, { generation, subscription });
    return answer(call);
  }

  return {
    calls: {
      "GET /me/push": answer,
      "PUT /me/push": (call) => {
        if (!isWeb(call)) refuse(422, { message: "push.errors.unavailable" });
        // Missing notification settings count as no consent. Removal skips this check, so it works
        // after push was switched off.
        if (!settingsOf(signedIn(call).account).notifications?.push) {
          refuse(403, { message: "push.errors.consent_required" });
        }
        return write(call, readSubscription(call.body.subscription));
      },
      "DELETE /me/push": (call) => write(call, null),
    },
  };
}

const LOOPBACK_HOSTS = ["localhost", "127.0.0.1", "[::1]"];

function readSubscription(value: unknown): PushSubscriptionRecord {
  const { endpoint, keys } = fieldsOf(value);
  const { p256dh, auth } = fieldsOf(keys);
  // URL.parse returns null for an invalid address and doesn't throw, hence the optional access
  // below.
  const address = URL.parse(String(endpoint));
  // Other hosts need https, while loopback hosts may use plain http, as local mailboxes do.
  const isSafe = address?.protocol === "https:" || LOOPBACK_HOSTS.includes(address?.hostname ?? "");
  // Web Push uses an uncompressed P-256 point, 1 + 32 + 32 = 65 bytes, and a secret of 16 bytes.
  const hasKeys = bytesIn(p256dh) === 65 && bytesIn(auth) === 16;
  if (!isSafe || !hasKeys) refuse(422, { message: "push.errors.unsupported" });
  return { endpoint: String(endpoint), keys: { p256dh: String(p256dh), auth: String(auth) } };
}

/**
 * A missing key becomes the text "undefined", which decodes to 6 bytes and so fails both length
 * checks.
 */
const bytesIn = (key: unknown) => Buffer.from(String(key), "base64url").length;
