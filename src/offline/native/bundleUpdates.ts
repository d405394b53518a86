import type { Clock } from "@/core/clock";
import { tehranDay } from "@/core/format";
import { isRecord } from "@/core/isRecord";
import type { NativeIdentity } from "@/core/native/nativeIdentity";
import type { ShellPlugins } from "@/core/native/nativeShell";
import type { AppUpdateInfo } from "@/core/update/appUpdateInfo";
import type { NativeStoreOffer } from "@/core/update/nativeStoreOffer";
import type { reportNativeUpdate } from "@/core/update/reportNativeUpdate";
import {
  type BundleName,
  type BundleOffer,
  isNewer,
  isSigned,
  readBundleName,
  readBundleOffer,
  readStore,
  sameBundle,
} from "./bundleManifest";
import type { UpdateRecords } from "./updateRecords";

export interface BundleUpdates {
  /** Confirms once that this bundle has started, then checks for a newer one and downloads it. */
  look(): Promise<void>;
  /**
   * Call this when the application goes to the background. A downloaded bundle is then used at
   * the next start.
   */
  stageForNextStart(): Promise<void>;
}

export interface BundleWorld {
  clock: Clock;
  updater: ShellPlugins["BundleUpdater"];
  identity(): Promise<NativeIdentity>;
  /**
   * The release of this page. For the bundle that was installed with the shell, the shell doesn't
   * know it.
   */
  release: string;
  /** The key that verifies offers. */
  publicKey: string | null;
  records: UpdateRecords;
  visible(): boolean;
  offline(): boolean;
  /** `path` is relative to the API's base. */
  fetch(path: string, signal: AbortSignal): Promise<Response>;
  /** Updates the versions on the settings screen. */
  showInfo(info: Partial<AppUpdateInfo>): void;
  report: typeof reportNativeUpdate;
  setStoreOffer(offer: NativeStoreOffer): void;
  /** Offers a downloaded bundle, which replaces the page when that doesn't disturb the player. */
  offerBundle(apply: () => Promise<void>): void;
  /** Returns false if the bundle is already being applied. */
  withdrawBundle(): boolean;
  warn(what: string, reason?: string): void;
}

const MANIFEST_MS = 10_000;
const MAX_LETTERS = 2048;
/** If the connection breaks, the shell's download may never end. */
const DOWNLOAD_MS = 1_800_000;
const NAMED_REASONS = ["manifest_http", "manifest_invalid", "manifest_too_large"];

export const UNAVAILABLE = { apkCheck: "unavailable", contentCheck: "unavailable" } as const;

