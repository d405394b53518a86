export const DISTRIBUTION_CHANNELS = ["direct", "bazaar", "myket"] as const;
export type DistributionChannel = (typeof DISTRIBUTION_CHANNELS)[number];
