import { type Browser, type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect } from "vitest";
import { findBrowser } from "../scripts/browser.mjs";
import { watchForFlaws } from "./flaws";

export type Language = "fa" | "en";

/** An invitation link, which leads straight to home. Other visitors see the landing page first. */
export const HOME = "/i/c/play";

const PHONE = { viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true };

/** Default timeout of all waits, also of `expect.poll`. Long, because journeys run in parallel. */
const PATIENCE_MS = 60_000;

let browser: Browser;
const faults: string[] = [];

/**
 * Call once per test file. Starts a browser for its journeys, which fail on any error or visible
 * flaw in a page.
 */
export function launchBrowser() {
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findBrowser(), timeout: PATIENCE_MS });
  });
  afterEach(async () => {
    const found = faults.splice(0);
    await Promise.all(browser.contexts().map((context) => context.close()));
    // Errors caused by closing the pages don't count.
    faults.length = 0;
    expect(found).toEqual([]);
  });
  afterAll(() => browser.close());
}

/** Opens an address in a new browser context, which has nothing stored yet. */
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

/** Simulates the text size in the phone's settings. */
export async function enlargeLetters(page: Page, scale: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  // The driver's types don't include this command yet.
  await session.send("Emulation.setEmulatedOSTextScale" as never, { scale } as never);
}

const QUIET_MS = 1000;

/** Waits until the page has finished prefetching, which it does when idle. */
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
