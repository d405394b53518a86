import { version } from "../../../package.json";
import { RELEASE_CHANNEL } from "./releaseChannel";

/**
 * The release number, from its one place: settings, crash reports, `/version.json` and bundles all name
 * it. Phones take only bundles with a higher one than theirs, so each release raises it.
 */
export const RELEASE = version;

/** The first number says which Android shell the release was made for. */
const VERSION_CODE = Number.parseInt(RELEASE, 10);

/** What this build is for Android phones; `VITE_…` settings of the build say what only its owner knows. */
export const ANDROID_RELEASE = {
  /** The package name under which the stores list the application. */
  appId: import.meta.env.VITE_ANDROID_APP_ID || "example.tarnivo.app",
  versionCode: VERSION_CODE,
  versionName: `${VERSION_CODE}.0.0`,
  bundleVersion: RELEASE,
  channel: RELEASE_CHANNEL,
  /**
   * Verifies signed bundles: 32 bytes as Base64. There is no default, for whoever held its other half
   * could put their own application on every phone; without a key no bundle is taken.
   */
  updatePublicKey: (import.meta.env.VITE_UPDATE_PUBLIC_KEY as string | undefined) || null,
};
