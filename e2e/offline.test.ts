/*
 * Tests what the service worker keeps for use without a network: games, first screens, files that
 * load late, and the change to a new build. The site under test can show the current build or an
 * altered copy made in beforeAll, and can be cut off. Most tests visit online, wait until
 * heldPacks reports the needed games as complete, cut the network and then use new tabs of the
 * same context, which share its storage. Functions marked as running in the page are serialised,
 * so they may use only their arguments and browser globals.
 */
import {
  cpSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, inject, it } from "vitest";
import { builtFiles } from "../bench/downloads";
import { paths, routePatterns } from "../src/catalog/paths";
import type { Pack } from "../src/offline/worker/builds";
import { HOME, type Language, launchBrowser, openPhone } from "./browser";
import { openPlayer } from "./players";
import { type Site, serveSite } from "./site";

launchBrowser();

/**
 * Some boards have no buttons at first, for example before the dice are thrown, or are played by
 * swiping.
 */
const DRAWN = '[data-testid$="-table"] canvas';
/** Time to store all files of all games on a busy machine. */
const READY_MS = 240_000;
const ROUND_MS = 6000;
/** Browsers replace a service worker only after the old one has been idle for half a minute. */
const LOOK_AGAIN_MS = 45_000;
const SIDE_BY_SIDE = 3;
/**
 * Leaves out buttons inside an inert part of the page, which can't be pressed.
 */
const BOARD = '[role="group"] button:not([inert] *)';

/** A copy of the build with a new id and one renamed file, as a later release. */
let later: string;
let site: Site;

beforeAll(async () => {
  later = mkdtempSync(join(tmpdir(), "later-build-"));
  cpSync("dist", later, { recursive: true });
  const [late] = readdirSync(join(later, "assets")).filter((file) =>
    /^handoff\.en-.*js$/.test(file),
  );
  const build = buildOf("dist");
  for (const file of readdirSync(later, { recursive: true, encoding: "utf8" })) {
    const path = join(later, file);
    // Compressed copies still have the old content, and the host would prefer them.
    if (file.endsWith(".br")) rmSync(path);
    // Other files are left as they are, because reading and writing images or sounds as text would
    // damage them. The listing also contains folders, which isFile excludes.
    if (!/\.(js|json|html)$/.test(file) || !statSync(path).isFile()) continue;
    const text = readFileSync(path, "utf8");
    // Replaces the build id and the file name wherever they occur in text, so that the files of
    // the copy still refer to each other correctly.
    writeFileSync(path, text.replaceAll(build, LATER).replaceAll(late!, `later-${late}`));
  }
  // Moves the file to the name that the texts now use. The old name is gone from the copy, as
  // after a real release.
  cpSync(join(later, "assets", late!), join(later, "assets", `later-${late}`));
  rmSync(join(later, "assets", late!));
  site = await serveSite(inject("builtUrl"));
});
afterAll(async () => {
  await site.close();
  rmSync(later, { recursive: true });
});

/**
 * Declared below beforeAll but used inside it; that works because the callback runs only after the
 * whole module has been evaluated.
 */
const LATER = "0123456789ab";

function buildOf(folder: string): string {
  return JSON.parse(readFileSync(join(folder, "version.json"), "utf8")).build;
}

interface Packs {
  solo: Record<string, boolean>;
  bot: Record<string, boolean>;
}

/** Asks the service worker which games are complete for this page's build. */
function heldPacks(page: Page): Promise<Packs> {
  // The worker gets one end of a channel and answers through the other, so the reply can't be
  // confused with other messages. The build id comes from the page itself: an old page asks about
  // its old build.
  return page.evaluate(async () => {
    const { active } = await navigator.serviceWorker.ready;
    const { port1, port2 } = new MessageChannel();
    const build = document.querySelector<HTMLMetaElement>('meta[name="qeb-build"]')!.content;
    return new Promise<Packs>((resolve) => {
      port1.onmessage = ({ data }) => resolve(data);
      active!.postMessage({ type: "CHECK_LIBRARY", build }, [port2]);
    });
  });
}

async function allHeld(page: Page): Promise<Packs> {
  let packs: Packs = { solo: {}, bot: {} };
  const states = () => [...Object.values(packs.solo), ...Object.values(packs.bot)];
  await expect
    .poll(
      async () => {
        packs = await heldPacks(page);
        // The length is checked because every() is true for an empty list, so an answer without
        // games would otherwise pass as complete.
        return states().length > 0 && states().every(Boolean);
      },
      { timeout: READY_MS, interval: 1000 },
    )
    .toBe(true);
  return packs;
}

