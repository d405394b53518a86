import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { transform } from "lightningcss";
import { expect, it } from "vitest";
import { OLDEST_BROWSERS } from "./oldestBrowsers";

/** Styles that a game's table adds by itself. The build doesn't process them. */
const modules = import.meta.glob<Record<string, string>>("../src/games/**/styles.ts", {
  eager: true,
});
const added = Object.entries(modules).map(([file, texts]) => ({
  file: file.slice("../".length),
  css: Object.values(texts).join("\n"),
}));

const sheets = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => file.endsWith(".css"))
  .map((file) => ({ file: join("src", file), css: readFileSync(join("src", file), "utf8") }));

/** Unknown to the oldest browsers, which then ignore the whole declaration. */
const UNKNOWN = [
  /(?<![\w-])(mod|rem|round|abs|sign|pow|sqrt|hypot|exp|log|light-dark|image-set)\(/g,
  /(?<![\w-])(rgb|hsl|hwb|lab|lch|oklab|oklch|color)\(from /g,
  // A text alternative needs the same content without one before it.
  /(?<!content: "[^"]+";\s*(\/\*.*\*\/\s*)?)content: "[^"]+" \/ ""/g,
];

it("all styles are valid in the oldest supported browsers", () => {
  expect(added.length).toBeGreaterThan(20);
  const found = [...sheets, ...added].flatMap(({ file, css }) =>
    UNKNOWN.flatMap((unknown) => css.match(unknown) ?? []).map((text) => `${file}: ${text}`),
  );
  expect(found).toEqual([]);
});

it("styles that the build doesn't process have the prefixes that those browsers need", () => {
  const missing = added.flatMap(({ file, css }) => {
    const written = prefixesIn(css);
    const needed = prefixesIn(css, targets);
    return [...new Set(needed)]
      .filter((name) => countOf(needed, name) > countOf(written, name))
      .map((name) => `${file}: ${name}`);
  });
  expect(missing).toEqual([]);
});

/** For the style compiler, which packs a version's numbers into bytes. */
const targets = Object.fromEntries(
  OLDEST_BROWSERS.map((browser) => {
    const [, name, major, minor = 0] = /^(\D+)(\d+)(?:\.(\d+))?$/.exec(browser)!;
    return [name, (Number(major) << 16) | (Number(minor) << 8)];
  }),
);

/** The prefixed properties, as often as they occur. With `browsers`, adds those that they need. */
function prefixesIn(css: string, browsers?: Record<string, number>): string[] {
  const sheet = { filename: "added.css", code: Buffer.from(css), targets: browsers };
  return (
    transform(sheet)
      .code.toString()
      .match(/-webkit-[\w-]+(?=:)/g) ?? []
  );
}

const countOf = (names: string[], name: string) => names.filter((each) => each === name).length;
