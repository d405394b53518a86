import { brotliCompressSync, gzipSync } from "node:zlib";
import type { Browser, Page } from "playwright-core";

/** Compressed script in bytes, and the files it comes in. */
export interface Download {
  gzip: number;
  brotli: number;
  files: string[];
}

export interface Downloads {
  /** What a table against a bot asks for beyond what every first screen has, until its board can be played. */
  table: Download;
  /** The part of it that all games share and that changes rarely. */
  engine: Download;
}

const TABLE = {
  path: "/g/tictactoe/bot/1/easy",
  // What covers the board until it can be played keeps its buttons inert.
  ready: '[data-testid="device-bot-table"] [role="group"] button:not([inert] *)',
};
/** Asked for once the board stands; on a busy machine that may be before it is seen to stand. */
const LATE = /\/tableLater-[^/]*\.js$/;
const ENGINE = /\/engine-[^/]*\.js$/;

/** Measures the built product at `builtUrl` by the scripts that a browser really asks for. */
export async function measureDownloads(browser: Browser, builtUrl: string): Promise<Downloads> {
  const first = await scriptsOfPage(builtUrl);
  const all = await scriptsUntilReady(browser, builtUrl, TABLE);
  const added = all.filter((address) => !first.includes(address) && !LATE.test(address));
  const [table, engine] = await Promise.all([
    download(added.filter((address) => !ENGINE.test(address))),
    download(added.filter((address) => ENGINE.test(address))),
  ]);
  return { table, engine };
}

/** What the page itself names. The library fetches more when it is idle, sooner or later. */
async function scriptsOfPage(url: string): Promise<string[]> {
  const page = await (await fetch(url)).text();
  return [...page.matchAll(/"(\/assets\/[^"]+\.js)"/g)].map(([, path]) => url + path);
}

/** Addresses of the scripts that were asked for before the element stood on a new phone's screen. */
async function scriptsUntilReady(browser: Browser, url: string, screen: Screen): Promise<string[]> {
  const context = await browser.newContext({ serviceWorkers: "block" });
  try {
    const page = await context.newPage();
    await page.addInitScript(rememberWhenReady, screen.ready);
    await page.goto(url + screen.path);
    await page.waitForFunction(() => (window as ReadyWindow).readyAt);
    // Only finished requests are listed.
    await page.waitForLoadState("networkidle");
    return await scriptsBeforeReady(page);
  } finally {
    await context.close();
  }
}

interface Screen {
  path: string;
  /** The selector of what can be used first. */
  ready: string;
}

type ReadyWindow = Window & { readyAt?: number };

function rememberWhenReady(selector: string): void {
  new MutationObserver((_, observer) => {
    if (!document.querySelector(selector)?.checkVisibility()) return;
    (window as ReadyWindow).readyAt = performance.now();
    observer.disconnect();
  }).observe(document, { subtree: true, childList: true, attributes: true });
}

function scriptsBeforeReady(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const { readyAt = 0 } = window as ReadyWindow;
    const asked = performance.getEntriesByType("resource").filter((e) => e.startTime < readyAt);
    return [...new Set(asked.map(({ name }) => name))].filter((name) => name.endsWith(".js"));
  });
}

async function download(addresses: string[]): Promise<Download> {
  const sizes = await Promise.all(
    addresses.map(async (address) => {
      const script = Buffer.from(await (await fetch(address)).arrayBuffer());
      return { gzip: gzipSync(script).length, brotli: brotliCompressSync(script).length };
    }),
  );
  const sum = (kind: "gzip" | "brotli") => sizes.reduce((total, size) => total + size[kind], 0);
  return { gzip: sum("gzip"), brotli: sum("brotli"), files: addresses.map(fileName) };
}

function fileName(address: string): string {
  return address.slice(address.lastIndexOf("/") + 1);
}
