// npm run bench: builds the product and prints how light and quick it is, and how strong its bots are.
// With names of games (npm run bench -- hokm hex) only their bots play; npm run bench -- phone measures only
// what opening, playing and idling cost a cheap phone, which wants a machine that does nothing else.
import { findBrowser } from "./browser.mjs";
import { installPackages, run } from "./install.mjs";

installPackages();
const wanted = process.argv.slice(2);
const all = wanted.length === 0;
const phone = all || wanted.includes("phone");
const games = wanted.filter((name) => name !== "phone");

const build = () => run("npx", ["vite", "build", "--logLevel", "warn"]);
const bench = (file, ...names) => run("npx", ["tsx", `bench/${file}.ts`, ...names]);
const benchPage = (file) =>
  run("npx", ["tsx", `bench/${file}.ts`], { BROWSER_PATH: findBrowser() });

const steps = [
  [phone, build],
  [all, () => benchPage("page")],
  [phone, () => benchPage("cheapPhone")],
  [all || games.includes("chess"), () => bench("chessMoves")],
  [all || games.length > 0, () => bench("bots", ...games)],
];
process.exit(steps.every(([isWanted, step]) => !isWanted || step()) ? 0 : 1);
