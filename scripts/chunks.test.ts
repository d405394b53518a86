/*
 * Builds a small made-up set of games with the real chunk rules and checks which modules end up
 * being downloaded together. `buildFixture` writes the sources to a temporary folder and returns
 * the built chunks, and `modulesWith` follows their imports from one entry file. The tests of
 * failures pass plugins or other groups to the same function and expect the build to be rejected.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { build, type Rolldown } from "vite";
import { expect, it } from "vitest";
import { chunkPaths, GAME_FILES } from "./chunks";
import { fileImports } from "./preloads";

/** Two card games, and a race that shares dice with one of them. */
const SOURCES = {
  "src/app.ts": `
    window.games = import.meta.glob("./games/*/{package,rules,solo,practice}.ts");`,
  "src/runtime/dice.ts": `export const dice = () => "dice";`,
  "src/runtime/drag.ts": `export const drag = () => "drag";`,
  "src/games/cards/hand.ts": `
    import { drag } from "../../runtime/drag"; export const hand = () => drag() + "hand";`,
  "src/games/cards/deck.ts": `export const deck = () => "deck";`,
  "src/games/hokm/package.ts": `import { hand } from "../cards/hand";
    export default [hand, () => import("./texts.en")];`,
  "src/games/hokm/rules.ts": `import { deck } from "../cards/deck"; export default ["hokm", deck];`,
  "src/games/hokm/solo.ts": `import { deck } from "../cards/deck"; export default ["solo", deck];`,
  "src/games/hokm/texts.en.ts": `export default "English";`,
  "src/games/haftkhabis/package.ts": `import { dice } from "../../runtime/dice";
    import { hand } from "../cards/hand"; export default ["haftkhabis", hand, dice];`,
  "src/games/haftkhabis/rules.ts": `import { deck } from "../cards/deck"; export default [deck, 1];`,
  "src/games/race/package.ts": `import { dice } from "../../runtime/dice";
    import { lane } from "./lane"; import { flag } from "./flag"; export default [dice, lane, flag];`,
  "src/games/race/flag.ts": `export const flag = () => "flag";`,
  "src/games/race/practice.ts": `import { flag } from "./flag"; export default ["lesson", flag];`,
  "src/games/race/lane.ts": `export const lane = () => "lane";`,
  "src/games/race/solo.ts": `import { lane } from "./lane"; export default ["solo", lane];`,
};

it("downloads only a game's own code and the shared modules that it imports", async () => {
  const files = await buildFixture();
  const fetchedFor = (entry: string) => modulesWith(files, `src/games/${entry}`);
  // The rules and their deck come along although the package file doesn't import them. The solo
  // run stays out, and so do the texts, which are imported dynamically.
  expect(fetchedFor("hokm/package.ts")).toEqual([
    "games/cards/deck.ts",
    "games/cards/hand.ts",
    "games/hokm/package.ts",
    "games/hokm/rules.ts",
    "runtime/drag.ts",
  ]);
  // The lesson shares the flag with the package file, but must not bring the lane, the dice or the
  // table.
  expect(fetchedFor("race/practice.ts")).toEqual(["games/race/flag.ts", "games/race/practice.ts"]);
  expect(fetchedFor("race/package.ts")).toEqual([
    "games/race/flag.ts",
    "games/race/lane.ts",
    "games/race/package.ts",
    // A game without rules is only played solo, so its table includes the solo run.
    "games/race/solo.ts",
    "runtime/dice.ts",
  ]);
});

it("fails if a file of the list doesn't exist any more", async () => {
  // The same plugin passes with an existing path, so the failure below is due to the second path
  // alone.
  await expect(buildFixture([chunkPaths(["src/runtime/dice.ts"])])).resolves.toBeDefined();
  const build = buildFixture([chunkPaths(["src/runtime/dice.ts", "src/runtime/dic.ts"])]);
  await expect(build).rejects.toThrow("src/runtime/dic.ts");
});

it("fails if a built file is missing, or if two import each other", async () => {
  // Keeps each group to the modules that its pattern matches. Otherwise their dependencies would
  // move into the same chunk, and no circle would arise.
  const alone = { includeDependenciesRecursively: false };
  // The hokm package in "one" imports the hand in "two", while the haftkhabis rules in "two"
  // import the deck in "one". So each chunk needs the other.
  const groups = [
    { name: "one", test: /hokm.package|cards.deck/, ...alone },
    { name: "two", test: /cards.hand|haftkhabis.rules/, ...alone },
  ];
  await expect(buildFixture([fileImports(["hokm"])])).resolves.toBeDefined();
  await expect(buildFixture([fileImports(["hokm", "hearts"])])).rejects.toThrow(/lacks: hearts/);
  // The list of games is empty, so only the circle can make this build fail.
  await expect(buildFixture([fileImports([])], groups)).rejects.toThrow(/one.* → .*two.* → .*one/);
});

type Chunk = Rolldown.OutputChunk;

async function buildFixture(
  plugins: Rolldown.Plugin[] = [],
  groups: Rolldown.CodeSplittingGroup[] = [GAME_FILES],
): Promise<Chunk[]> {
  const root = mkdtempSync(join(tmpdir(), "chunks-"));
  try {
    for (const [path, source] of Object.entries(SOURCES)) {
      mkdirSync(dirname(join(root, path)), { recursive: true });
      writeFileSync(join(root, path), source);
    }
    const rolldownOptions = {
      input: join(root, "src/app.ts"),
      output: { codeSplitting: { groups } },
    };
    const options = { write: false, rolldownOptions };
    // Without a configuration file, only the plugins and groups given here take part.
    const built = await build({
      root,
      configFile: false,
      logLevel: "silent",
      plugins,
      build: options,
    });
    // The result is a single output, because there is one output configuration and no watching.
    // Assets are dropped, as only chunks list their modules.
    return (built as Rolldown.RolldownOutput).output.filter((file) => file.type === "chunk");
  } finally {
    // Also runs when the build is rejected, which several tests expect.
    rmSync(root, { recursive: true });
  }
}

/** All modules of games that are loaded with this entry. */
function modulesWith(files: Chunk[], entry: string): string[] {
  const asked = new Set(files.filter((file) => file.moduleIds.some((id) => id.endsWith(entry))));
  // A set also visits entries that are added during the loop, so imports of imports are followed
  // too. Each chunk is visited once, which ends the loop even if chunks import each other.
  // `imports` has only static imports.
  for (const { imports } of asked) {
    for (const file of files) if (imports.includes(file.fileName)) asked.add(file);
  }
  const modules = [...asked].flatMap((file) => file.moduleIds);
  // Cuts off the temporary folder, so ".../src/games/hokm/rules.ts" becomes "games/hokm/rules.ts".
  // Modules outside the two folders, such as `src/app.ts`, are left out. Sorting makes the result
  // independent of the order of chunks.
  return modules.flatMap((id) => /src\/((games|runtime)\/.*)/.exec(id)?.[1] ?? []).sort();
}
