/*
 * Compares the Persian and English text catalogs and checks their digits, signs and keys. The
 * files are loaded eagerly on import, because `test.each` needs the names before any test runs.
 * The tests read them through `textsOf`, which flattens nested groups to dotted keys.
 */
import { expect, test } from "vitest";
import type { Texts } from "./translation";

const files = import.meta.glob<Texts>(
  ["./texts/**/*.ts", "../games/**/*{t,T}exts.*.ts", "../runtime/table/**/*Texts.*.ts"],
  { import: "default", eager: true },
);
const names = Object.keys(files)
  .filter((path) => path.endsWith(".fa.ts"))
  .map((path) => path.slice(0, -".fa.ts".length));

const textsOf = (name: string, language: "fa" | "en") =>
  flatten(files[`${name}.${language}.ts`] ?? {});

test.each(names)("%s has the same keys and placeholders in both languages", (name) => {
  const persian = placeholders(textsOf(name, "fa"));
  const english = placeholders(textsOf(name, "en"));
  expect(persian).toEqual(english);
});

test("Persian texts contain no Latin digits", () => {
  const latin = names
    .flatMap((name) => textsOf(name, "fa"))
    .filter(([, text]) => /\d/.test(text.replace(/\{\{.*?\}\}/g, "")));
  expect(latin).toEqual([]);
});

test("Persian texts isolate numbers with a sign, which would otherwise change sides", () => {
  const bare = names
    .flatMap((name) => textsOf(name, "fa"))
    .filter(([, text]) => /(?<![۰-۹}])[+×−][۰-۹{]/.test(text.replace(/\u2066.*?\u2069/g, "")));
  expect(bare).toEqual([]);
});

test("the first part of a key is the name of its file or folder", () => {
  const strayed = names.flatMap((name) => {
    // Catalogs outside `./texts/` don't match, so `file` is undefined and they are skipped.
    const [, folder, file] = /^\.\/texts\/(?:(\w+)\/)?(\w+)/.exec(name) ?? [];
    if (!file) return [];
    const isAtHome = (key: string) => key === file || (folder === "hubs" && key.endsWith("Hub"));
    return Object.keys(files[`${name}.fa.ts`]!).filter((key) => !isAtHome(key));
  });
  expect(strayed).toEqual([]);
});

test("no key is defined in two files", () => {
  const catalogs = names.filter((name) => name.startsWith("./texts/"));
  const keys = catalogs.flatMap((name) => textsOf(name, "en").map(([key]) => key));
  // `indexOf` finds the first place of a key, so what remains are its repetitions.
  expect(keys.filter((key, at) => keys.indexOf(key) !== at)).toEqual([]);
});

function flatten(texts: Texts, path = ""): [key: string, text: string][] {
  return Object.entries(texts).flatMap(([key, value]) =>
    typeof value === "string"
      ? [[path + key, value] as [string, string]]
      : flatten(value, `${path}${key}.`),
  );
}

/**
 * The placeholders of each key. Plural forms and the `…You` form count as the same key, because
 * English often has fewer forms.
 */
function placeholders(texts: [key: string, text: string][]): Record<string, string[]> {
  const asked: Record<string, Set<string>> = {};
  for (const [key, text] of texts) {
    // "winsYou_one" and "wins_other" both become "wins", and their placeholders are merged.
    const family = key.replace(/(You)?(_(one|other))?$/, "");
    // Keys without placeholders get an empty set too, so that a key missing in one language is
    // noticed.
    asked[family] ??= new Set();
    for (const [placeholder] of text.matchAll(/\{\{.*?\}\}/g)) asked[family].add(placeholder);
  }
  return Object.fromEntries(Object.entries(asked).map(([key, set]) => [key, [...set].sort()]));
}
