// Generates the linter's import rules (`layers.json`) from one table. Run it after changing the
// table: node scripts/layers.mjs
import { existsSync, writeFileSync } from "node:fs";

/** Lowest layer first. A folder may import from earlier rows, except as in `ALSO_FORBIDDEN`. */
export const LAYERS = [
  ["core"],
  ["domain"],
  ["i18n", "runtime"],
  ["navigation"],
  ["push", "ui", "games"],
  ["analytics", "offline"],
  ["device"],
  ["account"],
  ["catalog"],
  ["progress"],
  ["season"],
  ["social"],
  ["match"],
  ["watch"],
  ["library", "profile"],
  ["home"],
  ["site"],
  ["app"],
];

/** Further forbidden imports, from earlier rows and within a row. */
const ALSO_FORBIDDEN = {
  runtime: ["domain", "i18n"],
  navigation: ["i18n", "runtime"],
  games: ["domain", "i18n", "navigation", "push", "ui"],
  push: ["ui", "games", "navigation", "runtime", "i18n"],
  offline: ["analytics", "ui", "games", "navigation", "runtime"],
  analytics: ["offline", "push", "games", "navigation", "runtime"],
  ui: ["games", "push", "navigation", "runtime"],
  i18n: ["runtime"],
  device: ["analytics", "games", "i18n", "navigation", "offline", "push", "ui"],
  account: ["games"],
  catalog: ["games"],
  progress: ["games"],
  season: ["games"],
  social: ["games"],
  watch: ["games"],
  library: ["games", "profile"],
  profile: ["games", "library"],
  home: ["games"],
  site: ["home", "library", "watch", "match", "social", "profile", "games", "device", "runtime"],
};

function forbiddenIn(folder) {
  const layer = LAYERS.findIndex((names) => names.includes(folder));
  const above = LAYERS.slice(layer + 1).flat();
  return [...new Set([...above, ...(ALSO_FORBIDDEN[folder] ?? [])])];
}

/** A linter override that forbids these imports in these files. */
function refusing(includes, group, message) {
  const options = { patterns: [{ group, message }] };
  const style = { noRestrictedImports: { level: "error", options } };
  return { includes, linter: { rules: { style } } };
}

/**
 * A folder may have a subfolder named like a layer, such as `ui/navigation/`. Relative imports of
 * it stay allowed.
 */
const groupOf = (folder) =>
  forbiddenIn(folder).flatMap((name) =>
    existsSync(new URL(`../src/${folder}/${name}/`, import.meta.url))
      ? [`@/${name}/**`]
      : [`@/${name}/**`, `**/../${name}/**`],
  );

const ruleOf = (folder) =>
  refusing(
    [`src/${folder}/**`],
    groupOf(folder),
    `${folder}/ stands below or beside this folder: imports run downward only.`,
  );

/** Rules and bots also run in workers and on the server, where there is no table. */
const WITHOUT_TABLE = refusing(
  ["src/games/*/*.ts", "!src/games/*/package.ts", "!**/*.test.ts"],
  [...groupOf("games"), "./table/**"],
  "Only package.ts takes what a game's table is made of; the rest must run without one.",
);

if (import.meta.url === `file://${process.argv[1]}`) {
  const folders = LAYERS.flat().filter((folder) => forbiddenIn(folder).length > 0);
  const lines = [...folders.map(ruleOf), WITHOUT_TABLE].map((rule) => JSON.stringify(rule));
  const file = new URL("layers.json", import.meta.url);
  writeFileSync(file, `{"overrides":[\n${lines.join(",\n")}\n]}\n`);
}
