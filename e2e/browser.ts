import { type Browser, type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect } from "vitest";
import { findBrowser } from "../scripts/browser.mjs";
import { watchForFlaws } from "./flaws";

export type Language = "fa" | "en";

/** A friend's link leads visitors straight home; without one they begin on the landing page. */
export const HOME = "/i/c/play";

/** A cheap phone held upright. */
const PHONE = { viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true };

/** How long a journey waits for anything, on a machine that has other work. `expect.poll` waits as long. */
const PATIENCE_MS = 60_000;

let browser: Browser;
const faults: string[] = [];

/** Call once in a test file: a browser for its journeys, which fail on what no player may ever see. */
export function launchBrowser() {
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findBrowser(), timeout: PATIENCE_MS });
  });
  afterEach(async () => {
    const found = faults.splice(0);
    await Promise.all(browser.contexts().map((context) => context.close()));
    // What breaks off because its page closes is no fault.
    faults.length = 0;
    expect(found).toEqual([]);
  });
  afterAll(() => browser.close());
}

/** Opens an address on a phone of its own, with nothing stored on it yet. */
export async function openPhone(url: string, options: BrowserContextOptions = {}): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...options });
  context.setDefaultTimeout(PATIENCE_MS);
  context.on("weberror", (error) => faults.push(error.error().stack ?? String(error.error())));
  await context.exposeFunction("reportFlaw", (flaw: string) => faults.push(flaw));
  await context.addInitScript(watchForFlaws);
  const page = await context.newPage();
  await page.goto(url);
  return page;
}

/** The phone's settings ask for letters that are so many times as large. */
export async function enlargeLetters(page: Page, scale: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  // The library does not know this command yet.
  await session.send("Emulation.setEmulatedOSTextScale" as never, { scale } as never);
}

const QUIET_MS = 1000;

/** Waits for what the page fetches for later, which it does when it has nothing better to do. */
export async function fetchedAhead(page: Page): Promise<void> {
  await page.evaluate(() => new Promise((idle) => requestIdleCallback(idle)));
  await new Promise<void>((resolve) => {
    let quiet = setTimeout(resolve, QUIET_MS);
    const wait = () => {
      clearTimeout(quiet);
      quiet = setTimeout(resolve, QUIET_MS);
    };
    page.on("request", wait).on("requestfinished", wait);
  });
}
