import { isRecord } from "@/core/isRecord";
import type { DistributionChannel } from "@/core/native/distributionChannel";
import { localStore, readStoredJson, type TextStore, writeStoredJson } from "@/core/storage";
import { type BundleName, readBundleName, sameBundle } from "./bundleManifest";

const KEY = "tarnivo.android-update";
const BUCKETS = 100;
/** Older entries are dropped. */
const MAX_FAILED = 8;

/** What the phone stores about its updates. */
export interface UpdateRecords {
  /** A fixed random number from 0 to 99, for offering new bundles to a part of all phones first. */
  bucket(): number;
  /** The last bundle that was downloaded on this channel. */
  downloaded(channel: DistributionChannel): BundleName | null;
  setDownloaded(channel: DistributionChannel, bundle: BundleName): void;
  hasFailed(bundle: BundleName): boolean;
  /** Excludes a bundle from later updates. Returns false if it was excluded already. */
  addFailed(bundle: BundleName): boolean;
  /** What has already been reported to the platform. */
  reported(channel: DistributionChannel): Reported;
  setReported(channel: DistributionChannel, reported: Reported): void;
}

export interface Reported {
  /** Day of the last report about the running version. */
  running?: string;
  /** The version whose first start has been reported. */
  activated?: string;
}

export function createUpdateRecords(
  store: TextStore = localStore,
  random = () => crypto.getRandomValues(new Uint32Array(1))[0]!,
): UpdateRecords {
  const read = (name: string) => readStoredJson<unknown>(`${KEY}.${name}`, null, store);
  const write = (name: string, value: unknown) => writeStoredJson(`${KEY}.${name}`, value, store);
  // Also kept in memory: without storage, a failed bundle would be tried again and again.
  let failed = readFailed(read("failed"));

  return {
    bucket() {
      const kept = store.get(`${KEY}.bucket`) ?? "";
      if (/^\d{1,2}$/.test(kept)) return Number(kept);
      const drawn = random() % BUCKETS;
      store.set(`${KEY}.bucket`, String(drawn));
      return drawn;
    },
    downloaded(channel) {
      const kept = read("downloaded");
      return isRecord(kept) && kept.channel === channel ? readBundleName(kept) : null;
    },
    setDownloaded: (channel, { version, checksum }) =>
      void write("downloaded", { channel, version, checksum }),
    hasFailed: (bundle) => failed.some((other) => sameBundle(other, bundle)),
    addFailed(bundle) {
      const isNew = !failed.some((other) => sameBundle(other, bundle));
      const others = failed.filter(({ checksum }) => checksum !== bundle.checksum);
      failed = [...others, { version: bundle.version, checksum: bundle.checksum }];
      failed = failed.slice(-MAX_FAILED);
      write("failed", failed);
      return isNew;
    },
    reported(channel) {
      const kept = read(`reported.${channel}`);
      return isRecord(kept) ? (kept as Reported) : {};
    },
    setReported: (channel, reported) => void write(`reported.${channel}`, reported),
  };
}

function readFailed(kept: unknown): BundleName[] {
  return Array.isArray(kept) ? kept.flatMap((bundle) => readBundleName(bundle) ?? []) : [];
}
