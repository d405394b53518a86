/*
 * Runs whole workers against a pretend site in memory, without a browser. `createSite` holds the
 * caches, the published files and the list of requested paths, and its workers share them, so a
 * new build's worker finds what an earlier one stored. A typical test publishes a build, creates
 * its worker, sends requests or messages, and checks the answers and what was fetched. Publishing
 * replaces the files on the server but leaves the caches alone, and clearing the files cuts the
 * network.
 */
import { createHash } from "node:crypto";
import { expect, it, vi } from "vitest";
import type { Pack } from "./builds";
import { removeOldBuilds } from "./builds";
import { createLibrary } from "./library";
import { answerMessage } from "./messages";
import { createAnswers, type FetchEventParts, strategyFor } from "./routing";
import type { World } from "./site";
import { memoryCaches } from "./testCaches";
import { createTransfers } from "./transfers";

const ORIGIN = "https://play.example";
const OLD = "aaaaaaaaaaaa";
const NEW = "bbbbbbbbbbbb";

/**
 * Gives lowercase hex, the form in which `matchesRevision` compares digests.
 */
const sha256 = (text: string) => createHash("sha256").update(text).digest("hex");
/**
 * The stamp that `isPageOf` looks for. Without it, a page would belong to no build.
 */
const pageOf = (build: string) => `<meta name="qeb-build" content="${build}">`;

/** A site with one game. Its sound changes with each build, and its code doesn't. */
function createSite() {
  const caches = memoryCaches();
  const files = new Map<string, string>();
  const asked: string[] = [];
  const tabs: string[] = ["tab"];

  function publish(build: string): void {
    const sound = `sound of ${build}`;
    const shell = ["/", "/index.html", "/assets/start.js"];
    const game = [...shell, "/assets/chess.js", "/game-assets/chess/win.wav"];
    const pack: Pack = {
      build,
      shell,
      games: {},
      bots: { chess: game },
      extras: ["/icons/icon-192.png"],
      downloads: {},
      revisions: {
        "/game-assets/chess/win.wav": sha256(sound),
        "/icons/icon-192.png": sha256("icon"),
      },
    };
    // Files of the build published before are gone from the server, so a worker can get them only
    // from the caches.
    files.clear();
    for (const [path, text] of Object.entries({
      "/": `${pageOf(build)} for newcomers`,
      "/index.html": pageOf(build),
      "/assets/start.js": "start",
      "/assets/chess.js": "chess",
      "/game-assets/chess/win.wav": sound,
      "/icons/icon-192.png": "icon",
      "/solo-packs.json": JSON.stringify(pack),
    })) {
      files.set(path, text);
    }
  }

  function workerOf(build: string) {
    const world: World = {
      caches,
      origin: ORIGIN,
      build,
      appRoutes: [/^\/$/, /^\/g\/[^/]+$/],
      now: () => 0,
      openTabs: async () => tabs,
      async fetch(address) {
        const { pathname } = new URL(address);
        asked.push(pathname);
        // No files at all means no network: the promise rejects, as the browser's `fetch` does. A
        // single missing file gives 404 instead.
        if (files.size === 0) throw new TypeError("Failed to fetch");
        const text = files.get(pathname);
        if (text === undefined) return new Response("", { status: 404 });
        // Only the two pages are HTML. The type matters, because `isFile` refuses HTML as the
        // content of a file.
        const type = /^\/(index\.html)?$/.test(pathname) ? "text/html" : "text/plain";
        return new Response(text, { headers: { "content-type": type } });
      },
    };
    const transfers = createTransfers(world);
    const library = createLibrary(world, transfers);
    const answers = createAnswers(world, transfers, library);
    // Takes a request through `strategyFor` and the answers, like the worker's fetch listener. It
    // also waits for the work given to `waitUntil`, so that cache writes are finished before a
    // test goes on.
    const get = async (path: string, mode: RequestMode = "cors") => {
      const writes: Promise<unknown>[] = [];
      // A plain object, because the `Request` constructor throws for the mode `navigate`.
      const request = { url: ORIGIN + path, method: "GET", mode } as Request;
      const strategy = strategyFor(request, new URL(request.url), world);
      if (strategy === "bypass") throw new Error(`The worker leaves ${path} to the browser`);
      const asked: FetchEventParts = {
        request,
        clientId: "tab",
        waitUntil: (work) => writes.push(work),
      };
      const response = await answers[strategy](asked);
      await Promise.all(writes);
      return response;
    };
    const ask = (message: object) => answerMessage(world, library, "tab", message);
    const { install, downloadRound } = library;
    return { world, install, downloadRound, get, ask };
  }

  /** From now on, the storage holds at most this many files. */
  function limitStorage(most: number): void {
    // Taken before `open` is replaced. Counting with the replaced one would still work on the same
    // entries, but every count would wrap the caches again.
    const { open, keys } = caches;
    const sizeOf = async (name: string) => (await (await open(name)).keys()).length;
    caches.open = async (name) => {
      const cache = await open(name);
      const put: Cache["put"] = async (address, response) => {
        const sizes = await Promise.all((await keys()).map(sizeOf));
        const size = sizes.reduce((sum, each) => sum + each, 0);
        // Counts the entries of all caches together. With a limit of 14, the 14th file is stored
        // and the next `put` fails, until something is deleted.
        if (size >= most) throw new DOMException("", "QuotaExceededError");
        return cache.put(address, response);
      };
      // The new object inherits `keys` and `delete` from the real cache, and only `put` is covered
      // by the limited one.
      return Object.assign(Object.create(cache), { put });
    };
  }

  return { caches, files, asked, tabs, publish, workerOf, limitStorage };
}

