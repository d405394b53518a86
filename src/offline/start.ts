import { systemClock } from "@/core/clock";
import { hasSlowLine } from "@/core/connection/goodConnection";
import { pageBuild } from "@/core/update/updateMarker";
import { startUpdateWatcher } from "./buildCheck";
import { startLibraryDownload } from "./libraryDownload";

/** On a slow line the first game comes before what later visits need. */
const FIRST_GAME_MS = 20_000;

/** Makes the application open without a network, and renew itself, for as long as the page lives. */
export function startOffline(): void {
  const build = pageBuild();
  // A page that no build has stamped, as in development, has no files to keep.
  if (!build) return;
  startUpdateWatcher();
  const worker = navigator.serviceWorker;
  if (!worker) return;
  startLibraryDownload(build);
  systemClock.after(hasSlowLine() && !worker.controller ? FIRST_GAME_MS : 0, () => {
    worker.register("/sw.js", { updateViaCache: "none" }).catch(() => {});
  });
}
