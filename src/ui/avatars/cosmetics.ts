import {
  type Appearance,
  AVATAR_FRAMES,
  type AvatarFrameId,
  type LookSlot,
  NAME_COLORS,
  type NameColorId,
  PROFILE_BANNERS,
  type ProfileBannerId,
} from "@/domain/appearance";

/**
 * Returns the id if it is a known frame, otherwise null. The functions below do the same for their
 * kinds.
 */
export const cosmeticFrameId = memberOf<AvatarFrameId>(AVATAR_FRAMES);
export const cosmeticBannerId = memberOf<ProfileBannerId>(PROFILE_BANNERS);
export const cosmeticNameColorId = memberOf<NameColorId>(NAME_COLORS);

export function cosmeticKind(id: string | null | undefined): LookSlot | null {
  if (cosmeticFrameId(id)) return "frame";
  if (cosmeticBannerId(id)) return "banner";
  return cosmeticNameColorId(id) ? "name_color" : null;
}

/** Returns the appearance with these items applied, for previews. */
export function applyEquipped(ids: readonly string[], appearance?: Appearance | null): Appearance {
  const worn: Appearance = { frame: null, expiresAt: null, ...appearance };
  for (const id of ids) {
    const kind = cosmeticKind(id);
    if (kind === "frame") Object.assign(worn, { frame: id, expiresAt: null });
    if (kind === "banner") Object.assign(worn, { banner: id, bannerExpiresAt: null });
    if (kind === "name_color") Object.assign(worn, { nameColor: id, nameColorExpiresAt: null });
  }
  return worn;
}

function memberOf<Id extends string>(ids: readonly Id[]) {
  return (id: string | null | undefined): Id | null => ids.find((known) => known === id) ?? null;
}
