import { collator } from "@/core/format";
import { type CategorySize, categoriesBySize } from "./categories";
import type { CatalogEntry, GameCategory } from "./games";

/** The public gallery shows these categories last, and their games after all others. */
const QUIET_CATEGORIES: readonly GameCategory[] = ["cards"];

export interface GalleryCategory extends CategorySize {
  quiet: boolean;
}

type GalleryGame = Pick<CatalogEntry, "categories" | "showcase" | "names"> & {
  catalogOrder?: number;
};

/** The order of the public gallery, with the showcase games first. */
export function inGalleryOrder<Game extends GalleryGame>(
  games: readonly Game[],
  language: "fa" | "en",
): Game[] {
  const order = (game: Game) => game.catalogOrder ?? Number.POSITIVE_INFINITY;
  const { compare } = collator(language);
  return [...games].sort(
    (a, b) =>
      showcaseRank(a) - showcaseRank(b) ||
      // Without this comparison, two games without an order would give `Infinity - Infinity`, which
      // is NaN.
      (order(a) === order(b) ? 0 : order(a) - order(b)) ||
      compare(a.names[language], b.names[language]),
  );
}

/** Like `categoriesBySize`, but with the quiet categories last. */
export function galleryCategories(
  games: readonly GalleryGame[],
  language: "fa" | "en",
  nameOf: (category: GameCategory) => string,
): GalleryCategory[] {
  return categoriesBySize(games, language, nameOf)
    .map((category) => ({ ...category, quiet: QUIET_CATEGORIES.includes(category.id) }))
    .sort((a, b) => Number(a.quiet) - Number(b.quiet));
}

function showcaseRank({ categories, showcase }: GalleryGame): number {
  if (categories.some((category) => QUIET_CATEGORIES.includes(category))) {
    return Number.MAX_SAFE_INTEGER;
  }
  return showcase > 0 ? showcase : Number.MAX_SAFE_INTEGER - 1;
}
