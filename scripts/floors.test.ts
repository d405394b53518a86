/*
 * Lints one-line probes through standard input, so no probe file is written; the path passed along
 * only tells Biome which overrides apply.
 */
import { spawnSync } from "node:child_process";
import { expect, it } from "vitest";
import { FLOORS } from "./floors.mjs";

function lint(file: string, code: string): string {
  const args = ["biome", "lint", `--stdin-file-path=${file}`];
  const { stdout, stderr } = spawnSync("npx", args, { input: code, encoding: "utf8" });
  return stdout + stderr;
}

const uses = (folder: string) => `import { it } from "@/${folder}/it";\nconsole.log(it);\n`;

// Each of the 17 pairs of neighbouring rows starts the linter twice, which is why the time limit
// is raised.
it("refuses an import from a lower floor to a higher one, and allows the way down", () => {
  for (const [index, floor] of FLOORS.slice(0, -1).entries()) {
    const [below, above] = [floor[0] as string, FLOORS[index + 1]?.[0] as string];
    expect(lint(`src/${below}/probe.ts`, uses(above))).toContain("noRestrictedImports");
    expect(lint(`src/${above}/probe.ts`, uses(below))).not.toContain("noRestrictedImports");
  }
}, 30_000);
