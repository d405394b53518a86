import { type ECDH, randomBytes, randomUUID } from "node:crypto";
import { Answer, type Call, type Family, refuse } from "../family";
import { textOf } from "../fields";
import { decryptPush, newKeys } from "../push/encryption";
import { isSignedBy } from "../push/signature";

interface Mailbox {
  endpoint: string;
  /** The key that its messages have to be signed with. */
  sender: string;
  reader: ECDH;
  auth: Buffer;
  messages: unknown[];
}

/**
 * Takes the place of the push services, which browsers get no subscription from without the internet:
 * a test hands its page a mailbox as the browser's subscription, and takes out what arrives.
 */
export default function mailboxes(): Family {
  const all = new Map<string, Mailbox>();
  const named = ({ params }: Call) => all.get(params.id!) ?? refuse(410, {});
  return {
    calls: {},
    levers: {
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