export function createBundleUpdates(world: BundleWorld): BundleUpdates {
  const { clock, updater, records, showInfo } = world;
  let identity: NativeIdentity | null = null;
  /** The version of the running bundle. */
  let running: string | null = null;
  let busy = false;
  let fetching = false;
  /** A downloaded bundle that is neither applied nor staged yet. */
  let held: { id: string; version: string } | null = null;
  let staging = Promise.resolve();
  const reported = new Set<string>();

  async function begin(): Promise<NativeIdentity | null> {
    try {
      // A busy phone may answer too late, so try twice. Otherwise the shell would roll back a
      // working bundle.
      const found = await world.identity().catch(world.identity);
      showInfo({ installed: found });
      await updater.notifyAppReady();
      await reportStart(found).catch(() => {});
      return found;
    } catch {
      showInfo(UNAVAILABLE);
      world.warn("ready_failed");
      return null;
    }
  }

  async function reportStart(installed: NativeIdentity): Promise<void> {
    const { channel } = installed;
    const failed = readBundleName((await updater.getFailedUpdate())?.bundle);
    if (failed && records.addFailed(failed)) {
      const downloaded = records.downloaded(channel);
      if (downloaded && sameBundle(downloaded, failed)) {
        world.report(channel, "rolled_back", failed.version);
      }
    }

    const { bundleId, version } = await readRunning(installed);
    if (world.offline()) return;
    const lastReport = records.reported(channel);
    const activated = bundleId === "builtin" ? lastReport.activated : version;
    const today = String(tehranDay(clock.now()));
    if (activated !== lastReport.activated) world.report(channel, "activated", version);
    if (today !== lastReport.running) world.report(channel, "running", version);
    records.setReported(channel, { running: today, activated });
  }

  async function readRunning(installed: NativeIdentity) {
    const { bundle, native } = await updater.current();
    const version = bundle.id === "builtin" ? native : bundle.version;
    showInfo({ installed, nativeVersion: native, contentVersion: version });
    return { bundleId: bundle.id, version };
  }

  function reportOnce(event: "unsupported" | "check_failed"): void {
    if (!identity || !running || reported.has(event)) return;
    reported.add(event);
    world.report(identity.channel, event, running);
  }

  /** Keeps the running bundle. The next check tries again. */
  function failed(error: unknown): null {
    const message = error instanceof Error ? error.message : "";
    const reason = NAMED_REASONS.includes(message) ? message : "unavailable";
    showInfo(UNAVAILABLE);
    world.warn("check_failed", reason);
    if (reason !== "unavailable") reportOnce("check_failed");
    return null;
  }

  /** Returns the bundle that should be downloaded, or null. */
  async function check(installed: NativeIdentity): Promise<BundleOffer | null> {
    const { channel } = installed;
    showInfo({ apkCheck: "checking", contentCheck: "checking" });
    await staging;
    const [{ bundleId, version }, { version: pending }] = await Promise.all([
      readRunning(installed),
      updater.getPending(),
    ]);
    running = version;
    showInfo({ pendingContent: pending ?? held?.version ?? null });

    const manifest = await readManifest(channel);
    const store = readStore(manifest, installed);
    const apkCheck = store.offer.kind === "none" ? store.check : store.offer.kind;
    showInfo({ latestNative: store.latest, apkCheck });
    // Reported first, because the rest of the manifest may be invalid, and the player must know
    // that this version can't play online.
    if (store.offer.kind === "required") {
      world.setStoreOffer(store.offer);
      reportOnce("unsupported");
    }
    const offer = manifest?.version === undefined ? null : await readOffer(manifest, channel);
    world.setStoreOffer(store.offer);

    const runs = offer !== null && installed.versionCode >= offer.minNativeVersion;
    const isNews =
      runs &&
      isNewer(offer.version, world.release) &&
      (bundleId === "builtin" || isNewer(offer.version, version));
    const otherwise = runs ? "current" : "unknown";
    showInfo({ contentCheck: pending || isNews ? "available" : otherwise });
    return isNews && !pending && !records.hasFailed(nameOf(offer)) ? offer : null;
  }

  /** Returns null if the platform has no manifest for this channel. */
  async function readManifest(channel: string): Promise<Record<string, unknown> | null> {
    const abort = new AbortController();
    const disarm = clock.after(MANIFEST_MS, () => abort.abort());
    try {
      const query = `channel=${channel}&bucket=${records.bucket()}`;
      const response = await world.fetch(`/mobile/android-update?${query}`, abort.signal);
      if (response.status === 204 || response.status === 404) return null;
      if (!response.ok) throw new Error("manifest_http");
      const text = await response.text();
      if (text.length > MAX_LETTERS) throw new Error("manifest_too_large");
      const manifest: unknown = JSON.parse(text);
      if (!isRecord(manifest)) throw new Error("manifest_invalid");
      return manifest;
    } finally {
      disarm();
    }
  }

  async function readOffer(
    manifest: Record<string, unknown>,
    channel: NativeIdentity["channel"],
  ): Promise<BundleOffer> {
    const offer = readBundleOffer(manifest, channel);
    if (!offer || !(await isSigned(offer, world.publicKey))) throw new Error("manifest_invalid");
    return offer;
  }

  async function fetchBundle(offer: BundleOffer): Promise<void> {
    const { channel, version, url } = offer;
    const wanted = nameOf(offer);
    const download = updater.download({ url, ...wanted });
    const bundle = await withTimeout(clock, DOWNLOAD_MS, download).catch(() => null);
    if (!bundle) return world.report(channel, "download_failed", version);
    const { id, status } = bundle;
    if (!sameBundle(bundle, wanted) || !id || id === "builtin" || status === "error") {
      throw new Error("manifest_invalid");
    }

    records.setDownloaded(channel, wanted);
    held = { id, version };
    showInfo({ pendingContent: version });
    world.report(channel, "staged", version);
    if (world.visible()) world.offerBundle(() => updater.set({ id }));
    else await stageForNextStart();
  }

  async function stageForNextStart(): Promise<void> {
    if (!held || !world.withdrawBundle()) return;
    const { id } = held;
    held = null;
    staging = updater.stage({ id }).catch(() => {
      showInfo({ pendingContent: null, contentCheck: "unavailable" });
      world.warn("stage_failed");
    });
    await staging;
  }

  return {
    stageForNextStart,
    async look() {
      if (busy) return;
      busy = true;
      let offer: BundleOffer | null = null;
      try {
        identity ??= await begin();
        if (!identity || !world.visible()) return;
        if (world.offline()) showInfo(UNAVAILABLE);
        else offer = await check(identity).catch(failed);
      } finally {
        busy = false;
      }
      if (!offer || held || fetching) return;
      // Not part of `busy`, because a download can take long, and the store can be checked
      // meanwhile.
      fetching = true;
      await fetchBundle(offer).catch(failed);
      fetching = false;
    },
  };
}

function nameOf({ version, sha256 }: BundleOffer): BundleName {
  return { version, checksum: sha256 };
}

function withTimeout<Value>(clock: Clock, ms: number, promise: Promise<Value>): Promise<Value> {
  return new Promise((resolve, reject) => {
    const cancel = clock.after(ms, () => reject(new Error("too late")));
    promise.then(resolve, reject).finally(cancel);
  });
}
