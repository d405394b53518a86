import { LOOK_SETS, type LookSet } from "@/account/economy/lookSets";
import type { StoreItem } from "@/account/economy/shopRecords";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/Icon";

/** Kinds to filter by, in display order. */
const KINDS = ["avatar_frame", "banner", "name_color", "xp_booster"] as const;

export type ShopFilter = "all" | "sets" | (typeof KINDS)[number];

/** Sets of which the shop has all items. */
export function offeredSets(items: readonly StoreItem[]): LookSet[] {
  const sold = new Set(items.map(({ slug }) => slug));
  return (Object.keys(LOOK_SETS) as LookSet[]).filter((set) =>
    LOOK_SETS[set].every((slug) => sold.has(slug)),
  );
}

/** Returns the available filters; none if there is hardly a choice. */
export function offeredFilters(items: readonly StoreItem[]): ShopFilter[] {
  const kinds = KINDS.filter((kind) => items.some((item) => item.kind === kind));
  const filters = offeredSets(items).length > 0 ? (["sets", ...kinds] as const) : kinds;
  return filters.length < 2 ? [] : ["all", ...filters];
}

export function shownItems(
  items: readonly StoreItem[],
  filter: ShopFilter,
  set: LookSet | null,
): readonly StoreItem[] {
  if (filter === "all") return items;
  if (filter !== "sets") return items.filter(({ kind }) => kind === filter);
  const pieces: readonly string[] = set ? LOOK_SETS[set] : [];
  return items.filter(({ slug }) => pieces.includes(slug));
}

const KIND_ICONS: Readonly<Record<string, IconName>> = {
  board_theme: "board",
  piece_skin: "grid",
  dice_skin: "dice",
  avatar_frame: "profile",
  name_color: "palette",
  banner: "flag",
  emote_pack: "emoji",
  xp_booster: "sparkles",
  mission_reroll: "refresh",
  ticket: "payment",
};

/** Returns the icon for items without a picture. */
export function kindIcon(kind: string): IconName {
  return KIND_ICONS[kind] ?? "sparkles";
}

const PICTURES: Readonly<Record<string, string>> = {
  "booster-xp-1h": "booster/xp-1h",
  "booster-xp-24h": "booster/xp-24h",
};

/**
 * Returns the URL of an item's picture. Items that can be worn have none; they are shown on the
 * player's portrait.
 */
export function itemArtwork(slug: string): string | undefined {
  const drawing = PICTURES[slug];
  return drawing && artworkSrc(drawing);
}
