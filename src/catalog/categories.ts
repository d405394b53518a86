import { collator } from "@/core/format";
import type { GameCategory } from "./games";

export interface CategorySize {
  id: GameCategory;
  games: number;
}

/**
 * The categories of these games, the largest first. `nameOf` returns a category's translated name,
 * for sorting categories of equal size.
 */
export function categoriesBySize(
  games: readonly { categories: readonly GameCategory[] }[],
  language: "fa" | "en",
  nameOf: (category: GameCategory) => string,
): CategorySize[] {
  const sizes = new Map<GameCategory, number>();
  for (const category of games.flatMap((game) => game.categories)) {
    sizes.set(category, (sizes.get(category) ?? 0) + 1);
  }
  const { compare } = collator(language);
  return [...sizes]
    .map(([id, size]) => ({ id, games: size }))
    .sort((a, b) => b.games - a.games || compare(nameOf(a.id), nameOf(b.id)));
}
