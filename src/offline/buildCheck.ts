import { askOne } from "@/core/askWorker";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { isRecord } from "@/core/isRecord";
import { patchAppUpdateInfo } from "@/core/update/appUpdateInfo";
import { startUpdateApplier } from "@/core/update/startUpdateApplier";
import {
  pageBuild,
  readBuildToken,
  readUpdateMarker,
  type UpdateMarker,
} from "@/core/update/updateMarker";
import {
  scheduleApplyAttempt,
  type UpdateApplier,
  updateState,
  updates,
} from "@/core/update/updateState";
import { isPageOf } from "./worker/site";

export interface CheckWorld {
  clock: Clock;
  build: string | null;
  offline(): boolean;
  /** Fetches a public file or page of the site. */
  fetch(address: string, signal: AbortSignal): Promise<Response>;
  /** Resolves to true if the service worker has this build, or if there is no service worker. */
  confirm(build: string, signal: AbortSignal): Promise<boolean>;
  marker(): UpdateMarker | null;
  showCheck(check: "checking" | "current" | "available" | "unavailable"): void;
}

const LIMIT_MS = 30_000;
const LIVE_BUILD_MS = 8000;
/** If an update to a build didn't take effect, it isn't tried again for this long. */
const RETRY_BUILD_MS = 600_000;

/**
 * Returns a function that checks for a newer build and prepares it. It resolves to true if the
 * build can be applied.
 */
export function createBuildCheck(
  world: CheckWorld,
  { state, updates }: Pick<UpdateApplier, "state" | "updates">,
): () => Promise<boolean> {
  let running: Promise<boolean> | null = null;

  async function look(signal: AbortSignal): Promise<boolean> {
    const generation = updates.generation();
    const outdated = () => updates.generation() !== generation;
    world.showCheck("checking");
    try {
      const live = await readLiveBuild(world, signal);
      if (outdated()) return false;
      if (!live) {
        world.showCheck("unavailable");
        return false;
      }
      if (live === world.build) {
        world.showCheck("current");
        updates.announce(null);
        return false;
      }
      world.showCheck("available");
      if (live === updates.readyBuild() && state.get() === "ready") return true;
      if (updates.readyBuild()) updates.announce(null);
      const marker = world.marker();
      if (marker?.build === live && world.clock.now() - marker.at < RETRY_BUILD_MS) return false;
      if (!(await fetchBuild(world, live, signal))) return false;
      if (!(await world.confirm(live, signal)) || outdated()) return false;
      updates.announce(live);
      return true;
    } catch {
      if (!outdated()) world.showCheck("unavailable");
      return false;
    }
  }

  return async () => {
    if (updates.nativeOffered()) return state.get() === "ready";
    if (!world.build || state.get() === "applying") return false;
    if (world.offline()) {
      world.showCheck("unavailable");
      return false;
    }
    if (!running) {
      const abort = new AbortController();
      const disarm = world.clock.after(LIMIT_MS, () => abort.abort());
      running = look(abort.signal).finally(() => {
        disarm();
        running = null;
      });
    }
    return running;
  };
}

/** Returns the deployed build, or null if the request takes too long. Rejects if it fails. */
export async function awaitLiveBuild(
  world: Pick<CheckWorld, "clock" | "fetch">,
): Promise<string | null> {
  const abort = new AbortController();
  const disarm = world.clock.after(LIVE_BUILD_MS, () => abort.abort());
  try {
    return await readLiveBuild(world, abort.signal);
  } catch (error) {
    if (abort.signal.aborted) return null;
    throw error;
  } finally {
    disarm();
  }
}

async function readLiveBuild(
  world: Pick<CheckWorld, "fetch">,
  signal: AbortSignal,
): Promise<string | null> {
  const response = await world.fetch("/version.json", signal);
  const version: unknown = response.ok ? await response.json().catch(() => null) : null;
  return isRecord(version) ? readBuildToken(version.build) : null;
}

/**
 * Downloads the new page and its scripts and styles, so that the reload finds them in the cache.
 */
async function fetchBuild(world: CheckWorld, build: string, signal: AbortSignal): Promise<boolean> {
  const response = await world.fetch("/", signal);
  // Another build may have been deployed meanwhile. The page is searched as text, because parsing
  // it would apply this page's content security policy to its styles.
  if (!(await isPageOf(build, response))) return false;
  const text = await response.text();
  // Skips the page's images, which are only for new visitors.
  const files = new Set(
    [...text.matchAll(/(?:src|href)="(\/assets\/[^"]+\.(?:js|css))"/g)].map(([, file]) => file!),
  );
  await Promise.all(
    [...files].map(async (file) => {
      const asset = await world.fetch(file, signal);
      const type = asset.headers.get("content-type") ?? "";
      if (!asset.ok || type.startsWith("text/html")) throw new Error("Update asset unavailable");
      await asset.arrayBuffer();
    }),
  );
  return true;
}

/** Lets the browser install the new service worker, and asks it for its build. */
async function confirmByWorker(build: string, signal: AbortSignal): Promise<boolean> {
  const registration = await navigator.serviceWorker?.getRegistration();
  if (!registration) return true;
  await registration.update();
  const worker = registration.installing ?? registration.waiting ?? registration.active;
  if (!worker || !(await isActivated(worker, signal))) return false;
  const reply = await askOne(worker, { type: "CHECK_BUILD" }, LIMIT_MS);
  return isRecord(reply) && reply.build === build;
}

function isActivated(worker: ServiceWorker, signal: AbortSignal): Promise<boolean> {
  return new Promise((resolve) => {
    const stops: (() => void)[] = [];
    const settle = (activated: boolean) => {
      for (const stop of stops) stop();
      resolve(activated);
    };
    const look = () => {
      if (worker.state === "activated") settle(true);
      else if (worker.state === "redundant" || signal.aborted) settle(false);
    };
    stops.push(listenTo(worker, "statechange", look), listenTo(signal, "abort", look));
    look();
  });
}

const EVERY_MS = 300_000;
const HIDDEN_MS = 30_000;

/**
 * Checks for new builds while the page is open, and applies them when that doesn't disturb the
 * player.
 */
export function startUpdateWatcher(): void {
  const world: CheckWorld = {
    clock: systemClock,
    build: pageBuild(),
    offline: isBrowserOffline,
    fetch(address, signal) {
      // Scripts are cached for the reload. Files that name the current build must be fresh.
      const cache = address.startsWith("/assets/") ? "default" : "no-store";
      return fetch(address, { cache, credentials: "omit", signal });
    },
    confirm: confirmByWorker,
    marker: readUpdateMarker,
    showCheck: (contentCheck) => patchAppUpdateInfo({ contentCheck }),
  };
  const check = createBuildCheck(world, { state: updateState, updates });
  const checkAndApply = async () => {
    if (await check()) scheduleApplyAttempt();
  };
  let hiddenAt = Number.POSITIVE_INFINITY;
  updates.setCheck(check);
  updates.setLiveBuild(() => awaitLiveBuild(world));
  startUpdateApplier();
  void checkAndApply();
  repeat(systemClock, EVERY_MS, () => {
    if (!document.hidden) void checkAndApply();
  });
  listenTo(document, "visibilitychange", () => {
    if (document.hidden) hiddenAt = systemClock.now();
    else if (systemClock.now() - hiddenAt >= HIDDEN_MS) void checkAndApply();
  });
  listenTo(window, "online", () => void checkAndApply());
  listenTo(window, "offline", () => patchAppUpdateInfo({ contentCheck: "unavailable" }));
}
