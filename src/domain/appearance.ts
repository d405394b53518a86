/** The cosmetic items that a player wears. Ids are the server's; unknown ones are ignored. */
export interface Appearance {
  frame?: string | null;
  /** Epoch seconds at which a rented frame ends. Null if the player owns it. */
  expiresAt?: number | null;
  banner?: string | null;
  bannerExpiresAt?: number | null;
  nameColor?: string | null;
  nameColorExpiresAt?: number | null;
}

/** A player wears at most one item per slot. */
export type LookSlot = "frame" | "banner" | "name_color";

/*
 * All cosmetic items, in the order in which players see them. These lists are loaded with the first
 * screen.
 */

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
