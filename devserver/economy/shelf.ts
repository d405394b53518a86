import type {
  AvatarFrameId,
  LookSlot,
  NameColorId,
  ProfileBannerId,
} from "../../src/domain/appearance";
import { cosmeticKind } from "../../src/ui/avatars/cosmetics";

export interface ShelfItem {
  /** Only the shop uses this id; everything else uses the slug. */
  id: string;
  slug: string;
  kind: string;
  /** Regular price in gems. */
  list: number;
  /** Current price in gems. */
  paid: number;
  requiredLevel: number;
  /** Null for looks. */
  booster: { multiplier: number; hours: number } | null;
}

type Row = Pick<ShelfItem, "list"> & Partial<ShelfItem>;

/** In the order in which the shop lists them. The plainest are affordable after a few days. */
const LOOKS: Record<AvatarFrameId | ProfileBannerId | NameColorId, Row> = {
  "frame-brass": { list: 80 },
  "frame-champagne": { list: 90 },
  "frame-lagoon": { list: 100 },
  "frame-coral": { list: 120, paid: 90 },
  "frame-jade": { list: 120 },
  "frame-blossom": { list: 120 },
  "frame-orbit": { list: 140 },
  "frame-lotus": { list: 140 },
  "frame-aurora": { list: 180 },
  "frame-thunder": { list: 180 },
  "frame-galaxy": { list: 200 },
  "frame-falcon": { list: 240 },
  "frame-phoenix": { list: 280 },
  "frame-crown": { list: 320, requiredLevel: 3 },
  "frame-legend": { list: 400, requiredLevel: 5 },
  "banner-persepolis": { list: 90 },
  "banner-caspian": { list: 90 },
  "banner-reef": { list: 100 },
  "banner-grove": { list: 100 },
  "banner-sakura": { list: 120 },
  "banner-dunes": { list: 140, paid: 98 },
  "banner-aurora": { list: 160 },
  "banner-orbit": { list: 180 },
  "name-violet": { list: 60 },
  "name-aqua": { list: 60 },
  "name-jade": { list: 60 },
  "name-rose": { list: 60 },
  "name-amber": { list: 70 },
  "name-ice": { list: 70 },
  "name-peach": { list: 70 },
  "name-gold": { list: 120 },
};

const BOOSTERS: Record<string, Row> = {
  "booster-xp-1h": { list: 20, booster: { multiplier: 2, hours: 1 } },
  "booster-xp-24h": { list: 60, booster: { multiplier: 2, hours: 24 } },
};

const KINDS: Record<LookSlot, string> = {
  frame: "avatar_frame",
  banner: "banner",
  name_color: "name_color",
};

/** Starts above the length of the list, so that an id can't be mistaken for an index. */
const FIRST_ID = 101;

export const SHELF: readonly ShelfItem[] = Object.entries({ ...LOOKS, ...BOOSTERS }).map(
  ([slug, row], index) => {
    const slot = cosmeticKind(slug);
    return {
      id: String(FIRST_ID + index),
      slug,
      kind: slot ? KINDS[slot] : "xp_booster",
      paid: row.list,
      requiredLevel: 1,
      booster: null,
      ...row,
    };
  },
);

export function itemBy(field: "id" | "slug", value: string | undefined): ShelfItem | undefined {
  return SHELF.find((item) => item[field] === value);
}
