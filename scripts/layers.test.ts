/*
 * Checks the generated import rules on a temporary source tree that holds small probe files and a
 * copy of the linter's configuration. One linter run covers the whole tree, and its JSON report is
 * reduced to the paths that were refused. The tree is removed even when an expectation fails.
 */
import { spawnSync } from "node:child_process";
import { cpSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { expect, it } from "vitest";
import { LAYERS } from "./layers.mjs";

it("refuses imports from a lower layer to a higher one, and allows the opposite", () => {
  const tree = mkdtempSync(join(tmpdir(), "layers-"));
  const write = (from: string, to: string, name: string) => {
    mkdirSync(join(tree, "src", from), { recursive: true });
    writeFileSync(join(tree, "src", from, name), `export { it } from "@/${to}/it";\n`);
  };
  try {
    for (const file of ["biome.json", "scripts/layers.json", ".gitignore"]) {
      cpSync(file, join(tree, file));
    }
    for (const [index, layer] of LAYERS.slice(0, -1).entries()) {
      const [below, above] = [layer[0] as string, LAYERS[index + 1]?.[0] as string];
      write(below, above, "up.ts");
      // Imports `core` and not the row just below, because some of those are forbidden too:
      // `navigation` may not import `i18n`.
      write(above, "core", "down.ts");
    }
    // Made absolute, since the linter runs inside the temporary tree, which has no `node_modules`.
    const linter = resolve("node_modules/.bin/biome");
    const { stdout } = spawnSync(linter, ["lint", "--reporter=json"], { cwd: tree });
    const { diagnostics } = JSON.parse(String(stdout)) as {
      diagnostics: { category: string; location: { path: string } }[];
    };
    const refused = diagnostics
      .filter((found) => found.category === "lint/style/noRestrictedImports")
      .map((found) => found.location.path)
      .sort();
    const upward = LAYERS.slice(0, -1).map(([folder]) => `src/${folder}/up.ts`);
    // Comparing whole lists checks both directions: a refused `down.ts` would add an entry, a
    // tolerated `up.ts` would leave one out.
    expect(refused).toEqual(upward.sort());
  } finally {
    rmSync(tree, { recursive: true });
  }
});
