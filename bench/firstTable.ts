import type { Browser, Page } from "playwright-core";

export interface FirstTable {
  /** From the tap that starts a game to its board, on a phone that has never loaded the game. */
  openedMs: number;
  /** Heap in use after leaving the first and the twentieth table. */
  firstBytes: number;
  lastBytes: number;
}

export const PHONE = { viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true };
/** CPU slowdown that matches a cheap phone. */
export const SLOWED = 4;
const VISITS = 20;
export const BOARD = '[data-testid="device-bot-table"] [role="group"] button:not([inert] *)';

/** Opens a table against a bot as a new player, then leaves and reopens it repeatedly. */
export async function measureFirstTable(browser: Browser, builtUrl: string): Promise<FirstTable> {
  const context = await browser.newContext(PHONE);
  try {
    const page = await context.newPage();
    await slowDown(page, SLOWED);
    await page.goto(`${builtUrl}/g/tictactoe?lang=en`);
    const openedMs = await openTable(page);
    await slowDown(page, 1);
    await leaveTable(page);
    const firstBytes = await memoryOf(page);
    for (let visit = 1; visit < VISITS; visit++) {
      await openTable(page);
      await leaveTable(page);
    }
    return { openedMs, firstBytes, lastBytes: await memoryOf(page) };
  } finally {
    await context.close();
  }
}

async function openTable(page: Page): Promise<number> {
  await page.getByRole("button", { name: /Play with a bot/ }).tap();
  const start = page.getByRole("dialog").getByRole("button", { name: /^(Start game|Continue)/ });
  await start.waitFor();
  const opened = page.evaluate(timeFromTapTo, BOARD);
  await start.tap();
  return await opened;
}

/**
 * Measures in the page, because the test driver's `tap` first waits until the sheet stops moving.
 */
export function timeFromTapTo(selector: string): Promise<number> {
  return new Promise((resolve) => {
    let tappedAt = 0;
    addEventListener(
      "click",
      ({ timeStamp }) => {
        tappedAt = timeStamp;
      },
      { capture: true, once: true },
    );
    new MutationObserver((_, observer) => {
      if (!document.querySelector(selector)) return;
      observer.disconnect();
      resolve(performance.now() - tappedAt);
    }).observe(document, { subtree: true, childList: true, attributes: true });
  });
}

async function leaveTable(page: Page): Promise<void> {
  await page.getByRole("button", { name: "Back" }).first().tap();
  await page.locator(BOARD).first().waitFor({ state: "detached" });
}

async function slowDown(page: Page, rate: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setCPUThrottlingRate", { rate });
}

async function memoryOf(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send("HeapProfiler.collectGarbage");
  const { usedSize } = await session.send("Runtime.getHeapUsage");
  await session.detach();
  return usedSize;
}
