import { readdirSync, readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { lettersIn } from "./fontsPlugin";

it("has every letter of our texts in the font's first file", () => {
  const [, ranges] = /letters\.woff2[^}]*unicode-range:([^;]+);/.exec(
    readFileSync("src/ui/styles/fonts.css", "utf8"),
  )!;
  const letters = new Set(lettersIn(ranges!));
  const files = readdirSync("src", { recursive: true, encoding: "utf8" });
  const texts = files.filter((file) => /\.(fa|en)\.ts$/.test(file));
  expect(texts.length).toBeGreaterThan(50);
  const missing = texts.flatMap((file) =>
    [...readFileSync(`src/${file}`, "utf8")]
      // Drawn signs and emoji are no text font's matter.
      .filter((letter) => /[\p{L}\p{M}\p{N}\p{P}]/u.test(letter) && letter !== "\uFE0F")
      .filter((letter) => !letters.has(letter))
      .map((letter) => `${file}: ${letter}`),
  );
  expect(missing).toEqual([]);
});
