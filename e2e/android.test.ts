import { setTimeout } from "node:timers/promises";
import type { BrowserContext, Page } from "playwright-core";
import { beforeAll, expect, inject, it } from "vitest";
import { enlargeLetters, launchBrowser, openPhone } from "./browser";
import { call, concede, openMatch, openPlayer } from "./players";
import { emptyCells } from "./tictactoe";

// An update offer reaches all simulated Android phones, so the journeys that change it are in this
// one file.

launchBrowser();

const url = inject("builtUrl");
const DOWNLOAD_MS = 1500;
const ANSWER_MS = 2000;
const CONTROL = "/__platform/android-update";

beforeAll(() => call("POST", CONTROL, {}));

/** Packs the build as the next release and returns its version. */
async function offer(bundle = {}): Promise<string> {
  return (await call<{ version: string }>("POST", CONTROL, { bundle })).version;
}

/** The events that phones have reported about a release. */
async function reportsOn(version: string): Promise<string[]> {
  type Events = { events: { event: string; version: string }[] };
  const { events } = await call<Events>("GET", CONTROL);
  return events.filter((event) => event.version === version).map(({ event }) => event);
}

/** Starts the application, as a tap on its icon does. */
async function start(page: Page): Promise<Page> {
  await page.goto(`${url}/__shell/start`);
  await page.getByRole("navigation").waitFor();
  return page;
}

async function startAnew(context: BrowserContext): Promise<Page> {
  return start(await context.newPage());
}

/**
 * Evaluates a function in the page. Returns null while the page is being replaced, because it may
 * then never answer.
 */
function ask<Answer>(page: Page, question: () => Promise<Answer> | Answer): Promise<Answer | null> {
  const answer = page.evaluate(question) as Promise<Answer>;
  return Promise.race([answer.catch(() => null), setTimeout(ANSWER_MS, null)]);
}

/** The version of the running build. */
const running = (page: Page) =>
  ask(page, async () => (await qebShell!.plugins.BundleUpdater!.current()).bundle.version);

const lookForUpdate = (page: Page) => ask(page, () => dispatchEvent(new Event("online")));

/**
 * Triggers update checks until the phone has downloaded this release. Checks are ignored while one
 * is running.
 */
async function receive(page: Page, release: string): Promise<void> {
  const look = async () => {
    await lookForUpdate(page);
    return reportsOn(release);
  };
  await expect.poll(look, { interval: 500 }).toContain("staged");
}

it("updates itself at a quiet moment or at the next start, and tries a broken build only once", async () => {
  const page = await start(await openPlayer("سارا"));
  const context = page.context();
  await page.getByRole("navigation").getByRole("button", { name: "Play" }).tap();
  const search = page.getByRole("searchbox");
  await search.fill("شطرنج");
  const first = await offer();
  await receive(page, first);
  await expect.poll(() => running(page)).toBe("");
  await search.fill("");
  await expect.poll(() => running(page)).toBe(first);
  await search.waitFor();
  await expect.poll(() => reportsOn(first)).toContain("activated");

  await search.fill("شطرنج");
  const second = await offer();
  await receive(page, second);
  await page.evaluate(putAway);
  const pending = () => page.evaluate(() => qebShell!.plugins.BundleUpdater!.getPending());
  await expect.poll(pending).toEqual({ version: second });
  await page.close();
  const next = await startAnew(context);
  await expect.poll(() => running(next)).toBe(second);

  const broken = await offer({ fault: "broken" });
  const shown = next.waitForEvent("load");
  await receive(next, broken);
  await expect.poll(() => running(next)).toBe(broken);
  // The shell reports the new build before its page has loaded, and a page can't be closed while it
  // is being replaced.
  await shown;
  await next.close();
  const last = await startAnew(context);
  await expect.poll(() => running(last)).toBe(second);
  await expect.poll(() => reportsOn(broken)).toEqual(["staged", "rolled_back"]);
  let asked = false;
  last.on("response", (answer) => {
    asked ||= answer.url().includes("android-update");
  });
  // Ignored while the check at the start is still running, so it is repeated.
  const lookAgain = async () => {
    await lookForUpdate(last);
    return asked;
  };
  await expect.poll(lookAgain).toBe(true);
  // Long enough for a download to start and finish.
  await last.waitForTimeout(DOWNLOAD_MS);
  expect(await reportsOn(broken)).toEqual(["staged", "rolled_back"]);
});

it("the update lock leads back to a running match, refuses the next one, and ends automatically", async () => {
  const [sara, omid] = await openMatch("tictactoe", "Sara", "Omid");
  await emptyCells(omid).first().waitFor();
  await call("POST", CONTROL, { latest: 99, minOnline: 99 });
  await sara.goto(`${url}/__shell/start`);
  const lock = sara.getByRole("dialog", { name: "Update Tarnivo to play online" });
  await lock.getByRole("button", { name: "Back to your game" }).tap();
  await emptyCells(sara).first().waitFor();

  await concede(omid);
  await sara.getByRole("button", { name: "New opponent" }).tap();
  const refusal = sara.getByRole("dialog", { name: "Update Tarnivo for your next online game" });
  await refusal.getByRole("button", { name: "Close" }).tap();
  await sara.getByRole("button", { name: "Game page" }).tap();
  await lock.waitFor();

  await call("POST", CONTROL, {});
  const locks = async () => {
    await lookForUpdate(sara);
    return lock.count();
  };
  await expect.poll(locks, { interval: 500 }).toBe(0);
  await sara.getByRole("navigation").waitFor();
});

/** Headless browsers never hide a page, so this simulates it. */
function putAway(): void {
  Object.defineProperty(document, "hidden", { value: true });
  document.dispatchEvent(new Event("visibilitychange"));
}

it("leaves the size of large text to the application's web view", async () => {
  const page = await openPhone("about:blank");
  await enlargeLetters(page, 1.5);
  const letterSize = () => page.evaluate(() => getComputedStyle(document.documentElement).fontSize);
  await page.goto(`${url}/games`);
  await expect.poll(letterSize).toBe("24px");
  await start(page);
  await expect.poll(letterSize).toBe("16px");
});