it("a game works offline after one download", async () => {
  const site = createSite();
  site.publish(OLD);
  const { install, get, ask } = site.workerOf(OLD);
  await install();
  // The installation alone doesn't make the game complete; that takes the download below.
  expect(await ask({ type: "CHECK_LIBRARY", build: OLD })).toEqual({
    solo: {},
    bot: { chess: false },
  });
  // The pack names six different files: two pages, two scripts, the sound and the icon. Files
  // named in both `shell` and the game count once.
  expect(await ask({ type: "CACHE_LIBRARY", build: OLD })).toEqual({
    ready: true,
    remaining: 0,
    total: 6,
  });
  // From here on every fetch rejects, so the answers below can come only from the caches.
  site.files.clear();
  expect(await ask({ type: "CHECK_BOT", gameId: "chess", build: OLD })).toEqual({ ready: true });
  // The game's address has no page of its own and gets `/index.html`, while `/` has a separate
  // page with a different text.
  expect(await (await get("/g/chess", "navigate")).text()).toBe(pageOf(OLD));
  expect(await (await get("/", "navigate")).text()).toBe(`${pageOf(OLD)} for newcomers`);
  expect(await (await get("/game-assets/chess/win.wav")).text()).toBe(`sound of ${OLD}`);
});

it("reports that the device has no space for a game", async () => {
  const site = createSite();
  site.publish(OLD);
  const { install, ask } = site.workerOf(OLD);
  await install();
  const { open } = site.caches;
  // Replaced after the installation, so only the writes of the library's download fail. `open` was
  // saved first, because calling `site.caches.open` in here would never end.
  site.caches.open = async (name) =>
    Object.assign(await open(name), {
      put: () => Promise.reject(new DOMException("", "QuotaExceededError")),
    });
  expect(await ask({ type: "CACHE_LIBRARY", build: OLD })).toMatchObject({ isStorageFull: true });
});

it("installs a new build with the downloaded games, and keeps the files of open tabs", async () => {
  const site = createSite();
  site.publish(OLD);
  const old = site.workerOf(OLD);
  await old.install();
  await old.downloadRound();

  site.publish(NEW);
  // Emptied so that the check below sees only the requests of the new build's installation.
  site.asked.length = 0;
  const next = site.workerOf(NEW);
  const lookedUp = vi.spyOn(site.caches, "match");
  await next.install();
  // The script has the same path in both builds, so the copy in the old build's cache is enough.
  expect(site.asked).not.toContain("/assets/chess.js");
  // Games share most of their files, so each file is looked up only once.
  const own = lookedUp.mock.calls.filter(([, options]) => options?.cacheName?.endsWith(NEW));
  expect(own).toHaveLength(new Set(own.map(([address]) => address)).size);
  // Tells the worker that this tab still runs the old build. It must happen before the cleanup,
  // which would otherwise have no sign that the old caches are in use.
  await next.ask({ type: "CLIENT_BUILD", build: OLD });
  await removeOldBuilds(next.world);
  expect(await next.ask({ type: "CHECK_LIBRARY", build: NEW })).toMatchObject({
    bot: { chess: true },
  });
  expect(await next.ask({ type: "CHECK_LIBRARY", build: OLD })).toMatchObject({
    bot: { chess: true },
  });
  expect(await next.ask({ type: "CACHE_LIBRARY", build: OLD })).toMatchObject({ build: NEW });
  lookedUp.mockClear();
  // The server and the new build have another sound under this path, but the tab must get the one
  // that fits its own code.
  const sound = await next.get("/game-assets/chess/win.wav");
  expect(await sound.text()).toBe(`sound of ${OLD}`);
  // Two lookups: the tab's build, and the file. The build's list of files has been read before.
  expect(lookedUp).toHaveBeenCalledTimes(2);
  // No cache has this file. The answer is 503 and not the server's 404, because the worker doesn't
  // ask the server for a tab of an earlier build.
  expect((await next.get("/game-assets/chess/lose.wav")).status).toBe(503);
});

