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
