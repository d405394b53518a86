/*
 * Drives `createBundleUpdates` against a fake phone. `openPhone` keeps the phone's state in one
 * mutable object that the fake shell, network and callbacks share, so a test changes a field,
 * calls `look` and reads what was downloaded, reported or shown. Each `start()` acts as a new page
 * on the same phone: stored records survive, the state inside the updater doesn't. Offers are
 * really signed, with a key pair made for this run, and the updater's time limits follow a manual
 * clock.
 */
import { createHash, generateKeyPairSync, sign } from "node:crypto";
import { expect, it, vi } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import type { NativeIdentity } from "@/core/native/nativeIdentity";
import type { ShellBundle, ShellPlugins } from "@/core/native/nativeShell";
import type { TextStore } from "@/core/storage";
import type { AppUpdateInfo } from "@/core/update/appUpdateInfo";
import type { NativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { type BundleOffer, isNewer, signedText } from "./bundleManifest";
import { createBundleUpdates } from "./bundleUpdates";
import { createUpdateRecords } from "./updateRecords";

const { publicKey, privateKey } = generateKeyPairSync("ed25519");
const PUBLIC_KEY = Buffer.from(publicKey.export({ format: "jwk" }).x!, "base64url");
const digest = (text: string) => createHash("sha256").update(text).digest("hex");

const NEWER = {
  channel: "direct" as const,
  version: "15.0.10",
  url: "https://files.example/15.0.10.tar",
  sha256: digest("15.0.10"),
  minNativeVersion: 15,
};

function signed(offer: Omit<BundleOffer, "signature">) {
  // The channel is signed but not sent. The phone puts in its own channel before it verifies, so
  // an offer for another channel fails.
  const { channel: _, ...fields } = offer;
  const signature = sign(null, Buffer.from(signedText(offer)), privateKey);
  return { ...fields, signature: signature.toString("base64") };
}

function memory(): TextStore {
  const kept = new Map<string, string>();
  return {
    get: (key) => kept.get(key) ?? null,
    set: (key, text) => !!kept.set(key, text),
    remove: (key) => kept.delete(key),
  };
}

/** A phone with shell 15 that runs version 15.0.9 of the application. */
function openPhone() {
  const phone = {
    identity: { channel: "direct", versionCode: 15 } as NativeIdentity,
    answer: (): Response | Promise<Response> => Response.json(signed(NEWER)),
    online: true,
    visible: true,
    key: PUBLIC_KEY.toString("base64") as string | null,
    running: { id: "a", version: "15.0.9" },
    /** The version of the bundle that was installed with the shell. */
    builtIn: "15.0.0",
    /** The page's own release, if it differs from the bundle's version. */
    release: null as string | null,
    pending: undefined as string | undefined,
    failed: null as { bundle: ShellBundle } | null,
    fetched: (bundle: ShellBundle): ShellBundle | Promise<ShellBundle> => bundle,
    store: memory(),
    clock: createManualClock(Date.UTC(2027, 0, 1, 12)),
    info: {} as Partial<AppUpdateInfo>,
    offer: null as NativeStoreOffer | null,
    reports: [] as string[],
    downloads: [] as string[],
    warnings: [] as string[],
    staged: [] as string[],
    offered: null as (() => Promise<void>) | null,
    addresses: [] as string[],
  };
  const updater: ShellPlugins["BundleUpdater"] = {
    current: async () => ({ bundle: phone.running, native: "15.0.0" }),
    async download({ url, version, checksum }) {
      phone.downloads.push(url);
      // The id carries the version, so `set` and `stage` get it back with `slice(3)`: id-15.0.10
      // gives 15.0.10.
      return phone.fetched({ id: `id-${version}`, version, checksum, status: "success" });
    },
    async set({ id }) {
      phone.running = { id, version: id.slice(3) };
    },
    async stage({ id }) {
      phone.staged.push(id);
      phone.pending = id.slice(3);
    },
    getPending: async () => ({ version: phone.pending }),
    notifyAppReady: vi.fn(async () => {}),
    getFailedUpdate: async () => phone.failed,
  };
  const start = () =>
    createBundleUpdates({
      clock: phone.clock,
      updater,
      identity: async () => phone.identity,
      release: phone.release ?? (phone.running.version || phone.builtIn),
      // A getter, so the key is read at each check. As a copied value, the null of the `no key`
      // case would outlast the restored phone.
      get publicKey() {
        return phone.key;
      },
      records: createUpdateRecords(phone.store, () => 1042),
      visible: () => phone.visible,
      offline: () => !phone.online,
      async fetch(path, signal) {
        phone.addresses.push(path);
        const given = phone.answer();
        if (given instanceof Response) return given;
        // A pending answer must also listen to the signal, as a real fetch does. Otherwise the
        // updater's limit of 10 seconds would have no effect and `look` would never end.
        return new Promise((resolve, reject) => {
          given.then(resolve, reject);
          signal.addEventListener("abort", () => reject(signal.reason));
        });
      },
      showInfo: (info) => Object.assign(phone.info, info),
      report: (_, event, version) => phone.reports.push(`${event} ${version}`),
      setStoreOffer: (offer) => {
        phone.offer = offer;
      },
      offerBundle: (apply) => {
        phone.offered = apply;
      },
      withdrawBundle: () => true,
      warn: (...what) => phone.warnings.push(what.filter(Boolean).join(" ")),
    });
  return { phone, updater, start };
}

it("downloads a newer bundle once, and applies it now or at the next start", async () => {
  const { phone, updater, start } = openPhone();
  const updates = start();
  await updates.look();
  // This check finds the same offer again, but the bundle still held from the first one stops a
  // second download.
  await updates.look();
  // The fake random number 1042 gives bucket 42, as 1042 % 100.
  expect(phone.addresses[0]).toBe("/mobile/android-update?channel=direct&bucket=42");
  expect(phone.downloads).toEqual([NEWER.url]);
  expect(phone.info).toMatchObject({ contentCheck: "available", pendingContent: "15.0.10" });
  expect(updater.notifyAppReady).toHaveBeenCalledTimes(1);

  await updates.stageForNextStart();
  expect(phone.staged).toEqual(["id-15.0.10"]);
  // Nothing is held any more. Now the pending version that the shell names prevents the download.
  await updates.look();
  expect(phone.downloads).toHaveLength(1);

  phone.running = { id: "id-15.0.10", version: "15.0.10" };
  phone.pending = undefined;
  // Two starts on the same day add one report. The new version is activated once, and the day's
  // running report was already sent for 15.0.9.
  await start().look();
  await start().look();
  expect(phone.info).toMatchObject({ contentVersion: "15.0.10", contentCheck: "current" });
  expect(phone.reports).toEqual([
    "activated 15.0.9",
    "running 15.0.9",
    "staged 15.0.10",
    "activated 15.0.10",
  ]);
});

// The shell names 15.0.0 for its built-in bundle, so 15.0.1 looks newer than that, yet the page is
// already release 15.0.7. The comparison with the release rejects it, and an equal version too.
// Only 15.0.9 is taken, and shell 16 meets the least shell 15.
it.each([
  [15, "15.0.7", "15.0.1", 0],
  [15, "15.0.7", "15.0.7", 0],
  [16, "15.0.7", "15.0.9", 1],
])(
  "shell %i with release %s built in, offered %s",
  async (versionCode, builtIn, version, taken) => {
    const { phone, start } = openPhone();
    phone.identity = { ...phone.identity, versionCode };
    Object.assign(phone, { builtIn, running: { id: "builtin", version: "" } });
    phone.answer = () => Response.json(signed({ ...NEWER, version }));
    await start().look();
    expect(phone.downloads).toHaveLength(taken);
  },
);

it("ignores a bundle that isn't newer than the running one", async () => {
  const { phone, start } = openPhone();
  // The offer 15.0.10 is newer than the release 15.0.9 but equal to the bundle's version.
  // Comparing with the release alone would download it again.
  Object.assign(phone, { release: "15.0.9", running: { id: "a", version: NEWER.version } });
  await start().look();
  expect(phone.downloads).toEqual([]);
});

it("never retries a bundle that failed to start, even without storage", async () => {
  const { phone, start } = openPhone();
  await start().look();
  // The shell now names the failed bundle at every start. The first start records it and reports
  // the rollback, since it equals the last download; the second finds it recorded.
  phone.failed = {
    bundle: { id: "b", version: NEWER.version, checksum: NEWER.sha256, status: "error" },
  };
  await start().look();
  await start().look();
  expect(phone.downloads).toHaveLength(1);
  expect(phone.reports.filter((report) => report.startsWith("rolled_back"))).toHaveLength(1);

  // This store keeps nothing. The shell's answer reaches the list in memory before the check, so
  // the bundle stays excluded.
  phone.store = { get: () => null, set: () => false, remove: () => false };
  await start().look();
  expect(phone.downloads).toHaveLength(1);

  // The same version, built again, is another bundle.
  phone.answer = () => Response.json(signed({ ...NEWER, sha256: digest("again") }));
  await start().look();
  expect(phone.downloads).toHaveLength(2);
});

it("checks the store's version even while a bundle downloads slowly", async () => {
  const { phone, start } = openPhone();
  let arrive = () => {};
  phone.fetched = (bundle) =>
    new Promise((resolve) => {
      arrive = () => resolve(bundle);
    });
  const updates = start();
  const looked = updates.look();
  await vi.waitUntil(() => phone.downloads.length > 0);
  phone.answer = () => Response.json({ ...signed(NEWER), store: { latest: 16, minOnline: 16 } });
  // The first call is past its check, so this one isn't turned away as busy. It reads the store's
  // versions but starts no second download while one is running.
  await updates.look();
  expect(phone.offer).toMatchObject({ kind: "required", latestNative: 16 });
  arrive();
  await looked;
  await updates.look();
  expect(phone.downloads).toHaveLength(1);
  expect(phone.info.pendingContent).toBe("15.0.10");
});

type Phone = ReturnType<typeof openPhone>["phone"];
/**
 * Changes the manifest after signing, so the signature no longer fits a changed field. An
 * undefined field disappears in the JSON.
 */
const answerWith = (change: object) => (phone: Phone) => {
  phone.answer = () => Response.json({ ...signed(NEWER), ...change });
};
/**
 * 64 bytes make 88 letters of base64. The cases below replace the first letter, which still
 * decodes, or keep only the last 44 letters.
 */
const { signature } = signed(NEWER);

// The third column is the reason in the `check_failed` warning. Rows without one give no warning:
// the offer isn't wanted, or the download fails, which is reported as `download_failed` instead.
it.each<[string, (phone: Phone) => void, string?]>([
  ["another version", answerWith({ version: "15.0.11" }), "manifest_invalid"],
  ["another address", answerWith({ url: `${NEWER.url}x` }), "manifest_invalid"],
  ["another digest", answerWith({ sha256: digest("other") }), "manifest_invalid"],
  ["another least shell", answerWith({ minNativeVersion: 14 }), "manifest_invalid"],
  ["no least shell", answerWith({ minNativeVersion: undefined }), "manifest_invalid"],
  [
    "another signature",
    answerWith({ signature: (signature[0] === "A" ? "B" : "A") + signature.slice(1) }),
    "manifest_invalid",
  ],
  ["half a signature", answerWith({ signature: signature.slice(44) }), "manifest_invalid"],
  [
    "another channel's manifest",
    (phone) => {
      phone.answer = () => Response.json(signed({ ...NEWER, channel: "myket" }));
    },
    "manifest_invalid",
  ],
  [
    "no key",
    (phone) => {
      phone.key = null;
    },
    "manifest_invalid",
  ],
  ["a manifest that is too long", answerWith({ more: "x".repeat(2048) }), "manifest_too_large"],
  [
    "a server in trouble",
    (phone) => {
      phone.answer = () => new Response("", { status: 500 });
    },
    "manifest_http",
  ],
  [
    "a line that breaks off",
    (phone) => {
      phone.answer = () => new Promise(() => {});
    },
    "unavailable",
  ],
  [
    "a file with one other byte",
    (phone) => {
      phone.fetched = (bundle) => ({ ...bundle, checksum: digest("other") });
    },
    "manifest_invalid",
  ],
  [
    "an older version",
    (phone) => {
      phone.answer = () => Response.json(signed({ ...NEWER, version: "15.0.8" }));
    },
  ],
  [
    "a shell that is too old",
    (phone) => {
      phone.answer = () => Response.json(signed({ ...NEWER, minNativeVersion: 16 }));
    },
  ],
  [
    "a full storage",
    (phone) => {
      phone.fetched = () => Promise.reject(new Error("ENOSPC"));
    },
  ],
  [
    "a download that breaks off",
    (phone) => {
      phone.fetched = () => new Promise(() => {});
    },
  ],
])("keeps the running bundle with %s, and checks again", async (_, spoil, reason) => {
  const { phone, start } = openPhone();
  const intact = { answer: phone.answer, fetched: phone.fetched, key: phone.key };
  spoil(phone);
  const updates = start();
  const looked = updates.look();
  await settle();
  // An hour passes both limits, 10 seconds for the manifest and 30 minutes for the download.
  // `look` can't be awaited earlier, because the hanging cases end only when the clock moves.
  await phone.clock.advance(3_600_000);
  await looked;
  expect(phone.offered).toBeNull();
  expect(phone.info.pendingContent).toBeNull();
  expect(phone.warnings).toEqual(reason ? [`check_failed ${reason}`] : []);

  // The same updater must recover: a failure may not leave it busy, fetching or holding a bundle.
  Object.assign(phone, intact);
  await updates.look();
  expect(phone.info.pendingContent).toBe("15.0.10");
});

// The shell is 15. A `latest` of 16 is an available update, a `minOnline` of 16 a required one
// even if `latest` is missing, and unusable or absent values give unknown without an offer.
it.each([
  [{ latest: 16 }, "available", { kind: "available", version: "16.0.0", latestNative: 16 }],
  [{ latest: 15 }, "current", { kind: "none" }],
  [{ latest: 16, minOnline: 16 }, "required", { kind: "required", latestNative: 16 }],
  [{ minOnline: 16 }, "required", { kind: "required", latestNative: null }],
  [{ latest: 10_001, minOnline: 0 }, "unknown", { kind: "none" }],
  [undefined, "unknown", { kind: "none" }],
])("store %j: %s; the bundle is installed anyway", async (store, apkCheck, offer) => {
  const { phone, start } = openPhone();
  phone.answer = () => Response.json({ ...signed(NEWER), store });
  await start().look();
  expect(phone.info.apkCheck).toBe(apkCheck);
  expect(phone.offer).toMatchObject(offer);
  expect(phone.downloads).toHaveLength(1);
});

it("reports the running version once a day, and nothing while offline", async () => {
  const { phone, start } = openPhone();
  phone.answer = () => new Response(null, { status: 204 });
  // For the built-in bundle the version comes from the shell, and no activation is reported, only
  // the day's running version.
  phone.running = { id: "builtin", version: "" };
  phone.online = false;
  await start().look();
  expect(phone.reports).toEqual([]);
  expect(phone.info.contentCheck).toBe("unavailable");
  phone.online = true;
  await start().look();
  await start().look();
  await phone.clock.advance(86_400_000);
  await start().look();
  expect(phone.reports).toEqual(["running 15.0.0", "running 15.0.0"]);
});

// Only one or two digits count as a kept bucket. Anything else is replaced by a draw, here
// 4_000_000_007 % 100 = 7, and stored so that it stays fixed.
it.each([
  ["42", 42],
  ["100", 7],
  ["-1", 7],
  ["7.5", 7],
  [null, 7],
])("maps bucket %j to %i", (kept, bucket) => {
  const store = memory();
  if (kept) store.set("tarnivo.android-update.bucket", kept);
  expect(createUpdateRecords(store, () => 4_000_000_007).bucket()).toBe(bucket);
  expect(store.get("tarnivo.android-update.bucket")).toBe(String(bucket));
});

// As text, 15.0.10 would sort before 15.0.9. An earlier part outweighs later ones, so 16.0.0 beats
// 15.9.9.
it("compares versions numerically", () => {
  expect(isNewer("15.0.10", "15.0.9")).toBe(true);
  expect(isNewer("16.0.0", "15.9.9")).toBe(true);
  expect(isNewer("15.0.9", "15.0.9")).toBe(false);
  expect(isNewer("14.9.9", "15.0.0")).toBe(false);
});
