// Writes the import floors for the linter from one table, so that the rules of a dozen folders cannot
// drift apart. Run it after changing the table: node scripts/floors.mjs
import { existsSync, writeFileSync } from "node:fs";

/** From the ground up. A folder may import what stands in the rows before its own, and in its own. */
export const FLOORS = [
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

/** Neighbours on one floor that may not see each other, and floors that a folder skips. */
const ALSO_BARRED = {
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

function barredFrom(folder) {
  const floor = FLOORS.findIndex((names) => names.includes(folder));
  const above = FLOORS.slice(floor + 1).flat();
  return [...new Set([...above, ...(ALSO_BARRED[folder] ?? [])])];
}

/** The linter's own words for it. */
function refusing(includes, group, message) {
  const options = { patterns: [{ group, message }] };
  const style = { noRestrictedImports: { level: "error", options } };
  return { includes, linter: { rules: { style } } };
}

/** Folders may have a room of the same name as a floor: `../navigation/` within `ui/` is its own. */
const groupOf = (folder) =>
  barredFrom(folder).flatMap((name) =>
    existsSync(new URL(`../src/${folder}/${name}/`, import.meta.url))
      ? [`@/${name}/**`]
      : [`@/${name}/**`, `**/../${name}/**`],
  );

const floorOf = (folder) =>
  refusing(
    [`src/${folder}/**`],
    groupOf(folder),
    `${folder}/ stands below or beside this folder: imports run downward only.`,
  );

/** Rules and bots think without a table: workers and the server run them too. */
const WITHOUT_TABLE = refusing(
  ["src/games/*/*.ts", "!src/games/*/package.ts", "!**/*.test.ts"],
  [...groupOf("games"), "./table/**"],
  "Only package.ts takes what a game's table is made of; the rest must run without one.",
);

if (import.meta.url === `file://${process.argv[1]}`) {
  const folders = FLOORS.flat().filter((folder) => barredFrom(folder).length > 0);
  const lines = [...folders.map(floorOf), WITHOUT_TABLE].map((rule) => JSON.stringify(rule));
  const file = new URL("floors.json", import.meta.url);
  writeFileSync(file, `{"overrides":[\n${lines.join(",\n")}\n]}\n`);
}
