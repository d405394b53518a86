import { buildSettings } from "../requests/buildSettings";
import { ANDROID_RELEASE } from "./androidRelease";
import type { DistributionChannel } from "./distributionChannel";

/** Version code of the Android package that is offered for download. */
export const FIXED_PACKAGE = 14;
const NEWEST_PACKAGE = 10_000;

export const DIRECT_VERSION = `${FIXED_PACKAGE}.0.0`;

/**
 * False until the build settings name the application's package. Until then the stores' pages
 * aren't linked.
 */
export const IS_IN_STORES = Boolean(import.meta.env.VITE_ANDROID_APP_ID);

/** Returns null if the version code is invalid. */
export function directApkUrl(versionCode: number | null): string | null {
  if (versionCode === null || !Number.isInteger(versionCode)) return null;
  if (versionCode < 1 || versionCode > NEWEST_PACKAGE) return null;
  const file = `tarnivo-direct-${versionCode}.0.0.apk`;
  return `${buildSettings.apiOrigin}/storage/downloads/android/${file}`;
}

/**
 * Where a browser can get the Android application: the package file, and the page in each store.
 */
export const STORE_LINKS: Record<DistributionChannel, string> = {
  direct: directApkUrl(FIXED_PACKAGE)!,
  bazaar: `https://cafebazaar.ir/app/${ANDROID_RELEASE.appId}`,
  myket: `https://myket.ir/app/${ANDROID_RELEASE.appId}`,
};