/**
 * Cuts the site as well as the browser context. To reconnect, a test calls site.show and then
 * setOffline(false).
 */
async function cutNetwork(context: BrowserContext): Promise<void> {
  site.cut();
  await context.setOffline(true);
}

it("after one visit, every downloadable game opens offline in either language", async () => {
  site.show("dist");
  const visit = await openPhone(site.url + HOME);
  const { solo, bot } = await allHeld(visit);
  const context = visit.context();
  await cutNetwork(context);
  await visit.close();
  const tables = [
    ...Object.keys(bot).map((game) => `/g/${game}/bot`),
    ...Object.keys(solo).map((game) => `/g/${game}/solo`),
  ];
  // Tabs share the language setting, so those that are open at the same time must use the same.
  for (const [turn, language] of (["fa", "en"] as const).entries()) {
    // Splits the tables between the languages by position: of five tables, Persian gets 0, 2 and
    // 4, English 1 and 3.
    const cold = tables.filter((_, at) => at % 2 === turn);
    const openAll = async () => {
      // The tabs share one list. pop takes a path without waiting, so no two tabs open the same
      // table, and each stops when the list is empty.
      for (let path = cold.pop(); path; path = cold.pop()) await openCold(context, path, language);
    };
    await Promise.all(Array.from({ length: SIDE_BY_SIDE }, openAll));
  }
}, 1_800_000);

it("stores each game in both languages", () => {
  const { games, bots }: Pack = JSON.parse(readFileSync("dist/solo-packs.json", "utf8"));
  // The Persian texts are part of the game's main file.
  const englishOf = (game: string) => `/${builtFiles()[`src/games/${game}/texts.en.ts`]!.file}`;
  const packs = [...Object.entries(games), ...Object.entries(bots)];
  // Compares whole entries with an empty list, so a failure shows which games lack their English
  // file.
  expect(packs.filter(([game, files]) => !files.includes(englishOf(game)))).toEqual([]);
});

// The pages are opened by functions because this table is built before beforeAll has set site.
it.each([
  ["a guest", () => openPhone(site.url + HOME), "ورود یا ثبت‌نام", "بازی در مرورگر"],
  ["a member", () => openPlayer("سارا"), "منوی سریع", "منوی سریع"],
])("the application opens offline for %s", async (_, open, account, start) => {
  site.show("dist");
  const visit = await open();
  const context = visit.context();
  await visit.goto(site.url + HOME);
  await visit.getByRole("navigation").waitFor();
  // Opening a game stores all its files.
  await visit.goto(`${site.url}/g/codepegs/solo`);
  await expect
    .poll(async () => (await heldPacks(visit)).solo.codepegs, {
      timeout: READY_MS,
      interval: 1000,
    })
    .toBe(true);
  await cutNetwork(context);
  await visit.close();

  // A new tab has nothing in memory, so what it shows must come from the storage of the context.
  const back = await context.newPage();
  await back.addInitScript(speak, "fa" as Language);
  await back.goto(`${site.url}/terms`);
  await back.getByRole("heading", { name: "شرایط استفاده", level: 1 }).waitFor();
  await back.goto(site.url);
  await back.getByRole("button", { name: start }).first().waitFor();
  await back.goto(site.url + HOME);
  await back.getByRole("button", { name: account }).tap();
  await back.getByRole("dialog").waitFor();
  await back.goto(`${site.url}/g/codepegs/solo`);
  await back.locator(BOARD).first().tap();
  await back.getByRole("button", { name: "برگشت" }).first().tap();
  await back.getByRole("dialog").getByRole("button", { name: "خروج از بازی" }).tap();
  await back.getByRole("searchbox").waitFor();

  // Files that load later can be missing; the page must recover once the network is back.
  await back.evaluate(forgetLateFiles);
  await back.goto(site.url + HOME);
  const tabs = back.getByRole("navigation");
  // With its files deleted and no network, this screen can only offer to load again, while the
  // home screen must keep working.
  await tabs.getByRole("button", { name: "بازی" }).tap();
  await back.getByRole("button", { name: "بارگذاری دوباره" }).waitFor();
  await tabs.getByRole("button", { name: "خانه" }).tap();
  await back.getByRole("heading", { level: 1 }).waitFor();
  await tabs.getByRole("button", { name: "بازی" }).tap();
  // The screen was opened while still offline. No tap follows, so the return of the network alone
  // must bring up the list.
  site.show("dist");
  await context.setOffline(false);
  await back.getByRole("searchbox").waitFor();
});

