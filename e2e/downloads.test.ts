import { existsSync, readdirSync, readFileSync } from "node:fs";
import { expect, inject, it } from "vitest";
import { measureDownloads } from "../bench/downloads";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

/** Compressed script in bytes: what players on slow networks are promised. */
const FIRST_DOWNLOAD = 130_000;
/** What a first table adds beside the engine. */
const FIRST_TABLE = 41_000;

it("shows the library after a small download, and adds little more for a first table", async () => {
  const phone = await openPhone("about:blank");
  const { library, table, engine } = await measureDownloads(
    phone.context().browser()!,
    inject("builtUrl"),
  );
  expect(library.files.length).toBeGreaterThan(1);
  expect(library.gzip).toBeLessThanOrEqual(FIRST_DOWNLOAD);
  expect(engine.files).toHaveLength(1);
  expect(table.gzip).toBeLessThanOrEqual(FIRST_TABLE);
});

it("fetches no engine for a screen that has no table", () => {
  const screens = Object.keys(built()).filter((name) => /^src\/(account|app|catalog)\//.test(name));
  expect(screens.length).toBeGreaterThan(5);
  expect(screens.filter((screen) => fetchedWith(screen).includes("engine"))).toEqual([]);
});

it("fetches no other game's code with a game", () => {
  const games = readdirSync("src/games").filter((id) => existsSync(`src/games/${id}/package.ts`));
  const files = Object.entries(built());
  const mixed = games.flatMap((id) => {
    const own = files.filter(
      ([key, { name }]) => name === id || key.startsWith(`src/games/${id}/`),
    );
    expect(own.length, id).toBeGreaterThan(1);
    const others = games.filter((other) => other !== id);
    return own.filter(([key]) => fetchedWith(key).some((name) => others.includes(name)));
  });
  expect(mixed).toEqual([]);
});

type BuiltFiles = Record<string, { name: string; imports?: string[] }>;

function built(): BuiltFiles {
  return JSON.parse(readFileSync("dist/.vite/manifest.json", "utf8"));
}

/** The names of all files that come with this one. */
function fetchedWith(key: string): string[] {
  const files = built();
  const keys = new Set([key]);
  for (const each of keys) for (const other of files[each]!.imports ?? []) keys.add(other);
  return [...keys].map((each) => files[each]!.name);
}
