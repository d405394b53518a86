// Writes the import floors into biome.json from one table, so that the rules for twenty folders
// cannot drift apart. Run it after changing the table: node scripts/floors.mjs
import { readFileSync, writeFileSync } from "node:fs";

/** From the ground up. A folder may import those named before its own row, and itself. */
export const FLOORS = [
  ["core"],
  ["i18n", "runtime"],
  ["offline", "ui", "games"],
  ["account"],
  ["match", "social", "profile", "catalog"],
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
  site: ["match", "social", "profile", "games", "runtime"],
};

export function barredFrom(folder) {
  const floor = FLOORS.findIndex((names) => names.includes(folder));
  const above = FLOORS.slice(floor + 1).flat();
  return [...new Set([...above, ...(ALSO_BARRED[folder] ?? [])])];
}

function override(folder) {
  const barred = barredFrom(folder);
  if (barred.length === 0) return [];
  return [
    {
      includes: [`src/${folder}/**`],
      linter: {
        rules: {
          style: {
            noRestrictedImports: {
              level: "error",
              options: {
                patterns: [
                  {
                    group: barred.flatMap((name) => [`@/${name}/**`, `**/../${name}/**`]),
                    message: `${folder}/ stands below or beside this folder: imports run downward only.`,
                  },
                ],
              },
            },
          },
        },
      },
    },
  ];
}

if (import.meta.url === `file://${process.argv[1]}`) {
  const file = new URL("../biome.json", import.meta.url);
  const config = JSON.parse(readFileSync(file, "utf8"));
  const kept = config.overrides.filter((entry) => !entry.includes[0].startsWith("src/"));
  config.overrides = [...kept, ...FLOORS.flat().flatMap(override)];
  writeFileSync(file, `${JSON.stringify(config, null, 2)}\n`);
}
