/*
 * Chooses how the service worker answers a page's request, and carries out that choice with the
 * caches and the network. The choice needs no waiting, so a fetch listener can make it
 * synchronously and then call the function stored under the chosen name. Those functions share the
 * cache names of the worker's own build and two notes in memory, which are lost when the browser
 * stops the worker. They return a downloaded response without waiting until its copy is stored;
 * `waitUntil` keeps the worker alive for that.
 */
import { buildOfTab, earlierBuild } from "./builds";
import type { Library } from "./library";
import {
  APP_PAGE,
  ASSET_PREFIX,
  cachesOf,
  EXTRAS,
  isFile,
  isPageOf,
  lookUp,
  matchesRevision,
  START_PAGE,
  store,
  type World,
} from "./site";
import type { Transfers } from "./transfers";

/**
 * Every name but `bypass` is a key of the record that `createAnswers` returns, so a new name
 * without an answer doesn't compile.
 */
export type Strategy =
  "bypass" | "avatar" | "device-shell" | "shell" | "cache-first" | "stale-while-revalidate";

/** Paths of the platform server. Of its answers, only avatars are cached. */
const SERVER = /^\/(api|broadcasting|app\/|storage\/)/;
/** A separate site on the same origin. */
const BLOG = /^(\/en)?\/blog(\/|$)/;
const STABLE = /^\/(game-assets|stickers|icons|brand)\//;
const AVATARS = "/storage/avatars/";

/** `bypass` leaves the request to the browser. */
export function strategyFor(
  { method, mode }: Pick<Request, "method" | "mode">,
  url: URL,
  { origin, appRoutes }: Pick<World, "origin" | "appRoutes">,
): Strategy {
  const { pathname } = url;
  if (method !== "GET") return "bypass";
  // Must come before the next check, which would turn avatars away: their path begins with
  // `/storage/`, and they may come from a subdomain.
  if (pathname.startsWith(AVATARS) && isBeneath(url, new URL(origin))) return "avatar";
  if (url.origin !== origin || SERVER.test(pathname) || BLOG.test(pathname)) return "bypass";
  if (mode === "navigate") {
    return appRoutes.some((route) => route.test(pathname)) ? "device-shell" : "shell";
  }
  if (pathname.startsWith("/assets/")) return "cache-first";
  if (STABLE.test(pathname) || EXTRAS.includes(pathname)) return "stale-while-revalidate";
  return "bypass";
}

/**
 * The dot before the host name matters: for the site `play.example`, `cdn.play.example` passes and
 * `notplay.example` doesn't.
 */
function isBeneath(url: URL, site: URL): boolean {
  const { protocol, host, hostname } = url;
  return (
    protocol === site.protocol && (host === site.host || hostname.endsWith(`.${site.hostname}`))
  );
}

/** The parts of a fetch event that are used here. */
export interface FetchEventParts {
  request: Request;
  clientId: string;
  waitUntil(work: Promise<unknown>): void;
}

