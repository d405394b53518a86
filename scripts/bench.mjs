// npm run bench: builds the product and prints how light and quick it is.
import { findBrowser } from "./browser.mjs";
import { installPackages, run } from "./install.mjs";

installPackages();
const env = { BROWSER_PATH: findBrowser() };
const done =
  run("npx", ["vite", "build", "--logLevel", "warn"]) && run("npx", ["tsx", "bench/main.ts"], env);
process.exit(done ? 0 : 1);
