/*
 * Checks that the split of letters between the two font files suits the source code. The ranges
 * are read from `fonts.css` and expanded by `lettersIn`, then compared with the characters found
 * in the files under `src`.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { lettersIn } from "./fontsPlugin";

const FILES = readdirSync("src", { recursive: true, encoding: "utf8" });

function lettersOf(face: string): Set<string> {
  const styles = readFileSync("src/ui/styles/fonts.css", "utf8");
  const [, ranges] = new RegExp(`${face}\\.woff2[^}]*unicode-range:([^;]+);`).exec(styles)!;
  return new Set(lettersIn(ranges!));
}

/** Returns the matching letters in these files, each with its file. */
function findLetters(files: string[], isWanted: (letter: string) => boolean): string[] {
  // Comments are cut out first, so a letter that occurs only there doesn't count.
  return files.flatMap((file) => {
    const code = readFileSync(`src/${file}`, "utf8").replace(/\/\*.*?\*\/|\/\/[^\n]*/gs, "");
    return [...new Set(code)].filter(isWanted).map((letter) => `${file}: ${letter}`);
  });
}

it("the first font file contains every letter of our texts", () => {
  const letters = lettersOf("letters");
  const texts = FILES.filter((file) => /\.(fa|en)\.ts$/.test(file));
  // With no files found, the check below would pass without testing anything.
  expect(texts.length).toBeGreaterThan(50);
  // Symbols and emoji aren't part of a text font.
  const isLetter = (sign: string) => /[\p{L}\p{M}\p{N}\p{P}]/u.test(sign) && sign !== "\uFE0F";
  expect(findLetters(texts, (sign) => isLetter(sign) && !letters.has(sign))).toEqual([]);
});

it("the second font file is needed only for texts by players", () => {
  const rare = lettersOf("others");
  // The lookbehind leaves out tests: `a.ts` matches, `a.test.ts` doesn't.
  const code = FILES.filter((file) => /(?<!\.test)\.tsx?$/.test(file));
  expect(findLetters(code, (sign) => rare.has(sign))).toEqual([]);
});