const PARAMETERS: Record<string, string> = {
  gameId: "tictactoe",
  bots: "1",
  level: "easy",
  players: "2",
  section: "help",
};
const SCREENS = [...Object.values(paths), ...Object.values(routePatterns)]
  .filter((path) => typeof path === "string")
  .map((path) => path.replace(/:(\w+)/g, (_, name: string) => PARAMETERS[name] ?? "AB12CD"));

it.each([
  ["a guest", () => openPhone("about:blank")],
  ["a member", () => openPlayer("سارا")],
])("offers %s something to do offline on every first screen, after one game", async (_, open) => {
  site.show("dist");
  const visit = await open();
  const context = visit.context();
  // With data saving on, only games that were played are stored.
  await context.addInitScript(() => {
    Object.defineProperty(navigator, "connection", { value: { saveData: true } });
  });
  await visit.goto(site.url + HOME);
  await visit.getByRole("navigation").waitFor();
  await visit.goto(`${site.url}/g/tictactoe/bot/1/easy`);
  await expect
    .poll(async () => (await heldPacks(visit)).bot.tictactoe, {
      timeout: READY_MS,
      interval: 1000,
    })
    .toBe(true);
  await cutNetwork(context);
  await visit.close();

  const openAll = async (screens: readonly string[]) => {
    const page = await context.newPage();
    for (const path of screens) {
      await page.goto(site.url + path);
      // Polled, because a screen may need a moment before it offers anything. The message names
      // the path that failed.
      await expect.poll(() => page.evaluate(findOffers), { message: path }).not.toEqual([]);
      if (path !== paths.games) continue;
      await page.locator('[data-place="tictactoe"]').waitFor();
    }
  };
  // Tables lock their saved game, so they are opened one after the other.
  const isTable = (path: string) => /\/(bot|local|solo)\b/.test(path);
  // Two tabs work side by side, one through the tables and one through the other screens; each
  // opens its own list in order.
  await Promise.all(
    [SCREENS.filter(isTable), SCREENS.filter((path) => !isTable(path))].map(openAll),
  );
});

/** Runs in the page: lists everything that can be pressed, except "Try again" and the header. */
function findOffers(): string[] {
  // While the boot element is present the list stays empty, which keeps the caller polling.
  if (document.querySelector(".boot")) return [];
  return [...document.querySelectorAll("button:enabled, a[href]")]
    .filter((each) => each.checkVisibility({ visibilityProperty: true }))
    .filter((each) => !each.closest("[inert], header"))
    .map((each) => each.getAttribute("aria-label") ?? each.textContent)
    .filter((name) => name !== "تلاش دوباره" && name !== "Try again");
}

/**
 * Runs in the page: deletes all cached scripts and styles that the start page doesn't reference.
 */
async function forgetLateFiles(): Promise<void> {
  // The stored start page decides what stays: a file under /assets/ is kept if its path occurs in
  // that text.
  const page = await (await caches.match("/"))!.text();
  for (const name of await caches.keys()) {
    const cache = await caches.open(name);
    for (const { url } of await cache.keys()) {
      const { pathname } = new URL(url);
      if (pathname.startsWith("/assets/") && !page.includes(pathname)) await cache.delete(url);
    }
  }
}

/** Runs in the page: triggers a check for a new build, at most once per `againMs`. */
function lookForUpdate(againMs: number): void {
  const page = window as Window & { lookedAt?: number };
  // On the first call the default makes the difference at least againMs, so the check runs at
  // once. The time is kept on window, so a reloaded page starts afresh.
  if (performance.now() - (page.lookedAt ?? -againMs) < againMs) return;
  page.lookedAt = performance.now();
  dispatchEvent(new Event("online"));
}

function speak(locale: Language): void {
  // Replaces the whole settings entry. As an init script it runs before the page reads its
  // language.
  localStorage.setItem("tarnivo.settings", JSON.stringify({ appearance: { locale } }));
}

