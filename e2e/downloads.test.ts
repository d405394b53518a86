import { readFileSync } from "node:fs";
import { expect, inject, it } from "vitest";
import { measureDownloads } from "../bench/downloads";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

/** Compressed script in bytes: what players on slow networks are promised. */
const FIRST_DOWNLOAD = 130_000;
/** What a first table adds beside the engine. */
const FIRST_TABLE = 40_000;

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
  const files: Record<string, { file: string; imports?: string[] }> = JSON.parse(
    readFileSync("dist/.vite/manifest.json", "utf8"),
  );
  const withEngine = (module: string): boolean => {
    const { file, imports = [] } = files[module]!;
    return /\/engine-/.test(file) || imports.some(withEngine);
  };
  const screens = Object.keys(files).filter((name) => /^src\/(account|app|catalog)\//.test(name));
  expect(screens.length).toBeGreaterThan(5);
  expect(screens.filter(withEngine)).toEqual([]);
});
