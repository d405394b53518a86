/*
 * Checks the table of utility groups against the CSS that Tailwind generates. One test takes
 * Tailwind's own class list and demands equal properties within a group; the other takes words
 * from the application's sources and demands a common group for equal properties. Both compare
 * through `styledBy`, which needs the design system to be loaded first.
 */
import { __unstable__loadDesignSystem } from "tailwindcss";
import framework from "tailwindcss/index.css?raw";
import { beforeAll, expect, it } from "vitest";
import theme from "../styles/theme.css?raw";
import { utilityGroup } from "./utilityGroups";

const sources = import.meta.glob<string>(
  ["/src/**/*.{ts,tsx}", "!/src/**/*.test.*", "!/src/**/texts*/**", "!/src/games/**"],
  { query: "?raw", import: "default", eager: true },
);

let framed: Awaited<ReturnType<typeof __unstable__loadDesignSystem>>;

beforeAll(async () => {
  framed = await __unstable__loadDesignSystem(`@import "tailwindcss"; ${theme}`, {
    loadStylesheet: async (path, base) => ({ path, base, content: framework }),
  });
});

it("groups only utilities that set the same properties", () => {
  const styled = new Map<string, string>();
  const mixedUp = styledBy(framed.getClassList().map(([name]) => name)).filter(
    ([utility, properties]) => {
      const group = utilityGroup(utility);
      if (!group) return false;
      // The first utility of a group sets the properties that the others must match.
      if (!styled.has(group)) styled.set(group, properties);
      return styled.get(group) !== properties;
    },
  );
  expect(mixedUp).toEqual([]);
});

it("knows all utilities in use that set the same properties", () => {
  const sameThing = new Map<string, string[]>();
  for (const [name, properties] of styledBy(utilitiesInUse())) {
    sameThing.set(properties, [...(sameThing.get(properties) ?? []), name]);
  }
  const unknown = [...sameThing.values()].filter((names) => {
    const groups = new Set(names.map(utilityGroup));
    // A utility that shares its properties with no other may lack a group, since nothing can
    // override it in full. If two share them and neither has a group, `groups` has the single
    // entry undefined, hence the second check.
    return names.length > 1 && (groups.size > 1 || groups.has(undefined));
  });
  expect(unknown).toEqual([]);
});

/** Maps each utility to the properties it sets. Names that aren't utilities are skipped. */
function styledBy(names: string[]): [name: string, properties: string][] {
  return framed.candidatesToCss(names).flatMap((css, at) => {
    const properties = css?.replace(/@property[^}]*\}/g, "").match(/^ +[a-z-][\w-]*(?=:)/gm);
    return properties ? [[names[at]!, [...new Set(properties)].join()]] : [];
  });
}

/** Words of all strings that contain several words or a hyphen; single words are rarely classes. */
function utilitiesInUse(): string[] {
  const strings = Object.values(sources).flatMap((source) => source.match(/"[^"\n]+"/g) ?? []);
  const lists = strings.map((string) => string.slice(1, -1)).filter((list) => /[ -]/.test(list));
  return [...new Set(lists.flatMap((list) => list.split(" ")))];
}