/** Opens a table directly in a new tab, as from a bookmark. */
async function openCold(context: BrowserContext, path: string, language: Language): Promise<void> {
  const page = await context.newPage();
  await page.addInitScript(speak, language);
  await page.goto(site.url + path);
  await expect
    .poll(() => page.locator(`${BOARD}, ${DRAWN}`).count(), {
      timeout: READY_MS,
      message: `${path} in ${language}`,
    })
    .toBeGreaterThan(0);
  expect(await page.locator("html").getAttribute("lang"), path).toBe(language);
  await page.close();
}

it("applies a new build at a quiet moment, and open tables can still load their files", async () => {
  site.show("dist");
  const library = await openPhone(site.url + HOME);
  await allHeld(library);
  const context = library.context();
  const table = await context.newPage();
  await table.goto(`${site.url}/g/tictactoe/bot/1/easy`);
  await table.locator(BOARD).first().waitFor();

  site.show(later);
  const built = (page: Page) => page.locator('meta[name="qeb-build"]').getAttribute("content");
  await library.bringToFront();
  await expect
    .poll(
      async () => {
        // The page may reload while these calls run, which makes them fail. The errors are
        // swallowed and the poll tries again; an empty build id never equals LATER.
        await library.evaluate(lookForUpdate, LOOK_AGAIN_MS).catch(() => {});
        return await built(library).catch(() => "");
      },
      { timeout: READY_MS, interval: 1000 },
    )
    .toBe(LATER);
  await library.getByRole("navigation").waitFor();

  // The table still runs the old build and can load files that the site has already deleted.
  await table.bringToFront();
  expect(await built(table)).toBe(buildOf("dist"));
  const [late] = readdirSync("dist/assets").filter((file) => /^handoff\.en-.*js$/.test(file));
  // This request comes from the test process, not from a page, so no service worker can answer it.
  // It proves that the site no longer has the file and that the 200 below comes from what the
  // browser kept.
  expect((await fetch(`${site.url}/assets/${late}`)).status).toBe(404);
  const answers = await table.evaluate(
    async (files) => Promise.all(files.map(async (file) => (await fetch(file)).status)),
    [`/assets/${late}`, "/game-assets/tictactoe/sfx-place.wav"],
  );
  expect(answers).toEqual([200, 200]);
}, 900_000);

it("completes a download that was interrupted by full storage, a stopped worker and a lost network", async () => {
  site.show("dist");
  const visit = await openPhone(site.url + HOME);
  await visit.evaluate(() => navigator.serviceWorker.ready);
  const context = visit.context();
  const session = await context.newCDPSession(visit);
  const { usage } = await session.send("Storage.getUsageAndQuota", { origin: site.url });
  // Sets the quota to exactly what is in use, which leaves no room for further files.
  await session.send("Storage.overrideQuotaForOrigin", { origin: site.url, quotaSize: usage });
  // Long enough for one attempt to store files, which fails.
  await visit.waitForTimeout(ROUND_MS);
  await session.send("ServiceWorker.enable");
  await session.send("ServiceWorker.stopAllWorkers");
  // The message starts the stopped worker again. At least one game must be incomplete, or the
  // interruption would not have happened and the rest would prove nothing.
  const { solo, bot } = await heldPacks(visit);
  expect([...Object.values(solo), ...Object.values(bot)]).toContain(false);

  await cutNetwork(context);
  const page = await context.newPage();
  await page.goto(site.url + HOME);
  await page.getByRole("navigation").getByRole("button", { name: "بازی" }).tap();
  await page.getByRole("searchbox").waitFor();
});

it("requests of a closing page reach the server", async () => {
  site.show("dist");
  const page = await openPhone(site.url + HOME);
  // Until a worker controls the page, requests bypass it and the test would not cover its
  // handling.
  await page.waitForFunction(() => navigator.serviceWorker.controller !== null);
  const times = 5;
  for (let time = 0; time < times; time++) {
    // Opening the page again closes the previous one and fires its listener. Rounds 2 to 5 thus
    // send four requests, and the blank page after the loop causes the fifth.
    await page.goto(`${site.url}/blog`);
    await page.evaluate(() => {
      // keepalive lets the request outlive the page that sends it.
      const send = () => fetch("/api/parting", { method: "POST", body: "{}", keepalive: true });
      addEventListener("pagehide", () => void send());
    });
  }
  await page.goto("about:blank");
  await expect.poll(() => site.asked("/api/parting")).toBe(times);
});
