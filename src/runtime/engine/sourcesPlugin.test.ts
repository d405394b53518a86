/*
 * Runs the plugin's `transform` on the engine's installed source files, once for each entry of
 * `REPLACED`.
 */
import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { expect, it } from "vitest";
import { REPLACED } from "./internals";
import { engineSources } from "./sourcesPlugin";

const SOURCES = join(dirname(createRequire(import.meta.url).resolve("phaser/package.json")), "src");
const transform = engineSources().transform as unknown as (
  code: string,
  id: string,
) => { code: string };

it.each(REPLACED)(
  "fails if $file no longer contains the code that the build replaces",
  ({ file, text, ours }) => {
    const id = join(SOURCES, file);
    const code = readFileSync(id, "utf8");
    expect(transform(code, id).code).toContain(ours);
    // With the expected text gone, the replacement changes nothing, and `withReplaced` throws an
    // error that names the file.
    expect(() => transform(code.replace(text, "other"), id)).toThrow(file);
  },
);
