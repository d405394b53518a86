/*
 * Encrypts push messages for a browser and decrypts them again. Both directions agree on a shared
 * secret through their key pairs, then pass it to `contentKeys`, which derives the same key and
 * nonce on either side. The salt and the sender's public key travel unencrypted at the front of
 * the message, since the reader needs them for this.
 */
import {
  createCipheriv,
  createDecipheriv,
  createECDH,
  type ECDH,
  hkdfSync,
  randomBytes,
} from "node:crypto";

/** The keys of a push subscription, in unpadded base64url. */
export interface PushKeys {
  /** The subscriber's public key, uncompressed. */
  p256dh: string;
  auth: string;
}

const CURVE = "prime256v1";
const SALT_BYTES = 16;
/**
 * The message is a single record, so the text, its end marker and the tag must fit together: 4096
 * - 1 - 16 leaves 4079 bytes of text.
 */
const RECORD_BYTES = 4096;
const TAG_BYTES = 16;
/** Marks the end of the text in the last record. */
const LAST_RECORD = Buffer.from([2]);

export const newKeys = (): ECDH => {
  const keys = createECDH(CURVE);
  keys.generateKeys();
  return keys;
};

/** Encrypts a message for the browser with these keys (RFC 8291). */
export function encryptPush(
  text: string,
  reader: PushKeys,
  salt: Buffer = randomBytes(SALT_BYTES),
  sender: ECDH = newKeys(),
): Buffer {
  const readerKey = Buffer.from(reader.p256dh, "base64url");
  const senderKey = sender.getPublicKey();
  const auth = Buffer.from(reader.auth, "base64url");
  const secret = sender.computeSecret(readerKey);
  const { key, nonce } = contentKeys({ secret, auth, readerKey, senderKey, salt });
  const cipher = createCipheriv("aes-128-gcm", key, nonce);
  // Four bytes for the record size and one for the length of the key that follows, which is 65 for
  // an uncompressed point.
  const size = Buffer.alloc(5);
  size.writeUInt32BE(RECORD_BYTES);
  size.writeUInt8(senderKey.length, 4);
  return Buffer.concat([
    salt,
    size,
    senderKey,
    cipher.update(text, "utf8"),
    cipher.update(LAST_RECORD),
    cipher.final(),
    cipher.getAuthTag(),
  ]);
}

/** Decrypts a message as the subscribed browser does. */
export function decryptPush(message: Buffer, reader: ECDH, auth: Buffer): string {
  const salt = message.subarray(0, SALT_BYTES);
  const keyStart = SALT_BYTES + 5;
  // With a 65-byte key the text starts at 21 + 65 = 86.
  const textStart = keyStart + message.readUInt8(keyStart - 1);
  const senderKey = message.subarray(keyStart, textStart);
  const secret = reader.computeSecret(senderKey);
  const readerKey = reader.getPublicKey();
  const { key, nonce } = contentKeys({ secret, auth, readerKey, senderKey, salt });
  const cipher = createDecipheriv("aes-128-gcm", key, nonce);
  // Must be set before `final`, which throws if the message or the keys don't match the tag.
  cipher.setAuthTag(message.subarray(-TAG_BYTES));
  const padded = Buffer.concat([
    cipher.update(message.subarray(textStart, -TAG_BYTES)),
    cipher.final(),
  ]);
  // Padding may follow the marker. Searching from the end finds the marker even if the text
  // contains the same byte.
  return padded.subarray(0, padded.lastIndexOf(LAST_RECORD)).toString("utf8");
}

interface Exchange {
  secret: Buffer;
  auth: Buffer;
  readerKey: Buffer;
  senderKey: Buffer;
  salt: Buffer;
}

/**
 * The reader's key comes before the sender's in both directions. Swapping them on one side would
 * give different keys, and decryption would fail.
 */
function contentKeys({ secret, auth, readerKey, senderKey, salt }: Exchange) {
  const both = Buffer.concat([Buffer.from("WebPush: info\0"), readerKey, senderKey]);
  const material = derive(secret, auth, both, 32);
  return {
    key: derive(material, salt, "Content-Encoding: aes128gcm\0", 16),
    nonce: derive(material, salt, "Content-Encoding: nonce\0", 12),
  };
}

const derive = (material: Buffer, salt: Buffer, info: string | Buffer, length: number) =>
  Buffer.from(hkdfSync("sha256", material, salt, info, length));
