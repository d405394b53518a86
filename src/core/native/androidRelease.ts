import { version } from "../../../package.json";

/**
 * The release number, defined in one place only. Phones install only bundles with a higher number
 * than theirs, so each release must increase it. The first part is the version code of the oldest
 * Android shell that can run this release.
 */
export const RELEASE = version;

/** Build settings for Android (`VITE_…`). The channel is in `releaseChannel.ts`. */
export const ANDROID_RELEASE = {
  appId: import.meta.env.VITE_ANDROID_APP_ID || "example.tarnivo.app",
  /**
   * Public key that verifies signed bundles: 32 bytes as Base64. Without one, no bundle is
   * accepted. There must be no default, because the owner of its private key could install code on
   * every phone.
   */
  updatePublicKey: (import.meta.env.VITE_UPDATE_PUBLIC_KEY as string | undefined) || null,
};
