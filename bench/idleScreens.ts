import type { Browser } from "playwright-core";
import { PHONE } from "./firstTable";
import { processorTimeOfMinute } from "./idleTable";
import { HOME } from "./slowConnection";

/** Home plays an animation at first, then rests. */
const GREETING_MS = 40_000;

/** CPU milliseconds per minute on a screen that nobody touches. */
export interface IdleScreens {
  homeMs: number;
  libraryMs: number;
}

export async function measureIdleScreens(browser: Browser, builtUrl: string): Promise<IdleScreens> {
  const measure = async (path: string) => {
    const context = await browser.newContext(PHONE);
    try {
      const page = await context.newPage();
      await page.goto(builtUrl + path);
      await page.waitForTimeout(GREETING_MS);
      return await processorTimeOfMinute(page);
    } finally {
      await context.close();
    }
  };
  return { homeMs: await measure(HOME), libraryMs: await measure("/games") };
}
