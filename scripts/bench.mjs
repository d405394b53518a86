// npm run bench: builds the product and prints how light and quick it is, and how strong its bots are.
// With names of games (npm run bench -- hokm hex) only their bots play.
import { findBrowser } from "./browser.mjs";
import { installPackages, run } from "./install.mjs";

installPackages();
const games = process.argv.slice(2);
const measurePage = () =>
  run("npx", ["vite", "build", "--logLevel", "warn"]) &&
  run("npx", ["tsx", "bench/page.ts"], { BROWSER_PATH: findBrowser() });
const wantsChess = games.length === 0 || games.includes("chess");
const done =
  (games.length > 0 || measurePage()) &&
  (!wantsChess || run("npx", ["tsx", "bench/chessMoves.ts"])) &&
  run("npx", ["tsx", "bench/bots.ts", ...games]);
process.exit(done ? 0 : 1);
