// Finds the browsers that the journeys and the benchmark drive.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** Drives WebKit; and the virtual screen that its windows need. */
const WEBKIT = ["WebKitWebDriver", "Xvfb"];

function onPath(...names) {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}

/** Does nothing elsewhere, or without the rights for it. */
export function installFromDebian(title, ...packages) {
  if (process.getuid?.() !== 0 || !existsSync("/usr/bin/apt-get")) return;
  console.log(`Installing ${title} …`);
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  const options = { stdio: ["ignore", "ignore", "inherit"], env };
  spawnSync("apt-get", ["update", "-q"], options);
  spawnSync("apt-get", ["install", "-y", "-q", "--no-install-recommends", ...packages], options);
}

/** The path of a browser; ends the process with a hint when there is none and none can be had. */
export function findBrowser() {
  const named = process.env.BROWSER_PATH;
  if (named && existsSync(named)) return named;
  if (!onPath(...NAMES)) installFromDebian("Chromium", "chromium");
  const found = onPath(...NAMES);
  if (found) return found;
  console.error("No Chromium found: install it, or name its program in BROWSER_PATH.");
  process.exit(1);
}

/** Whether WebKit, the engine of iPhones, can be driven here. */
export const hasWebKit = () => WEBKIT.every((program) => onPath(program));

/** Installs it where that is possible; answers whether it is there. */
export function installWebKit() {
  if (!hasWebKit()) installFromDebian("WebKit", "webkit2gtk-driver", "xvfb");
  return hasWebKit();
}
