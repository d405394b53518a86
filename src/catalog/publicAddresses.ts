import { buildSettings } from "@/core/requests/buildSettings";

/* Where people find the product and those who make it. Whatever its owner has not set is not shown. */

/** The version of the Android package that is offered for download. */
const ANDROID_PACKAGE = 14;
const NEWEST_PACKAGE = 10_000;

/** Host name of those who run the service; null while it is not set. */
export const DEVELOPER_SITE: string | null = import.meta.env.VITE_DEVELOPER_SITE || null;

/** Where the Android package of a version lies; null for what is no version. */
export function directApkUrl(versionCode: number | null): string | null {
  if (versionCode === null || !Number.isInteger(versionCode)) return null;
  if (versionCode < 1 || versionCode > NEWEST_PACKAGE) return null;
  const file = `tarnivo-direct-${versionCode}.0.0.apk`;
  return `${buildSettings.apiOrigin}/storage/downloads/android/${file}`;
}

/** The package that is offered to everybody. */
export const ANDROID_DOWNLOAD = directApkUrl(ANDROID_PACKAGE)!;
