import type { Page } from "playwright-core";
import type { MarkTable } from "../e2e/pages/markGame";
import type { OpenTable } from "../e2e/pages/table";

export interface IdleTable {
  /** CPU milliseconds per minute at a table where nothing moves. */
  restingMs: number;
  /** The same table with the engine's own render loop. */
  engineLoopMs: number;
}

const MEASURED_MS = 10_000;
const SETTLE_MS = 2000;
const MINUTE_MS = 60_000;

/** `devUrl` is the development server, which serves the fixture game. */
export async function measureIdleTable(page: Page, devUrl: string): Promise<IdleTable> {
  await page.goto(`${devUrl}/e2e/pages/table.html`);
  await page.waitForFunction(() => (window as { openTable?: OpenTable }).openTable);
  await page.evaluate(async () => {
    const view = window as unknown as { openTable: OpenTable; table: MarkTable };
    view.table = await view.openTable();
  });
  const restingMs = await processorTimeOfMinute(page);
  await page.evaluate(() => {
    const { table } = window as unknown as { table: MarkTable };
    table.scene.restless = true;
    table.resize();
  });
  return { restingMs, engineLoopMs: await processorTimeOfMinute(page) };
}

/** CPU milliseconds per minute, measured from now on. Nothing may touch the page meanwhile. */
export async function processorTimeOfMinute(page: Page): Promise<number> {
  await page.waitForTimeout(SETTLE_MS);
  const before = await processorTime(page);
  await page.waitForTimeout(MEASURED_MS);
  return ((await processorTime(page)) - before) * (MINUTE_MS / MEASURED_MS);
}

/** Sums all browser processes, because drawing also happens outside the page's own. */
async function processorTime(page: Page): Promise<number> {
  const session = await page.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await session.send("SystemInfo.getProcessInfo");
  await session.detach();
  return processInfo.reduce((sum, { cpuTime }) => sum + cpuTime * 1000, 0);
}
