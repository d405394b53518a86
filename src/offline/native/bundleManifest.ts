import { fields, integer, isText, matching, nullOr, optional } from "@/core/checks";
import type { DistributionChannel } from "@/core/native/distributionChannel";
import type { NativeIdentity } from "@/core/native/nativeIdentity";
import { lenientReader, or, type Reader, strictReader } from "@/core/reading";
import type { NativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { isVersion } from "@/core/update/reportNativeUpdate";

/** A newer build of the application, offered to Android phones. */
export interface BundleOffer {
  channel: DistributionChannel;
  version: string;
  url: string;
  /** Digest of the file at `url`. */
  sha256: string;
  /** Version code of the oldest Android shell that can run the bundle. */
  minNativeVersion: number;
  /** Ed25519 signature: 64 bytes as Base64. */
  signature: string;
}

/** Identifies a bundle. The version isn't enough, because the same version can be built twice. */
export interface BundleName {
  version: string;
  checksum: string;
}

const MAX_VERSION_CODE = 10_000;
const isChecksum = matching(/^[0-9a-f]{64}$/);
const isAddress = matching(/^https?:\/\/[\x21-\x7e]+$/);
const isVersionCode = integer(1, MAX_VERSION_CODE);
const readVersionCode = or(isVersionCode, null);
const readVersions = lenientReader({ latest: readVersionCode, minOnline: readVersionCode });

export const readBundleName: Reader<BundleName | null> = strictReader(
  { version: isVersion, checksum: isChecksum },
  {},
);

export function sameBundle(one: BundleName, other: BundleName): boolean {
  return one.version === other.version && one.checksum === other.checksum;
}

const isOffer = fields({
  version: isVersion,
  url: isAddress,
  sha256: isChecksum,
  minNativeVersion: optional(nullOr(isVersionCode)),
  signature: isText,
});

/** Returns null if the manifest has no valid offer. */
export function readBundleOffer(
  manifest: Record<string, unknown>,
  channel: DistributionChannel,
): BundleOffer | null {
  if (!isOffer(manifest)) return null;
  const { version, url, sha256, minNativeVersion, signature } = manifest;
  return { channel, version, url, sha256, minNativeVersion: minNativeVersion ?? 1, signature };
}

/** Compares the installed shell with the versions in the store. */
export function readStore(
  manifest: Record<string, unknown> | null,
  { channel, versionCode }: NativeIdentity,
): { latest: number | null; offer: NativeStoreOffer; check: "unknown" | "current" } {
  const { latest, minOnline } = readVersions(manifest?.store);
  const check = latest === null ? "unknown" : "current";
  if (minOnline !== null && versionCode < minOnline) {
    return { latest, check, offer: { kind: "required", channel, latestNative: latest } };
  }
  if (latest === null || latest <= versionCode) return { latest, check, offer: { kind: "none" } };
  const version = `${latest}.0.0`;
  return { latest, check, offer: { kind: "available", channel, version, latestNative: latest } };
}

/** The signed text, with one field per line. No field can contain a line break. */
export function signedText(offer: Omit<BundleOffer, "signature">): string {
  const { channel, version, url, sha256, minNativeVersion } = offer;
  return ["tarnivo-bundle", channel, version, url, sha256, minNativeVersion].join("\n");
}

/** False if the signature is invalid, or if there is no public key. */
export async function isSigned(offer: BundleOffer, publicKey: string | null): Promise<boolean> {
  if (!publicKey) return false;
  // Many Android web views don't support Ed25519 in `crypto.subtle`.
  const { ed25519 } = await import("@noble/curves/ed25519.js");
  try {
    const text = new TextEncoder().encode(signedText(offer));
    return ed25519.verify(bytesOf(offer.signature), text, bytesOf(publicKey), { zip215: false });
  } catch {
    // The signature or the key isn't valid Base64, or has the wrong length.
    return false;
  }
}

function bytesOf(base64: string): Uint8Array {
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
}

/** Compares versions of three numbers, such as 15.0.2. */
export function isNewer(version: string, than: string): boolean {
  const numbers = version.split(".").map(Number);
  const others = than.split(".").map(Number);
  const differs = numbers.findIndex((number, place) => number !== others[place]);
  return differs >= 0 && numbers[differs]! > others[differs]!;
}
