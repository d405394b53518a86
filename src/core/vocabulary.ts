/**
 * Closed word lists that travel between this client and its server. The words are sent and
 * compared exactly as listed, name texts and pictures, and stand in the order players see them.
 */

/** Where an installed Android app came from. */
export const DISTRIBUTION_CHANNELS = ["direct", "bazaar", "myket"] as const;
export type DistributionChannel = (typeof DISTRIBUTION_CHANNELS)[number];

export const NEWS_TYPES = ["news", "event"] as const;
export type NewsType = (typeof NEWS_TYPES)[number];

/** What the button of a news item opens. */
export const NEWS_ACTION_KINDS = ["game"] as const;
export type NewsActionKind = (typeof NEWS_ACTION_KINDS)[number];

export const AVATAR_FRAMES = [
  "frame-brass",
  "frame-champagne",
  "frame-legend",
  "frame-lagoon",
  "frame-coral",
  "frame-jade",
  "frame-blossom",
  "frame-orbit",
  "frame-lotus",
  "frame-falcon",
  "frame-crown",
  "frame-aurora",
  "frame-phoenix",
  "frame-thunder",
  "frame-galaxy",
] as const;
export type AvatarFrameId = (typeof AVATAR_FRAMES)[number];

export const PROFILE_BANNERS = [
  "banner-persepolis",
  "banner-caspian",
  "banner-reef",
  "banner-grove",
  "banner-sakura",
  "banner-dunes",
  "banner-aurora",
  "banner-orbit",
] as const;
export type ProfileBannerId = (typeof PROFILE_BANNERS)[number];

export const NAME_COLORS = [
  "name-violet",
  "name-gold",
  "name-aqua",
  "name-jade",
  "name-rose",
  "name-amber",
  "name-ice",
  "name-peach",
] as const;
export type NameColorId = (typeof NAME_COLORS)[number];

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

/** The outlines, patterns and symbols an alliance composes its flag from. */
export const FLAG_SHAPES = ["shield", "banner", "pennant", "crest"] as const;
export type FlagShape = (typeof FLAG_SHAPES)[number];

export const FLAG_PATTERNS = [
  "solid",
  "split",
  "chevron",
  "stripe",
  "quartered",
  "horizontal",
  "cross",
  "rays",
] as const;
export type FlagPattern = (typeof FLAG_PATTERNS)[number];

export const FLAG_SYMBOLS = [
  "pawns",
  "star",
  "rook",
  "bolt",
  "crown",
  "mountain",
  "dice",
  "gem",
  "heart",
  "flame",
  "compass",
  "laurel",
] as const;
export type FlagSymbol = (typeof FLAG_SYMBOLS)[number];

export const FLAG_COLORS = [
  "violet",
  "blue",
  "teal",
  "green",
  "red",
  "gold",
  "ivory",
  "ink",
  "orange",
  "rose",
  "cyan",
  "silver",
] as const;
export type FlagColor = (typeof FLAG_COLORS)[number];

/** Who may come into an alliance. */
export const JOIN_POLICIES = ["open", "approval_required", "invite_only"] as const;
export type JoinPolicy = (typeof JOIN_POLICIES)[number];

/** Highest first. */
export const ALLIANCE_ROLES = ["leader", "co_leader", "elder", "member"] as const;
export type AllianceRole = (typeof ALLIANCE_ROLES)[number];

/** What a role may allow; the server decides which role has which. */
export const ALLIANCE_PERMISSIONS = [
  "review_requests",
  "assign_roles",
  "remove_members",
  "view_admin",
  "edit_profile",
  "invite_members",
] as const;
export type AlliancePermission = (typeof ALLIANCE_PERMISSIONS)[number];
