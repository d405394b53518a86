// Finds the browsers that the journeys and the benchmark drive.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The WebKit driver, and the virtual display that its windows need. */
const WEBKIT = ["WebKitWebDriver", "Xvfb"];

function onPath(...names) {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}

/** Does nothing on other systems or without root. */
export function installFromDebian(title, ...packages) {
  if (process.getuid?.() !== 0 || !existsSync("/usr/bin/apt-get")) return;
  console.log(`Installing ${title} …`);
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  const options = { stdio: ["ignore", "ignore", "inherit"], env };
  spawnSync("apt-get", ["update", "-q"], options);
  spawnSync("apt-get", ["install", "-y", "-q", "--no-install-recommends", ...packages], options);
}

/** Returns the path of a Chromium, installing it if possible. Without one, exits with a hint. */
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

/** Installs WebKit if possible. Returns whether it is installed. */
export function installWebKit() {
  if (!hasWebKit()) installFromDebian("WebKit", "webkit2gtk-driver", "xvfb");
  return hasWebKit();
}
