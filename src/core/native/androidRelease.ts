import { version } from "../../../package.json";

/**
 * The release number, from its one place: settings, crash reports, `/version.json` and bundles all name
 * it. Phones take only bundles with a higher one than theirs, so each release raises it. Its first number
 * is the version code of the oldest Android shell that the release runs in.
 */
export const RELEASE = version;

/**
 * What this build is for Android phones, as its owner has set it (`VITE_…`). The channel stands in
 * `releaseChannel.ts`.
 */
export const ANDROID_RELEASE = {
  /** The package name under which the stores list the application. */
  appId: import.meta.env.VITE_ANDROID_APP_ID || "example.tarnivo.app",
  /**
   * Verifies signed bundles: 32 bytes as Base64. There is no default, for whoever held its other half
   * could put their own application on every phone; without a key no bundle is taken.
   */
  updatePublicKey: (import.meta.env.VITE_UPDATE_PUBLIC_KEY as string | undefined) || null,
};
