// Builds the application, then measures its size, its speed and the strength of its bots.
//   npm run bench               everything
//   npm run bench -- hokm hex   only the bots of these games
//   npm run bench -- phone      only the load on a cheap phone; needs an otherwise idle machine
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
