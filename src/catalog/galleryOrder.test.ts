/*
 * Checks the gallery's order against the real catalog, so changing a game's rank, order or
 * categories can require new expectations here.
 */
import { expect, it } from "vitest";
import { galleryCategories, inGalleryOrder } from "./galleryOrder";
import { type CatalogEntry, gameCatalog } from "./games";

it("the gallery starts with the featured games and ends with quiet ones", () => {
  const ids = inGalleryOrder(gameCatalog, "fa").map((game) => game.id);
  expect(ids.slice(0, 4)).toEqual(["chess", "ludo", "backgammon", "pool"]);
  expect(ids.slice(-4)).toEqual(["hokm", "chaharbarg", "haftkhabis", "dominoes"]);

  const names = { fa: "الف", en: "A" };
  // `hex` has order 33 and `unplaced` has none, so it follows. `loudCards` comes last despite
  // showcase 1, because its category is quiet.
  const [hex] = gameCatalog.filter((game) => game.id === "hex") as [CatalogEntry];
  const unplaced = { ...hex, names, catalogOrder: undefined };
  const loudCards = { ...hex, id: "loud", categories: ["cards"], showcase: 1 } as CatalogEntry;
  expect(inGalleryOrder([loudCards, unplaced, hex], "en")).toEqual([hex, unplaced, loudCards]);
});

it("categories are sorted by size, with the quiet one last", () => {
  const categories = galleryCategories(gameCatalog, "en", (id) => id);
  expect(categories[0]).toEqual({ id: "board", games: 18, quiet: false });
  // Sports has only 3 games, so by size alone cards wouldn't be last.
  expect(categories.at(-1)).toEqual({ id: "cards", games: 4, quiet: true });
});