it.each([
  ["another build without its optional files", 14, [OLD]],
  ["two builds, but not for a third one", 16, ["cccccccccccc", OLD]],
])("installs a new build if there is space for %s", async (_, most, earlier) => {
  const site = createSite();
  for (const build of earlier) {
    site.publish(build);
    const worker = site.workerOf(build);
    await worker.install();
    await worker.downloadRound();
    await removeOldBuilds(worker.world);
  }
  // Set only now, so that the earlier builds are stored without a limit and the new one has to
  // cope with what they left.
  site.limitStorage(most);
  site.publish(NEW);
  const next = site.workerOf(NEW);
  await next.install();
  expect(await next.ask({ type: "CHECK_BOT", gameId: "chess", build: NEW })).toEqual({
    ready: true,
  });
});

it("doesn't install while the site still serves another build's page", async () => {
  const site = createSite();
  site.publish(NEW);
  // Only the start page is the old one; the list and the other files are already new, as in the
  // middle of a deployment.
  site.files.set("/", pageOf(OLD));
  await expect(site.workerOf(NEW).install()).rejects.toThrow("Offline file unavailable");
});

it("stores nothing if the list contains a file that isn't part of the build", async () => {
  // The second path leaves its folder once it is resolved, and the last one resolves to another
  // host.
  for (const file of [
    "/api/me",
    "/assets/../api/me",
    "/game-assets/ludo/a.wav",
    "//example.com/a.js",
  ]) {
    const site = createSite();
    site.publish(OLD);
    const pack = JSON.parse(site.files.get("/solo-packs.json")!);
    pack.bots.chess.push(file);
    site.files.set("/solo-packs.json", JSON.stringify(pack));
    const { ask } = site.workerOf(OLD);
    expect(await ask({ type: "CACHE_BOT", gameId: "chess", build: OLD }), file).toEqual({
      ready: false,
    });
    // Only the list was requested, so the refusal comes before the first file is downloaded.
    expect(site.asked).toEqual(["/solo-packs.json"]);
  }
});

// Several rows are near misses: `/blogs` only begins like the blog, `/g/chess/x/y` has too many
// parts for the game route, and `notplay.example` only ends like the site's host.
it.each([
  ["POST", "/", "cors", "bypass"],
  ["GET", "/api/games", "cors", "bypass"],
  ["GET", "/broadcasting/auth", "cors", "bypass"],
  ["GET", "/en/blog/posts", "navigate", "bypass"],
  ["GET", "/blogs", "navigate", "shell"],
  ["GET", "/g/chess", "navigate", "device-shell"],
  ["GET", "/g/chess/x/y", "navigate", "shell"],
  ["GET", "/assets/a.js", "cors", "cache-first"],
  ["GET", "/icons/icon-192.png", "no-cors", "stale-while-revalidate"],
  ["GET", "/storage/downloads/android/game.apk", "navigate", "bypass"],
  ["GET", "/storage/avatars/a.jpg", "no-cors", "avatar"],
  ["GET", "https://cdn.play.example/storage/avatars/a.jpg", "no-cors", "avatar"],
  ["GET", "https://notplay.example/storage/avatars/a.jpg", "no-cors", "bypass"],
])("%s %s (%s): %s", (method, address, mode, strategy) => {
  const { world } = createSite().workerOf(OLD);
  const request = { method, mode: mode as RequestMode };
  expect(strategyFor(request, new URL(address, ORIGIN), world)).toBe(strategy);
});
