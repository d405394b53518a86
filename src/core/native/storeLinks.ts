import { buildSettings } from "../requests/buildSettings";
import { ANDROID_RELEASE } from "./androidRelease";
import type { DistributionChannel } from "./distributionChannel";

/** The version of the package that everybody is offered. */
export const FIXED_PACKAGE = 14;
const NEWEST_PACKAGE = 10_000;

/** How people read that version. */
export const DIRECT_VERSION = `${FIXED_PACKAGE}.0.0`;

/** Whether the stores list the application: until its owner has named it, no page there leads to it. */
export const IS_IN_STORES = Boolean(import.meta.env.VITE_ANDROID_APP_ID);

/** Where the Android package of a version lies; null for what is no version. */
export function directApkUrl(versionCode: number | null): string | null {
  if (versionCode === null || !Number.isInteger(versionCode)) return null;
  if (versionCode < 1 || versionCode > NEWEST_PACKAGE) return null;
  const file = `tarnivo-direct-${versionCode}.0.0.apk`;
  return `${buildSettings.apiOrigin}/storage/downloads/android/${file}`;
}

/** Where a browser finds the Android application: the package itself, and its page in each store. */
export const STORE_LINKS: Record<DistributionChannel, string> = {
  direct: directApkUrl(FIXED_PACKAGE)!,
  bazaar: `https://cafebazaar.ir/app/${ANDROID_RELEASE.appId}`,
  myket: `https://myket.ir/app/${ANDROID_RELEASE.appId}`,
};
