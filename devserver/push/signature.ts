/*
 * Creates and checks the header by which a push service recognises the sender. `signFor` signs the
 * endpoint's origin, an expiry time and a contact with the private key, and adds the public key.
 * `isSignedBy` takes the header apart again and compares it with the key and endpoint expected.
 */
import { createPublicKey, generateKeyPairSync, type KeyObject, sign, verify } from "node:crypto";
import { isRecord } from "../../src/core/isRecord";
import { nowSeconds } from "../clock";

/** Identifies this server to push services. */
export interface Sender {
  privateKey: KeyObject;
  /** Uncompressed, as browsers need it to subscribe. */
  publicKey: string;
}

/**
 * Twelve hours, counted on the server clock when signing and when checking.
 */
const SIGNED_FOR_S = 12 * 3600;
/**
 * JWT needs the two numbers of the signature side by side, 64 bytes in all. Node's default is DER,
 * which verifiers of ES256 reject.
 */
const ECDSA = { dsaEncoding: "ieee-p1363" } as const;

export function newSender(): Sender {
  const { privateKey, publicKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });
  const { x, y } = publicKey.export({ format: "jwk" });
  // The leading 4 marks an uncompressed point, followed by 32 bytes each for x and y: 65 bytes in
  // all.
  const point = [Buffer.from([4]), Buffer.from(x!, "base64url"), Buffer.from(y!, "base64url")];
  return { privateKey, publicKey: Buffer.concat(point).toString("base64url") };
}

/** Returns the authorization header for a message to this endpoint (RFC 8292). */
export function signFor(endpoint: string, { privateKey, publicKey }: Sender, contact: string) {
  const claims = {
    aud: new URL(endpoint).origin,
    exp: nowSeconds() + SIGNED_FOR_S,
    sub: `mailto:${contact}`,
  };
  const signed = [{ typ: "JWT", alg: "ES256" }, claims].map(encode).join(".");
  const signature = sign("sha256", Buffer.from(signed), { key: privateKey, ...ECDSA });
  return `vapid t=${signed}.${signature.toString("base64url")}, k=${publicKey}`;
}

/** Whether the header was signed with the key that the subscription was created for. */
export function isSignedBy(publicKey: string, endpoint: string, header = ""): boolean {
  // `signed` is the header and claims with the dot between them, exactly as signed, and `claims`
  // is the second half of it. If the pattern doesn't match, all are undefined and the result is
  // false.
  const [, signed, claims, signature, key] =
    /^vapid t=([\w-]+\.([\w-]+))\.([\w-]+), k=([\w-]+)$/.exec(header) ?? [];
  if (!signed || !claims || !signature || key !== publicKey) return false;
  const said: unknown = JSON.parse(Buffer.from(claims, "base64url").toString());
  const point = Buffer.from(publicKey, "base64url");
  // Skips the leading marker byte: x is bytes 1 to 32, y the rest.
  const [x, y] = [point.subarray(1, 33), point.subarray(33)].map((half) =>
    half.toString("base64url"),
  );
  const jwk = { kty: "EC", crv: "P-256", x, y } as const;
  return (
    isRecord(said) &&
    said.aud === new URL(endpoint).origin &&
    Number(said.exp) > nowSeconds() &&
    verify(
      "sha256",
      Buffer.from(signed),
      { key: createPublicKey({ key: jwk, format: "jwk" }), ...ECDSA },
      Buffer.from(signature, "base64url"),
    )
  );
}

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString("base64url");
