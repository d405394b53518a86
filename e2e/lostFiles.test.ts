/*
 * Loses, delays or cuts off files during a first visit and checks that the application starts
 * anyway, without reloading when it shouldn't. `arrive` is the common measure: it opens a page,
 * waits for the heading and the styles, and returns the time this took. Each test first sets up
 * its disturbance on a fresh page and only then calls `arrive` or visits the page itself, since a
 * route affects only requests made after it. Counters of requests or navigations show whether a
 * recovery took place.
 */
import type { Page, Request } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import { serveSite } from "./site";

launchBrowser();

const url = inject("builtUrl");

/** First pages of a visit, each with a heading that the application shows once it runs. */
const BEGINNINGS = {
  "/": "ورود یا ثبت‌نام",
  "/login": "ورود یا ثبت‌نام",
  "/games": "بازی‌ها",
  "/i/t/chess/AB12CD": "شطرنج",
};
const PATHS = Object.keys(BEGINNINGS) as (keyof typeof BEGINNINGS)[];

const FIRST_FILES = 20;
const SIDE_BY_SIDE = 6;
/** Maximum extra time for recovering from a lost file. */
const MAKE_UP_MS = 10_000;

/** Screens also work without the other types, such as pictures and fonts. */
const isNeeded = (request: Request) =>
  ["script", "stylesheet", "fetch"].includes(request.resourceType());

/**
 * Without service workers, every request passes through the page's routes, where the tests can
 * lose or hold it.
 */
const openNewcomer = () => openPhone("about:blank", { serviceWorkers: "block" });

/**
 * Opens a page for the first time. Returns the milliseconds until the application has started and
 * is styled.
 */
async function arrive(page: Page, path: keyof typeof BEGINNINGS, origin = url): Promise<number> {
  const start = performance.now();
  // Returns as soon as the answer begins. Waiting for the load event would hang on files that a
  // test never delivers.
  await page.goto(origin + path, { waitUntil: "commit" });
  if (path === "/") {
    const play = page.getByRole("button", { name: "بازی در مرورگر" }).first();
    // A trial tap only waits until the button could be tapped.
    await play.tap({ trial: true });
    // A real tap never returns if the page reloads at that moment.
    await play.dispatchEvent("click");
  }
  await page.getByRole("heading", { level: 1, name: BEGINNINGS[path], exact: true }).waitFor();
  // The heading can appear without styles. This font name comes from the stylesheet, so it shows
  // that the styles apply, whether or not the font file itself has loaded.
  await expect
    .poll(() => page.evaluate(() => getComputedStyle(document.body).fontFamily))
    .toContain("Vazirmatn");
  return performance.now() - start;
}

it.each(PATHS)("recovers from any lost file on a first visit to %s", async (path) => {
  const files = new Set<string>();
  const late: string[] = [];
  // The slowest of the undisturbed visits. They run side by side like the later ones, so both are
  // measured under a similar load.
  let quickMs = 0;
  await Promise.all(
    Array.from({ length: SIDE_BY_SIDE }, async () => {
      const page = await openNewcomer();
      page.on("request", (request) => {
        if (isNeeded(request)) files.add(request.url());
      });
      quickMs = Math.max(quickMs, await arrive(page, path));
      await page.context().close();
    }),
  );
  // A set keeps the order of insertion, so these are the files requested earliest.
  const waiting = [...files].slice(0, FIRST_FILES);
  // Ensures that there is something to lose; with an empty list the test would pass without
  // checking anything.
  expect(waiting.length).toBeGreaterThan(5);

  /** Loses a file once; returns how long the application took to start anyway. */
  const arriveWithout = async (file: string) => {
    const page = await openNewcomer();
    // Only the first request fails, so a second attempt gets the file.
    await page.route(file, (route) => route.abort("connectionreset"), { times: 1 });
    const tookMs = await arrive(page, path);
    await page.context().close();
    return tookMs;
  };
  const loseInTurn = async () => {
    for (let file = waiting.shift(); file; file = waiting.shift()) {
      // With a slowest normal visit of 3 seconds, a file is late from more than 13 seconds on.
      if ((await arriveWithout(file)) > quickMs + MAKE_UP_MS) late.push(file);
    }
  };
  await Promise.all(Array.from({ length: SIDE_BY_SIDE }, loseInTurn));
  // A busy machine can cause delays too, so slow cases are repeated one at a time.
  for (const file of late) {
    // The file is passed as the message, so a failure names it.
    expect(await arriveWithout(file), file).toBeLessThan(quickMs + MAKE_UP_MS);
  }
});

it("recovers from a script that never arrives, before and after the application has started", async () => {
  await Promise.all(
    ["react", "LoginScreen"].map(async (script) => {
      const page = await openNewcomer();
      let requests = 0;
      await page.route(`**/${script}-*.js`, (route) => {
        requests += 1;
        // Returning without an answer leaves the first request open forever. Unlike an aborted
        // one, it raises no error, so the page has to notice by itself that nothing is coming.
        return requests > 1 ? route.continue() : undefined;
      });
      await arrive(page, "/login");
      // Exactly two: one that hangs and one that makes up for it. More would mean needless
      // retries.
      expect(requests, script).toBe(2);
    }),
  );
});

