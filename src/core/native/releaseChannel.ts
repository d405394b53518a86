import type { DistributionChannel } from "./distributionChannel";

/** The channel that this build is for; the first visit needs it, and nothing else of the release. */
export const RELEASE_CHANNEL: DistributionChannel =
  import.meta.env.VITE_ANDROID_CHANNEL || "direct";
