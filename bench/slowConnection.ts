import type { Browser, CDPSession, Page } from "playwright-core";
import { BOARD, PHONE, SLOWED, timeFromTapTo } from "./firstTable";

export interface FirstVisit {
  /** From navigation until a game can be pressed and the launch screen has gone. */
  usableMs: number;
  /**
   * Bytes transferred by then, by resource type: script, font, image, stylesheet, document, fetch.
   */
  bytes: Record<string, number>;
  /** Paths of the scripts among them. */
  scripts: string[];
}

const BITS = 8;
/** A slow mobile connection: 400 ms, 400 kbit/s. */
const CONNECTION = {
  latency: 400,
  downloadThroughput: 400_000 / BITS,
  uploadThroughput: 400_000 / BITS,
};

/** A friend's invitation link, which skips the landing page. */
export const HOME = "/i/c/play";
const PLAY = ".ds-game-lobby__action button";
const READING_MS = 3000;

export async function measureFirstVisit(browser: Browser, builtUrl: string): Promise<FirstVisit> {
  return await onSlowPhone(browser, async (page, session) => {
    const arrivedUntil = watchArrivals(session);
    const usableMs = await openUsable(page, builtUrl + HOME, PLAY);
    return { usableMs, ...arrivedUntil(usableMs) };
  });
}

export interface Greeting {
  /** From navigation until the headline and "Play" are shown. */
  shownMs: number;
  /** From navigation to the application's first screen, with "Play" pressed at once. */
  playedMs: number;
  /** The same without the landing page. */
  directMs: number;
}

/**
 * Measures the landing page on a slow connection, and how long it delays visitors who press "Play" at
 * once.
 */
export async function measureGreeting(browser: Browser, builtUrl: string): Promise<Greeting> {
  const direct = await onSlowPhone(browser, (page) =>
    openUsable(page, `${builtUrl}/login`, SIGN_IN),
  );
  return await onSlowPhone(browser, async (page) => {
    await page.addInitScript(pressWhenShown, GREETING_PLAY);
    const playedMs = await openUsable(page, builtUrl, SIGN_IN);
    const shownMs = await page.evaluate(() => (window as PressedWindow).shownAt!);
    return { shownMs, playedMs, directMs: direct };
  });
}

const GREETING_PLAY = ".landing-play";
const SIGN_IN = ".auth-flow input";

type PressedWindow = Window & { shownAt?: number };

/** Runs in the page: presses the first visible match once it has been painted. */
function pressWhenShown(selector: string): void {
  new MutationObserver((_, observer) => {
    const buttons = [...document.querySelectorAll<HTMLElement>(selector)];
    const button = buttons.find((each) => each.checkVisibility());
    if (!button) return;
    observer.disconnect();
    requestAnimationFrame(() =>
      setTimeout(() => {
        (window as PressedWindow).shownAt = performance.now();
        button.click();
      }),
    );
  }).observe(document, { subtree: true, childList: true, attributes: true });
}

/**
 * Time from starting a game to its board, after the new player has read the game's page for a
 * while.
 */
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
    await session.send("Network.emulateNetworkConditions", { ...CONNECTION, offline: false });
    await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWED });
    return await visit(page, session);
  } finally {
    await context.close();
  }
}

async function openUsable(page: Page, url: string, selector: string): Promise<number> {
  await page.addInitScript(rememberWhenUsable, selector);
  await page.goto(url, { waitUntil: "commit" });
  const usable = await page.waitForFunction(() => (window as UsableWindow).usableAt);
  return (await usable.jsonValue())!;
}

type UsableWindow = Window & { usableAt?: number };

/**
 * Runs in the page: stores the time at which the element is visible and the launch screen has gone.
 */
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

/**
 * Records network traffic. The returned function sums what arrived until a time on the page's
 * clock.
 */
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
  // Adds headers and whatever `dataReceived` didn't report.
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
