import type { DistributionChannel } from "./distributionChannel";

/** In a file of its own, because the first visit needs only this part of the release settings. */
export const RELEASE_CHANNEL: DistributionChannel =
  import.meta.env.VITE_ANDROID_CHANNEL || "direct";