it("opens the game that was pressed on the landing page, also after a reload", async () => {
  const page = await openNewcomer();
  let requests = 0;
  await page.route("**/react-*.js", (route) => {
    requests += 1;
    return requests > 1 ? route.continue() : undefined;
  });
  await page.goto(url, { waitUntil: "commit" });
  // This tap comes while the first request for React is still hanging, so the choice of game has
  // to outlast the recovery.
  await page.locator('[data-play="chess"]').first().tap();
  await page.getByRole("heading", { level: 1, name: "شطرنج", exact: true }).waitFor();
  expect(requests).toBe(2);
});

it("doesn't reload while a slow connection delivers", async () => {
  const page = await openNewcomer();
  const session = await page.context().newCDPSession(page);
  await session.send("Network.enable");
  // Latency is in milliseconds and throughput in bytes per second, so a file of 60,000 bytes takes
  // about 10 seconds. Slow progress must not be mistaken for a lost file.
  const speed = { latency: 400, downloadThroughput: 6000, uploadThroughput: 6000 };
  await session.send("Network.emulateNetworkConditions", { ...speed, offline: false });
  let visits = 0;
  page.on("request", (request) => {
    if (request.isNavigationRequest()) visits += 1;
  });
  await arrive(page, "/login");
  // Only the first navigation; a reload would count as a second one.
  expect(visits).toBe(1);
});

it("doesn't reload once the application has opened", async () => {
  const page = await openNewcomer();
  let answer = () => {};
  // Stays pending until `answer()` is called, and holds back the reply to `version.json` until
  // then.
  const asked = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // The two routes fix the order: React is delivered only after the page has asked for
  // `version.json`, and the reply to that arrives only after the application has opened.
  await page.route("**/react-*.js", async (route) => {
    await page.waitForRequest("**/version.json");
    await route.continue();
  });
  await page.route("**/version.json", async (route) => {
    await asked;
    await route.continue();
  });
  await arrive(page, "/login");
  const number = page.getByLabel("شماره موبایل");
  // Typed text serves as the marker, since a reload would empty the field.
  await number.fill("912");
  // Starts waiting before the reply is released, or the response could slip past.
  const answered = page.waitForResponse("**/version.json");
  answer();
  await (await answered).finished();
  await page.waitForLoadState("networkidle");
  expect(await number.inputValue()).toBe("912");
});

it("recovers if the connection is lost during a first visit", async () => {
  await Promise.all(
    PATHS.map(async (path) => {
      const page = await openNewcomer();
      const asked = new Set<string>();
      await page.route("**", async (route, request) => {
        const isNew = !asked.has(request.url());
        asked.add(request.url());
        // From the eleventh different address on, each needed file fails the first time it is
        // requested and gets through the second time. The beginning of the visit stays intact.
        const isLost = isNew && asked.size > 10 && isNeeded(request);
        await (isLost ? route.abort("connectionreset") : route.continue());
      });
      await arrive(page, path);
    }),
  );
});

it("recovers if the page itself stops loading halfway", async () => {
  const site = await serveSite(url);
  site.show("dist");
  site.breakOff();
  await arrive(await openNewcomer(), "/login", site.url);
  // One request for the answer that broke off and one for the complete page.
  expect(site.asked("/login")).toBe(2);
  await site.close();
});

it("after an error screen has reloaded the page, Back leads home and then leaves the site", async () => {
  const page = await openNewcomer();
  const screen = "**/GameHubRoute-*.js";
  // Fails every time, so retries don't help and the error screen has to appear. The route is
  // removed before the reload, which then succeeds.
  await page.route(screen, (route) => route.abort("connectionreset"));
  await page.goto(`${url}/games`);
  await page.getByRole("button", { name: "شطرنج" }).first().tap();
  const reload = page.getByRole("button", { name: "بارگذاری دوباره" });
  await reload.waitFor();
  await page.unroute(screen);
  await reload.tap();
  await page.getByRole("heading", { level: 1, name: "شطرنج", exact: true }).waitFor();
  // The first Back shows the list of games with its search field, the second one home. Both must
  // carry the same history state, so the reload hasn't disturbed the entries below the game.
  for (const shown of [page.getByRole("searchbox"), page.getByText("همه بازی‌ها")]) {
    await page.goBack();
    await shown.waitFor();
    await expect.poll(() => page.evaluate(() => history.state)).toBe("tarnivo.front");
  }
  // At home, the first Back only shows the notice that another press leaves, and the second one
  // really does.
  await page.goBack();
  await page.getByText("برای خروج، یک بار دیگر دکمه برگشت را بزن").waitFor();
  await page.goBack();
  await expect.poll(() => page.url()).toBe("about:blank");
});
