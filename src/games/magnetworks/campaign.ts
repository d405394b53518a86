/** Best stars of each room, 0 if never finished. Each finished room unlocks the next. */
export type CampaignRecords = readonly number[];

export const LEVELS = 36;

export function campaignScore(records: CampaignRecords): number {
  return records.reduce((sum, stars) => sum + stars, 0);
}

export function highestUnlockedLevel(records: CampaignRecords): number {
  const next = records.indexOf(0);
  return next < 0 ? records.length : next + 1;
}

export function suggestedLevel(records: CampaignRecords): number {
  return Math.min(highestUnlockedLevel(records), LEVELS);
}
