// Writes the import floors for the linter from one table, so that the rules of a dozen folders cannot
// drift apart. Run it after changing the table: node scripts/floors.mjs
import { writeFileSync } from "node:fs";

/** From the ground up. A folder may import what stands in the rows before its own, and in its own. */
export const FLOORS = [
  ["core"],
  ["i18n", "runtime"],
  ["offline", "ui", "games"],
  ["account"],
  ["catalog"],
  ["social", "profile"],
  ["match"],
  ["watch"],
  ["home"],
  ["site"],
  ["app"],
];

/** Neighbours on one floor that may not see each other, and floors that a folder skips. */
const ALSO_BARRED = {
  runtime: ["i18n"],
  games: ["i18n", "offline", "ui"],
  offline: ["ui", "games", "runtime"],
  ui: ["games", "offline", "runtime"],
  i18n: ["runtime"],
  account: ["games"],
  watch: ["games"],
  home: ["games"],
  site: ["home", "watch", "match", "social", "profile", "games", "runtime"],
};

function barredFrom(folder) {
  const floor = FLOORS.findIndex((names) => names.includes(folder));
  const above = FLOORS.slice(floor + 1).flat();
  return [...new Set([...above, ...(ALSO_BARRED[folder] ?? [])])];
}

/** The linter's own words for it. */
function rulesOf(folder) {
  const barred = barredFrom(folder);
  const group = barred.flatMap((name) => [`@/${name}/**`, `**/../${name}/**`]);
  const message = `${folder}/ stands below or beside this folder: imports run downward only.`;
  const options = { patterns: [{ group, message }] };
  const style = { noRestrictedImports: { level: "error", options } };
  return { includes: [`src/${folder}/**`], linter: { rules: { style } } };
}

if (import.meta.url === `file://${process.argv[1]}`) {
  const folders = FLOORS.flat().filter((folder) => barredFrom(folder).length > 0);
  const lines = folders.map((folder) => JSON.stringify(rulesOf(folder)));
  const file = new URL("floors.json", import.meta.url);
  writeFileSync(file, `{"overrides":[\n${lines.join(",\n")}\n]}\n`);
}
