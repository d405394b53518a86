import { createHash, generateKeyPairSync, type KeyPairKeyObjectResult, sign } from "node:crypto";
import type { IncomingMessage } from "node:http";
import { type BundleOffer, signedText } from "../../src/offline/native/bundleManifest";
import { refuse } from "../routeGroup";
import { minNativeVersionOf, packRelease, releaseOf } from "./releases";

/** The updates on offer for Android phones, and what phones reported. */
export interface UpdateDesk {
  store: { latest?: number; minOnline?: number };
  bundle: Bundle | null;
  /** Version of the last bundle. Phones only install higher ones. */
  lastVersion: string | null;
  events: Record<string, unknown>[];
  /** Generated at each start, so that no other server can sign updates for its builds. */
  keys: KeyPairKeyObjectResult;
}

interface Bundle extends Pick<BundleOffer, "version" | "sha256" | "minNativeVersion"> {
  file: Buffer;
}

export function createUpdateDesk(): UpdateDesk {
  return {
    store: {},
    bundle: null,
    lastVersion: null,
    events: [],
    keys: generateKeyPairSync("ed25519"),
  };
}

export function publicKeyOf({ keys }: UpdateDesk): string {
  const { x } = keys.publicKey.export({ format: "jwk" });
  return Buffer.from(x!, "base64url").toString("base64");
}

/** Simulated faults: the bundle never starts, or one byte of it is wrong. */
export type BundleFault = "broken" | "changed";

/** Packs a build as an update. Without a given version, it gets the next higher one. */
export async function offerBundle(
  desk: UpdateDesk,
  from: string,
  { version, minNativeVersion, fault }: Partial<Bundle> & { fault?: BundleFault },
): Promise<void> {
  const next = version ?? raised(desk.lastVersion ?? (await releaseOf(from)));
  const settings = { version: next, publicKey: publicKeyOf(desk), broken: fault === "broken" };
  const file = await packRelease(from, settings);
  const sha256 = createHash("sha256").update(file).digest("hex");
  if (fault === "changed") file[file.length >> 1]! ^= 1;
  desk.bundle = {
    version: next,
    minNativeVersion: minNativeVersion ?? (await minNativeVersionOf(from)),
    sha256,
    file,
  };
  desk.lastVersion = next;
}

function raised(version: string): string {
  return version.replace(/\d+$/, (last) => String(Number(last) + 1));
}

/** Refuses to seat players whose Android application is too old. */
export function mustBeNewEnough({ store }: UpdateDesk, { headers }: IncomingMessage): void {
  const versionCode = Number(/^\w+\/(\d+)$/.exec(String(headers["x-tarnivo-native"]))?.[1]);
  if (versionCode < (store.minOnline ?? 0)) refuse(426, { message: "appUpdate.errors.required" });
}

/** The update offer for phones of a channel; `origin` is this server's address. */
export function signedOffer({ bundle, keys }: UpdateDesk, channel: string, origin: string) {
  if (!bundle) return {};
  const { version, sha256, minNativeVersion } = bundle;
  const url = `${origin}/storage/bundles/${sha256}.tar`;
  const offer = { version, url, sha256, minNativeVersion };
  const text = signedText({ ...offer, channel: channel as BundleOffer["channel"] });
  const signature = sign(null, Buffer.from(text), keys.privateKey);
  return { ...offer, signature: signature.toString("base64") };
}
