/**
 * Closed word lists that travel between this client and its server. The words are sent and
 * compared exactly as listed, name texts and pictures, and stand in the order players see them.
 */

export const NEWS_TYPES = ["news", "event"] as const;
export type NewsType = (typeof NEWS_TYPES)[number];

/** What the button of a news item opens. */
export const NEWS_ACTION_KINDS = ["game"] as const;
export type NewsActionKind = (typeof NEWS_ACTION_KINDS)[number];

export const CURRENCY_KINDS = ["gem"] as const;
export type CurrencyKind = (typeof CURRENCY_KINDS)[number];

/** Answers to "how did you hear of us?". */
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

/** Who the steps of a reported journey belong to. */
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

/** Lowest first: the position is the rank. */
export const RANK_TIERS = ["bronze", "silver", "gold", "diamond", "master", "legend"] as const;
export type RankTier = (typeof RANK_TIERS)[number];

/** What a season's highest climbers are called from then on, highest first. */
export const HONORS = ["arash", "archer", "summiteer"] as const;
export type Honor = (typeof HONORS)[number];

/** Why a player reports another player or a message. */
export const REPORT_REASONS = ["spam", "abuse", "harassment", "cheating", "other"] as const;
export type ReportReason = (typeof REPORT_REASONS)[number];
