/*
 * Checks the drawings against the names and addresses that the application derives from its own
 * tables and helpers. Where something may be missing, a test gathers the missing entries and
 * compares them with an empty list, so that a failure names them.
 */
import { expect, test } from "vitest";
import { GAME_IDS } from "../../src/catalog/games";
import { artworkTable } from "../../src/ui/artwork/artworkTable";
import { iconSizes } from "../../src/ui/artwork/iconSizes";
import { inDigitsOf } from "../../src/ui/artwork/inDigitsOf";
import { navPictures } from "../../src/ui/artwork/navPictures";
import { foldAddresses, unfoldAddresses } from "../addressBook";
import { readCatalogue } from "./catalogue";

test("every drawing can be loaded, and every game has its four pictures", async () => {
  const { pictures, faults } = await readCatalogue();
  // Faults cover drawing files that failed to load as well as addresses that are drawn twice.
  expect(faults).toEqual([]);
  const names = new Set(pictures.filter((p) => p.family === "games").map((p) => p.name));
  const missing = GAME_IDS.flatMap((id) =>
    ["banner", "icon", "loading", "background"].map((kind) => `${id}/${kind}`),
  ).filter((name) => !names.has(name));
  expect(missing).toEqual([]);
});

test("every game's icon also has the small version that lists use", async () => {
  const { pictures } = await readCatalogue();
  const addresses = new Set(pictures.map(({ address }) => address));
  const icons = pictures.filter(({ name }) => name.endsWith("/icon"));
  // Without this, a filter that matched no icons would let the next check pass on an empty list.
  expect(icons.length).toBeGreaterThanOrEqual(GAME_IDS.length);
  // The first word of a `srcSet` is the address of its first candidate. An icon without a `srcSet`
  // gives undefined here, which no address equals, so it also counts as missing.
  const small = icons.map(({ address }) => iconSizes(address, 88).srcSet?.split(" ")[0]);
  expect(small.filter((address) => !addresses.has(address!))).toEqual([]);
});

test("pictures with digits exist in each language, under the addresses that screens request", async () => {
  const { pictures } = await readCatalogue("games");
  const english = pictures.filter(({ name }) => name.endsWith("@en"));
  const firsts = english.map(({ name }) => pictures.find((p) => p.name === name.slice(0, -3))!);
  expect(firsts.map(({ name }) => name)).toEqual(
    expect.arrayContaining(["math24/guide/learn", "duel2048/icon", "sudoku/banner"]),
  );
  expect(firsts.map(({ address }) => inDigitsOf("en", address))).toEqual(
    english.map(({ address }) => address),
  );
});

test("every picture that screens request by key is drawn", () => {
  const asked = Object.entries({ ...artworkTable, ...navPictures });
  expect(asked.filter(([, address]) => address === "").map(([key]) => key)).toEqual([]);
});

test("the short form of the catalogue that players download gives every address", async () => {
  const { pictures } = await readCatalogue();
  const entries = pictures.map(({ name, address }) => [name, address] as const);
  expect(unfoldAddresses(foldAddresses(entries))).toEqual(Object.fromEntries(entries));
});
