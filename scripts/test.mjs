// npm test: runs all checks, the fastest first.
import { findBrowser, installWebKit } from "./browser.mjs";
import { installPackages, run } from "./install.mjs";
import { installNginx } from "./nginx.mjs";

const STEPS = [
  ["Types", "npx", ["tsc"]],
  ["Lint", "npx", ["biome", "check", "--error-on-warnings"]],
  ["Unit tests", "npx", ["vitest", "run", "--project", "unit"]],
  ["Build", "npx", ["vite", "build"]],
  ["Journeys in a browser", "npx", ["vitest", "run", "--project", "journeys"]],
];

const browser = findBrowser();
const missing = [
  !installWebKit() && "iPhones' engine needs WebKitWebDriver and Xvfb",
  !installNginx() && "the web server's configuration needs nginx with its module for Brotli",
].filter(Boolean);
installPackages();
for (const [name, command, args] of STEPS) {
  console.log(`\n== ${name}`);
  if (!run(command, args, { BROWSER_PATH: browser })) {
    console.error(`\n${name}: failed`);
    process.exit(1);
  }
}
console.log("\nAll passed");
for (const reason of missing) console.log(`Not tried: ${reason}.`);
