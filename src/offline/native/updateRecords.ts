import { isRecord } from "@/core/isRecord";
import type { DistributionChannel } from "@/core/native/distributionChannel";
import { localStore, readStoredJson, type TextStore, writeStoredJson } from "@/core/storage";
import { type BundleName, readBundleName, sameBundle } from "./bundleManifest";

const KEY = "tarnivo.android-update";
const BUCKETS = 100;
const MOST_FAILED = 8;

/** What this phone remembers of its updates from one start to the next. */
export interface UpdateRecords {
  /** 0 to 99: a new bundle reaches some of all phones first. */
  bucket(): number;
  /** The last bundle that was downloaded, for the channel that it came on. */
  downloaded(channel: DistributionChannel): BundleName | null;
  setDownloaded(channel: DistributionChannel, bundle: BundleName): void;
  hasFailed(bundle: BundleName): boolean;
  /** Never again this one. False when that was known. */
  addFailed(bundle: BundleName): boolean;
  /** What the platform was told already. */
  reported(channel: DistributionChannel): Reported;
  setReported(channel: DistributionChannel, reported: Reported): void;
}

export interface Reported {
  /** Day of the last report on what is running. */
  running?: string;
  /** The bundle whose first start was reported. */
  activated?: string;
}

export function createUpdateRecords(
  store: TextStore = localStore,
  random = () => crypto.getRandomValues(new Uint32Array(1))[0]!,
): UpdateRecords {
  const read = (name: string) => readStoredJson<unknown>(`${KEY}.${name}`, null, store);
  const write = (name: string, value: unknown) => writeStoredJson(`${KEY}.${name}`, value, store);
  // Also held here: where nothing can be stored, a bundle must not be tried twice in one page.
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
      failed = failed.slice(-MOST_FAILED);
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
