// Finds the Chromium that the journeys and the benchmark drive.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

function onPath() {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find(existsSync);
}

function installFromDebian() {
  if (process.getuid?.() !== 0 || !existsSync("/usr/bin/apt-get")) return;
  console.log("Installing Chromium …");
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  const options = { stdio: ["ignore", "ignore", "inherit"], env };
  spawnSync("apt-get", ["update", "-q"], options);
  spawnSync("apt-get", ["install", "-y", "-q", "--no-install-recommends", "chromium"], options);
}

/** The path of a browser; ends the process with a hint when there is none and none can be had. */
export function findBrowser() {
  const named = process.env.BROWSER_PATH;
  if (named && existsSync(named)) return named;
  if (!onPath()) installFromDebian();
  const found = onPath();
  if (found) return found;
  console.error("No Chromium found: install it, or name its program in BROWSER_PATH.");
  process.exit(1);
}
