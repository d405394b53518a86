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
export const HOME = "/i/c/play";
const PLAY = ".ds-game-lobby__action button";
const READING_MS = 3000;

/** A newcomer opens the application on a slow line. */
export async function measureFirstVisit(browser: Browser, builtUrl: string): Promise<FirstVisit> {
  return await onSlowPhone(browser, async (page, session) => {
    const arrivedUntil = watchArrivals(session);
    const usableMs = await openUsable(page, builtUrl + HOME, PLAY);
    return { usableMs, ...arrivedUntil(usableMs) };
  });
}

export interface Greeting {
  /** From the address to the headline and "Play". */
  shownMs: number;
  /** From the address to the first screen of the application, for whoever presses "Play" at once. */
  playedMs: number;
  /** The same, for whoever comes to that screen without the landing page. */
  directMs: number;
}

/** The landing page on a slow line, and what it costs whoever does not need it. */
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

/** Presses the first such button that can be seen, once it has been drawn. */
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

async function openUsable(page: Page, url: string, selector: string): Promise<number> {
  await page.addInitScript(rememberWhenUsable, selector);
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
