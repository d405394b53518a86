import type { Browser, CDPSession, Page } from "playwright-core";
import { BOARD, PHONE, SLOWED, timeFromTapTo } from "./firstTable";

export interface FirstVisit {
  /** From the address to the first game that can be pressed, with the launch screen gone. */
  usableMs: number;
  /** What had arrived by then, as it was sent: script, font, image, stylesheet, document, fetch. */
  bytes: Record<string, number>;
  /** The scripts among it, by their paths. */
  scripts: string[];
}

const BITS = 8;
/** A bad mobile line. */
const LINE = { latency: 400, downloadThroughput: 400_000 / BITS, uploadThroughput: 400_000 / BITS };

/** Where a friend who invites leads to, past the landing page. */
const HOME = "/i/c/play";
const PLAY = ".ds-game-lobby__action button";
const READING_MS = 3000;

/** A newcomer opens the application on a slow line. */
export async function measureFirstVisit(browser: Browser, builtUrl: string): Promise<FirstVisit> {
  return await onSlowPhone(browser, async (page, session) => {
    const arrivedUntil = watchArrivals(session);
    const usableMs = await openHome(page, builtUrl + HOME);
    return { usableMs, ...arrivedUntil(usableMs) };
  });
}

/** A newcomer reads a game's page for a while, then starts it: from that press to the board. */
export async function measureWayToBoard(browser: Browser, builtUrl: string): Promise<number> {
  return await onSlowPhone(browser, async (page) => {
    await page.goto(`${builtUrl}/g/tictactoe`, { waitUntil: "commit" });
    const play = page.getByRole("button", { name: /بازی با ربات/ });
    await play.waitFor();
    await page.waitForTimeout(READING_MS);
    await play.tap();
    const start = page.getByRole("dialog").getByRole("button", { name: "شروع بازی" });
    await start.waitFor();
    const board = page.evaluate(timeFromTapTo, BOARD);
    await start.tap();
    return await board;
  });
}

async function onSlowPhone<Result>(
  browser: Browser,
  visit: (page: Page, session: CDPSession) => Promise<Result>,
): Promise<Result> {
  const context = await browser.newContext({ ...PHONE, serviceWorkers: "block" });
  try {
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send("Network.enable");
    await session.send("Network.emulateNetworkConditions", { ...LINE, offline: false });
    await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWED });
    return await visit(page, session);
  } finally {
    await context.close();
  }
}

async function openHome(page: Page, url: string): Promise<number> {
  await page.addInitScript(rememberWhenUsable, PLAY);
  await page.goto(url, { waitUntil: "commit" });
  const usable = await page.waitForFunction(() => (window as UsableWindow).usableAt);
  return (await usable.jsonValue())!;
}

type UsableWindow = Window & { usableAt?: number };

/** When the element can be seen and the launch screen has gone, on the page's own clock. */
function rememberWhenUsable(selector: string): void {
  new MutationObserver((_, observer) => {
    if (document.querySelector(".boot")) return;
    if (!document.querySelector(selector)?.checkVisibility()) return;
    observer.disconnect();
    requestAnimationFrame(() => {
      (window as UsableWindow).usableAt = performance.now();
    });
  }).observe(document, { subtree: true, childList: true, attributes: true });
}

/** Notes what arrives and when, and answers how much it was until a moment on the page's own clock. */
function watchArrivals(
  session: CDPSession,
): (untilMs: number) => Pick<FirstVisit, "bytes" | "scripts"> {
  const requests = new Map<string, { kind: string; path: string; size: number }>();
  const arrived: { kind: string; path: string; at: number; size: number }[] = [];
  let start: number | undefined;
  const add = (requestId: string, at: number, size: number) => {
    const request = requests.get(requestId);
    if (!request) return;
    request.size += size;
    arrived.push({ ...request, at, size });
  };
  session.on("Network.requestWillBeSent", ({ requestId, request, type = "Other", timestamp }) => {
    start ??= timestamp;
    const path = new URL(request.url).pathname;
    requests.set(requestId, { kind: type.toLowerCase(), path, size: 0 });
  });
  session.on("Network.dataReceived", ({ requestId, timestamp, encodedDataLength }) => {
    add(requestId, timestamp, encodedDataLength);
  });
  // Headers, and what was not told piece by piece.
  session.on("Network.loadingFinished", ({ requestId, timestamp, encodedDataLength }) => {
    add(requestId, timestamp, encodedDataLength - (requests.get(requestId)?.size ?? 0));
  });
  return (untilMs) => {
    const bytes: Record<string, number> = {};
    const scripts = new Set<string>();
    for (const { kind, path, at, size } of arrived) {
      if ((at - start!) * 1000 > untilMs) continue;
      bytes[kind] = (bytes[kind] ?? 0) + size;
      if (kind === "script") scripts.add(path);
    }
    return { bytes, scripts: [...scripts] };
  };
}
