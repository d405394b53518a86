import { systemClock } from "@/core/clock";
import { hasSlowConnection } from "@/core/connection/goodConnection";
import { pageBuild } from "@/core/update/updateMarker";
import { startUpdateWatcher } from "./buildCheck";
import { startLibraryDownload } from "./libraryDownload";

/** On a slow connection, the first game loads before the files for offline play. */
const FIRST_GAME_MS = 20_000;

/**
 * Registers the service worker. Does nothing during development, where the page has no build token.
 */
export function registerWorker(): void {
  const worker = navigator.serviceWorker;
  if (!worker || !pageBuild()) return;
  systemClock.after(hasSlowConnection() && !worker.controller ? FIRST_GAME_MS : 0, () => {
    worker.register("/sw.js", { updateViaCache: "none" }).catch(() => {});
  });
}

/** Starts checking for updates and downloading all games. */
export function startWatching(): void {
  const build = pageBuild();
  if (!build) return;
  startUpdateWatcher();
  if (navigator.serviceWorker) startLibraryDownload(build);
}
