import { expect, test } from "vitest";
import { GAME_IDS } from "@/catalog/games";
import { readCatalogue } from "./catalogue";

test("every drawing can be read, and every game has its four pictures", async () => {
  const { pictures, faults } = await readCatalogue();
  expect(faults).toEqual([]);
  const names = new Set(pictures.filter((p) => p.family === "games").map((p) => p.name));
  const missing = GAME_IDS.flatMap((id) =>
    ["banner", "icon", "loading", "background"].map((kind) => `${id}/${kind}`),
  ).filter((name) => !names.has(name));
  expect(missing).toEqual([]);
});
