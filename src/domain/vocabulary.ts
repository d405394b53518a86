/**
 * Values that are sent to and from the server, exactly as written here. They also select texts and
 * pictures. Each list has the order in which players see it.
 */

export const NEWS_TYPES = ["news", "event"] as const;
export type NewsType = (typeof NEWS_TYPES)[number];

export const NEWS_ACTION_KINDS = ["game"] as const;
export type NewsActionKind = (typeof NEWS_ACTION_KINDS)[number];

export const CURRENCY_KINDS = ["gem"] as const;
export type CurrencyKind = (typeof CURRENCY_KINDS)[number];

/** Answers to "How did you hear of us?". */
export const ACQUISITION_ANSWERS = [
  "friend",
  "instagram",
  "telegram",
  "bazaar",
  "myket",
  "google",
  "website",
  "ad",
  "other",
] as const;
export type AcquisitionAnswer = (typeof ACQUISITION_ANSWERS)[number];

export const JOURNEY_AUDIENCES = ["guest", "member"] as const;
export type JourneyAudience = (typeof JOURNEY_AUDIENCES)[number];

export const NOTIFICATION_KINDS = [
  "friend.request",
  "friend.accepted",
  "party.invite",
  "alliance.invite",
  "alliance.application",
  "chat.direct.unread",
  "platform.broadcast",
  "account.credential.added",
  "season.recognized",
  "ascent.summit",
  "ascent.passed",
  "game.reminder",
] as const;
export type NotificationKind = (typeof NOTIFICATION_KINDS)[number];

/** Lowest first. */
export const RANK_TIERS = ["bronze", "silver", "gold", "diamond", "master", "legend"] as const;
export type RankTier = (typeof RANK_TIERS)[number];

/** Lasting titles for the best climbers of a season, highest first. */
export const HONORS = ["arash", "archer", "summiteer"] as const;
export type Honor = (typeof HONORS)[number];

export const REPORT_REASONS = ["spam", "abuse", "harassment", "cheating", "other"] as const;
export type ReportReason = (typeof REPORT_REASONS)[number];
