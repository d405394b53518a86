/*
 * Holds the built app to download limits and checks which code loads together. Home and the styles
 * are measured in a browser, while the other tests read the build output. The last three use
 * fetchedWith, which turns the key of a module into the names of the files loaded along with it,
 * and look for names that must not be there.
 */
import { existsSync, readdirSync, statSync } from "node:fs";
import type { Browser } from "playwright-core";
import { expect, inject, it } from "vitest";
import { builtFiles, filesWith, hashOverheadOf, measureDownloads } from "../bench/downloads";
import { measureFirstVisit } from "../bench/slowConnection";
import { TABLE_MODULES } from "../scripts/chunks";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

/** Upper limit in bytes for everything that loads before the first game can be pressed. */
const FIRST_VISIT = 147_500;
/**
 * The first font file is counted separately, because it can arrive just before or after that
 * moment.
 */
const FONT = 42_000;
const LAUNCH_PICTURE = 90_000;
/**
 * Upper limit in bytes for the scripts that a first table adds, without the engine and the address
 * of each game.
 */
const FIRST_TABLE = 38_760;
/**
 * Lets the limit grow with the catalog: 10 games would allow 38,760 + 600 = 39,360 bytes.
 */
const GAME_ADDRESS = 60;

/**
 * A folder without package.ts doesn't count as a game.
 */
const GAMES = readdirSync("src/games").filter((id) => existsSync(`src/games/${id}/package.ts`));

it("home needs only a small download", async () => {
  const { bytes, scripts } = await measureFirstVisit(await browserOfTest(), inject("builtUrl"));
  const waitedFor = ["document", "script", "image"].map((kind) => bytes[kind]!);
  // Catches a measurement that missed something: a small kind fails, and so does an absent one,
  // because the minimum becomes NaN.
  expect(Math.min(...waitedFor)).toBeGreaterThan(1000);
  const sum = waitedFor.reduce((total, size) => total + size, 0);
  // The second argument is shown on failure, so the sizes by kind and the scripts can be read from
  // the report.
  expect(sum - hashOverheadOf(scripts), JSON.stringify({ ...bytes, scripts })).toBeLessThanOrEqual(
    FIRST_VISIT,
  );
});

it.each(["/", "/login"])(
  "%s contains its first styles, and others are added after them",
  async (path) => {
    const page = await openPhone(inject("builtUrl") + path);
    // A link in the head is never visible, so the wait is for its presence. Checking earlier could
    // miss the added styles.
    await page.locator("head link[rel=stylesheet]").first().waitFor({ state: "attached" });
    const misplaced = await page.evaluate(() => {
      // Keeps the offenders: sheets outside the head, and any loaded from an address with /start-
      // in it. Inline sheets have no address.
      const sheets = [...document.styleSheets].filter(({ href, ownerNode }) => {
        // The page already contains this sheet, so it must not be loaded again.
        return !document.head.contains(ownerNode) || href?.includes("/start-");
      });
      return sheets.map(({ href }) => href ?? "inline");
    });
    expect(misplaced).toEqual([]);
  },
);

it("font and launch pictures are small", () => {
  const sizesOf = (folder: string, name: RegExp) => {
    const files = readdirSync(folder).filter((file) => name.test(file));
    return files.map((file) => statSync(`${folder}/${file}`).size);
  };
  const fonts = sizesOf("dist/assets", /-letters-.*\.woff2$/);
  const pictures = sizesOf("dist/brand", /-loading-.*\.webp$/);
  // The exact counts matter: with no pictures found, the maximum below would be -Infinity and
  // pass.
  expect([fonts.length, pictures.length]).toEqual([1, 8]);
  expect(fonts[0]).toBeLessThanOrEqual(FONT);
  expect(Math.max(...pictures)).toBeLessThanOrEqual(LAUNCH_PICTURE);
});

it("a first table adds little to the download", () => {
  const { table, engine } = measureDownloads();
  expect(engine.files).toHaveLength(1);
  expect(table.brotli).toBeLessThanOrEqual(FIRST_TABLE + GAMES.length * GAME_ADDRESS);
});

/**
 * The browser stays private to its module, so it is reached through the context of a blank page.
 */
async function browserOfTest(): Promise<Browser> {
  return (await openPhone("about:blank")).context().browser()!;
}

it("screens without a table don't download the engine", () => {
  const modules = Object.keys(builtFiles()).filter((name) => name.startsWith("src/"));
  // Practice modules are kept even if the pattern for table modules matches them.
  const screens = modules.filter(
    (name) => name.endsWith("/practice.ts") || !TABLE_MODULES.test(name),
  );
  // Proves that the filter still finds real screens; an empty list would pass the check below.
  expect(screens).toEqual(
    expect.arrayContaining([
      "src/games/zedad/practice.ts",
      "src/library/hub/GameHubRoute.tsx",
      "src/social/party/PartyPage.tsx",
    ]),
  );
  expect(screens.filter((screen) => fetchedWith(screen).includes("engine"))).toEqual([]);
});

it("a game doesn't download the code of other games", () => {
  const files = Object.entries(builtFiles());
  const mixed = GAMES.flatMap((id) => {
    // A file belongs to a game by its output name or by its source folder. At least two are
    // required, so a game that matches nothing can't pass.
    const own = files.filter(
      ([key, { name }]) => name === id || key.startsWith(`src/games/${id}/`),
    );
    expect(own.length, id).toBeGreaterThan(1);
    const others = GAMES.filter((other) => other !== id);
    return own.filter(([key]) => fetchedWith(key).some((name) => others.includes(name)));
  });
  expect(mixed).toEqual([]);
});

it("a table opens without code that is needed later", () => {
  const files = Object.entries(builtFiles());
  // Throws if a game has no file named after its id, instead of skipping that game.
  const tables = GAMES.map((id) => files.find(([, { name }]) => name === id)![0]);
  expect(tables.filter((key) => fetchedWith(key).includes("tableLater"))).toEqual([]);
});

/** The files that load together with this one. */
function fetchedWith(key: string): string[] {
  const files = builtFiles();
  // Returns names instead of keys, because callers compare them with game ids and names such as
  // engine. They must match as a whole, not in part.
  return [...filesWith(files, [key])].map((each) => files[each]!.name);
}
