/*
 * Searches the source files as text for assignments to `.current` that are indented by exactly two
 * spaces, and lists each match with its file.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, it } from "vitest";

/** With our formatting, statements at this depth run during rendering, and handlers are deeper. */
const WRITES_WHILE_DRAWING = /^ {2}(?:if \(.*\) )?\w+\.current = .*$/gm;

it("never writes a ref during rendering, whose result React may discard", () => {
  const files = readdirSync("src", { recursive: true, encoding: "utf8" });
  const hooks = files.filter((file) => /\.tsx?$/.test(file) && !/\.test\./.test(file));
  // With a wrong folder or filter there would be nothing to search, and the test would pass for no
  // reason.
  expect(hooks.length).toBeGreaterThan(1000);
  const writes = hooks.flatMap((file) =>
    (readFileSync(join("src", file), "utf8").match(WRITES_WHILE_DRAWING) ?? []).map(
      (line) => `${file}: ${line.trim()}`,
    ),
  );
  expect(writes).toEqual([]);
});
