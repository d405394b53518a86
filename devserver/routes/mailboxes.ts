import { type ECDH, randomBytes, randomUUID } from "node:crypto";
import { textOf } from "../fields";
import { decryptPush, newKeys } from "../push/encryption";
import { isSignedBy } from "../push/signature";
import { Answer, type Call, type RouteGroup, refuse } from "../routeGroup";

interface Mailbox {
  endpoint: string;
  /** Public key of the sender; messages must be signed with it. */
  sender: string;
  reader: ECDH;
  auth: Buffer;
  messages: unknown[];
}

/**
 * Replaces the push services, which browsers can't subscribe to without the internet. A test gives
 * its page a mailbox as the subscription and fetches the messages from it.
 */
export default function mailboxes(): RouteGroup {
  const all = new Map<string, Mailbox>();
  const named = ({ params }: Call) => all.get(params.id!) ?? refuse(410, {});
  return {
    calls: {},
    controls: {
      "POST /mailboxes": ({ headers, body }) => {
        const id = randomUUID();
        const endpoint = `http://${headers.host}/__platform/mailboxes/${id}`;
        const [reader, auth] = [newKeys(), randomBytes(16)];
        all.set(id, { endpoint, sender: textOf(body.sender), reader, auth, messages: [] });
        const p256dh = reader.getPublicKey("base64url");
        return { id, endpoint, keys: { p256dh, auth: auth.toString("base64url") } };
      },
      "POST /mailboxes/:id": (call) => {
        const { endpoint, sender, reader, auth, messages } = named(call);
        if (!isSignedBy(sender, endpoint, call.headers.authorization)) refuse(403, {});
        messages.push(JSON.parse(decryptPush(call.raw, reader, auth)));
        return new Answer(201, {});
      },
      "GET /mailboxes/:id": (call) => ({ messages: named(call).messages.splice(0) }),
      "DELETE /mailboxes/:id": ({ params }) => void all.delete(params.id!),
    },
  };
}
