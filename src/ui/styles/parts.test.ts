/*
 * Checks two style rules by searching the source text, without parsing CSS or TypeScript. All
 * files are read once into `sources`, which both tests and the import search share.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, it } from "vitest";

/**
 * Accepts `Card.tsx` but not `overlays.test.tsx`, nor files in a `gallery` or `texts` folder.
 */
const OURS = /^(?!.*(\.test\.|[\\/]gallery[\\/]|[\\/]texts[\\/])).*\.(tsx?|css)$/;
const files = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => OURS.test(file))
  .map((file) => join("src", file));
const sources = new Map(files.map((file) => [file, readFileSync(file, "utf8")]));

it("every module that uses a class of a part imports its style sheet", () => {
  const classes = [...sources].flatMap(([sheet, text]) => {
    if (!text.includes("@layer parts {")) return [];
    // Relies on the formatting: two spaces, then a lone class before a comma or brace. `.ds-card
    // {` yields `ds-card`, while `.ds-card:hover {` yields nothing.
    const names = [...text.matchAll(/^ {2}\.([\w-]+)(?=,$| \{$)/gm)].map(([, name]) => name!);
    return [...new Set(names)].map((name) => ({ name, sheet }));
  });
  expect(classes.length).toBeGreaterThan(50);

  const unstyled = [...sources].flatMap(([file, text]) => {
    if (file.endsWith(".css")) return [];
    // Words after a dot are skipped, so a property such as `styles.name` doesn't count as a class.
    const words = new Set(text.match(/(?<![.\w-])[\w-]+/g));
    const named = classes.filter(({ name }) => words.has(name));
    const brought = named.length > 0 ? filesWith(file) : new Set();
    return named
      .filter(({ sheet }) => !brought.has(sheet))
      .map(({ name, sheet }) => `${file} names ${name} without ${sheet}`);
  });
  expect(unstyled).toEqual([]);
});

it("no rule makes browsers restyle all siblings of each element that is added or removed", () => {
  const rules = [...sources].flatMap(([file, text]) =>
    (text.match(/^.*\* [+~] [*:[].*$/gm) ?? []).map((line) => `${file}: ${line.trim()}`),
  );
  expect(rules).toEqual([]);
});

/** Returns a module and everything it imports. */
function filesWith(module: string): Set<string> {
  const all = new Set([module]);
  // A set also visits entries added during the loop, so indirect imports are followed. Circular
  // imports end, because a known file isn't added again.
  for (const file of all) {
    for (const [, path] of sources.get(file)!.matchAll(IMPORTED)) {
      const full = path!.startsWith("@/") ? join("src", path!.slice(2)) : join(file, "..", path!);
      const found = [full, `${full}.ts`, `${full}.tsx`].find((each) => sources.has(each));
      if (found) all.add(found);
    }
  }
  return all;
}

const IMPORTED = /^(?:import (?!type )|\} from )[^;]*?"([@.][^"]+)";$/gm;
