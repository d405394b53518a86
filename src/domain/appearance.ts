/** The looks a player wears. Ids come as the server sends them; an unknown one shows as none. */
export interface Appearance {
  frame?: string | null;
  /** When the rented frame ends, in epoch seconds; null for one that is owned. */
  expiresAt?: number | null;
  banner?: string | null;
  bannerExpiresAt?: number | null;
  nameColor?: string | null;
  nameColorExpiresAt?: number | null;
}

/** The kinds of look; a player wears one of each. */
export type LookSlot = "frame" | "banner" | "name_color";

/* The looks that there are, in the order players see them. The first screen knows them too. */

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
