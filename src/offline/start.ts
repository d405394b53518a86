import { systemClock } from "@/core/clock";
import { hasSlowLine } from "@/core/connection/goodConnection";
import { pageBuild } from "@/core/update/updateMarker";
import { startUpdateWatcher } from "./buildCheck";
import { startLibraryDownload } from "./libraryDownload";

/** On a slow line the first game comes before what later visits need. */
const FIRST_GAME_MS = 20_000;

/** Has the browser keep what opens without a network. A page that no build has stamped has no files to keep. */
export function registerWorker(): void {
  const worker = navigator.serviceWorker;
  if (!worker || !pageBuild()) return;
  systemClock.after(hasSlowLine() && !worker.controller ? FIRST_GAME_MS : 0, () => {
    worker.register("/sw.js", { updateViaCache: "none" }).catch(() => {});
  });
}

/** Renews the application and fetches all games, for as long as the page lives. */
export function startWatching(): void {
  const build = pageBuild();
  if (!build) return;
  startUpdateWatcher();
  if (navigator.serviceWorker) startLibraryDownload(build);
}