export function createAnswers(
  world: World,
  { download, downloadStable }: Transfers,
  library: Library,
): Record<Exclude<Strategy, "bypass">, (event: FetchEventParts) => Promise<Response>> {
  const own = cachesOf(world.build);
  const refreshed = new Set<string>();
  let readableAvatars = true;

  // Clones at once, because a body that the page has started to read can't be cloned any more.
  const keep = (event: FetchEventParts, cache: string, file: string, response: Response) => {
    const copy = response.clone();
    // If the storage is full, the response is still returned.
    event.waitUntil(store(world, cache, file, copy).catch(() => {}));
  };

  const pageAt = (pathname: string) =>
    lookUp(world, own.shell, pathname === START_PAGE ? START_PAGE : APP_PAGE);

  async function storedPage({ request }: FetchEventParts): Promise<Response | null> {
    const stored = await pageAt(new URL(request.url).pathname);
    return stored && (await isPageOf(world.build, stored)) ? stored : null;
  }

  async function page(event: FetchEventParts): Promise<Response> {
    const { pathname, search } = new URL(event.request.url);
    try {
      const response = await download(pathname + search);
      // The server is down, but the stored page still works.
      if ([502, 503, 504].includes(response.status)) return (await storedPage(event)) ?? response;
      // Another build's page isn't stored, since this build's caches may lack the files that it
      // loads.
      if (pathname === START_PAGE && (await isPageOf(world.build, response))) {
        keep(event, own.shell, START_PAGE, response);
      }
      return response;
    } catch (error) {
      // Reached without a network or after a timeout, as error statuses don't throw. The stored
      // page is used here without checking its build.
      const stored = await pageAt(pathname);
      if (stored) return stored;
      throw error;
    }
  }

  /** Returns the first complete copy from the cache of any other build. */
  async function anyCopy(path: string, revision?: string): Promise<Response | null> {
    for (const name of await world.caches.keys()) {
      if (!name.startsWith(ASSET_PREFIX) || name === own.assets) continue;
      const held = await lookUp(world, name, path);
      // The digest is checked last, because it needs the whole body.
      if (held && isFile(held) && (!revision || (await matchesRevision(held, revision))))
        return held;
    }
    return null;
  }

  async function stableFile(event: FetchEventParts, path: string): Promise<Response> {
    const revision = (await library.readPack(false))?.revisions[path];
    const stored = await lookUp(world, own.assets, path);
    if (stored) {
      // Without a revision, nothing tells whether the copy is current. It is returned now and
      // renewed for later requests, once per run of the worker.
      if (!revision && !refreshed.has(path)) event.waitUntil(refresh(path));
      return stored;
    }
    const same = revision ? await anyCopy(path, revision) : null;
    if (same) {
      keep(event, own.assets, path, same);
      return same;
    }
    try {
      const response = await downloadStable(path, revision);
      // Content with the wrong digest still goes to the page, but isn't stored.
      const right = !revision || (await matchesRevision(response, revision));
      if (isFile(response) && right) keep(event, own.assets, path, response);
      return response;
    } catch (error) {
      const old = await anyCopy(path);
      if (old) return old;
      throw error;
    }
  }

  async function refresh(path: string): Promise<void> {
    // Noted before the download, so that parallel requests don't start another one. A failure
    // removes the note, and a later request tries again.
    refreshed.add(path);
    try {
      const response = await download(path);
      if (isFile(response)) await store(world, own.assets, path, response);
    } catch {
      refreshed.delete(path);
    }
  }

  return {
    "device-shell": async (event) => (await storedPage(event)) ?? page(event),

    shell: page,

    async "cache-first"(event) {
      const { pathname } = new URL(event.request.url);
      // Files in this folder never change, so another build's copy is as good and needs no digest.
      const held = (await lookUp(world, own.assets, pathname)) ?? (await anyCopy(pathname));
      if (held) return held;
      const response = await download(pathname);
      if (isFile(response)) keep(event, own.assets, pathname, response);
      return response;
    },

    /** A tab with an earlier build gets that build's file, or an error. */
    async "stale-while-revalidate"(event) {
      const { pathname } = new URL(event.request.url);
      const build = await buildOfTab(world, event.clientId);
      if (!build || build === world.build) return stableFile(event, pathname);
      const earlier = await earlierBuild(world, build);
      const held = earlier && (await lookUp(world, earlier.assets, pathname));
      const revision = earlier?.pack.revisions[pathname];
      const right = held && (!revision || (await matchesRevision(held, revision)));
      // The server may already have a newer build's content, so a missing or wrong copy gives 503
      // instead of a download.
      return right && isFile(held) ? held : new Response(null, { status: 503 });
    },

    async avatar(event) {
      const { request } = event;
      const held = await lookUp(world, AVATAR_CACHE, request.url);
      if (held) return held;
      const asItCame = () => fetch(request);
      if (!readableAvatars) return asItCame();
      let response: Response;
      try {
        // CORS makes the status and type readable. An opaque response would show status 0 and no
        // type, and fail the check below.
        response = await world.fetch(request.url, { mode: "cors", credentials: "omit" });
      } catch {
        // The avatars' host doesn't allow CORS. They can still be shown, but not stored.
        if (navigator.onLine) readableAvatars = false;
        return asItCame();
      }
      const picture = response.headers.get("content-type")?.startsWith("image/");
      if (response.ok && response.status !== 206 && picture) {
        event.waitUntil(keepAvatar(world, request.url, response.clone()).catch(() => {}));
      }
      return response;
    },
  };
}

const AVATAR_CACHE = "tarnivo-avatars";
const AVATAR_LIMIT = 300;

async function keepAvatar(world: World, address: string, picture: Response): Promise<void> {
  await store(world, AVATAR_CACHE, address, picture);
  const cache = await world.caches.open(AVATAR_CACHE);
  const entries = await cache.keys();
  // `keys` lists entries in the order of insertion, so the oldest come first: of 302 entries, the
  // first 2 are deleted. Without `Math.max`, 299 entries would give `slice(0, -1)`, which deletes
  // all but the last.
  for (const oldest of entries.slice(0, Math.max(0, entries.length - AVATAR_LIMIT))) {
    await cache.delete(oldest);
  }
}
