import type { Browser, Page } from "playwright-core";
import { catalogGames } from "../src/catalog/games";
import { legalSwaps, type Swap, swapValue } from "../src/games/match3/board";
import { initialRailState } from "../src/games/railkeeper/state";
import { PHONE, SLOWED } from "./firstTable";
import { readFrames } from "./trace";

/** Milliseconds of script per frame on a cheap phone. */
export const FRAME_LIMITS = { median: 8, p99: 10 };
/** Milliseconds. Players notice a longer task as a delayed reaction to their tap. */
export const TASK_LIMIT = 50;

/** How busy a game keeps the page, in thread time. */
export interface BusyFrames {
  count: number;
  /** Milliseconds of script per frame. */
  median: number;
  p99: number;
  longestTask: number;
}

interface BusyGame {
  path: string;
  /** A saved run to open in place of a new one. */
  saved?: { version: number; snapshot: object };
  /** Leaves the menu and starts the game. */
  begin?(page: Page): Promise<void>;
  /** Called a few times a second to play like a person. */
  act(page: Page): Promise<void>;
}

/** Games that need their own way of playing, each at its busiest. */
export const BUSY_GAMES: Record<string, BusyGame> = {
  match3: { path: "solo", act: swapMostGems },
  othello: { path: "bot/1", act: pressAnything },
  backgammon: { path: "bot/1", act: pressAnything },
  ludo: { path: "bot/3", act: pressAnything },
  pool: { path: "local/2", act: aimAndShoot },
  snooker: { path: "local/2", act: aimAndShoot },
  buttonfootball: { path: "local/2", act: pullAndFlick },
  wobblytower: { path: "local/2", act: pressAnything },
  balloon: { path: "bot/1", act: blowOrStop },
  hillbike: { path: "solo", begin: startRace, act: ride },
  drift: { path: "solo", begin: startRun, act: hold("Space", "ArrowLeft", "ArrowRight") },
  kiteflight: { path: "solo", begin: startRun, act: hold("ArrowLeft", "ArrowRight") },
  snake: {
    path: "solo",
    begin: startRun,
    act: hold("ArrowUp", "ArrowRight", "ArrowDown", "ArrowLeft"),
  },
  magnetworks: {
    path: "solo",
    begin: startRun,
    act: hold("ArrowUp", "ArrowRight", "ArrowDown", "ArrowLeft"),
  },
  headfootball: {
    path: "solo",
    begin: startMatch,
    act: hold("ArrowRight", "KeyK", "ArrowUp", "ArrowLeft"),
  },
  railkeeper: { path: "solo", saved: circlingTrains(), begin: startTrains, act: turnSwitchAndBack },
};

const PLAYED_MS = 10_000;
const PAUSE_MS = 250;
const CATEGORIES = ["devtools.timeline", "disabled-by-default-devtools.timeline", "fonts"];

export async function measureFrames(
  browser: Browser,
  builtUrl: string,
  gameId: string,
): Promise<BusyFrames> {
  const { path, saved, begin, act } = BUSY_GAMES[gameId] ?? busyTable(gameId);
  const context = await browser.newContext(PHONE);
  try {
    await context.addInitScript(seedRandom);
    if (saved) await context.addInitScript(keepRun, { gameId, ...saved });
    const page = await context.newPage();
    await page.goto(`${builtUrl}/g/${gameId}/${path}?lang=en`);
    await page.locator(".qeb-game canvas").waitFor({ state: "attached" });
    // Files that load late must not be measured.
    await page.waitForTimeout(3000);
    await touchTitle(page);
    await begin?.(page);
    // Makes the test driver load its own page scripts before the measurement.
    await page.locator("body").boundingBox();
    const session = await context.newCDPSession(page);
    await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWED });
    await browser.startTracing(page, { categories: CATEGORIES });
    const end = performance.now() + PLAYED_MS;
    while (performance.now() < end) {
      await act(page);
      await page.waitForTimeout(PAUSE_MS);
    }
    const { scripts, tasks } = readFrames(await browser.stopTracing());
    const below = (share: number) => scripts[Math.floor(scripts.length * share)] ?? 0;
    scripts.sort((a, b) => a - b);
    return {
      count: scripts.length,
      median: below(0.5),
      p99: below(0.99),
      longestTask: Math.max(0, ...tasks),
    };
  } finally {
    await context.close();
  }
}

/** Default for games that `BUSY_GAMES` doesn't list. */
function busyTable(gameId: string): BusyGame {
  const { bot, players } = catalogGames.get(gameId)!;
  return { path: bot ? `bot/${players.min - 1}` : "solo", act: pressAnything };
}

/** Runs in the page: makes dice and deals the same each time. */
function seedRandom(): void {
  let seed = 1;
  const next = () => {
    seed = (Math.imul(seed, 48_271) >>> 0) % 2_147_483_647;
    return seed;
  };
  Math.random = () => next() / 2_147_483_647;
  crypto.getRandomValues = (list) => {
    if (list instanceof Uint32Array || list instanceof Uint8Array) {
      for (let each = 0; each < list.length; each++) list[each] = next();
    }
    return list;
  };
}

function keepRun({ gameId, ...run }: { gameId: string; version: number; snapshot: object }): void {
  const record = { format: 1, game: gameId, revision: 1, best: 0, ...run };
  localStorage.setItem(`tarnivo.solo.${gameId}`, JSON.stringify(record));
}

async function startRun(page: Page): Promise<void> {
  await page.locator(".qeb-panel-actions .qeb-btn--primary").click();
  await page.waitForTimeout(1000);
}

async function startMatch(page: Page): Promise<void> {
  await startRun(page);
  await page.locator('[data-action="skip"]').click();
}

/** Each call releases the current key and holds the next one. */
function hold(...keys: string[]): (page: Page) => Promise<void> {
  let turn = 0;
  return async (page) => {
    await page.keyboard.up(keys[turn % keys.length]!);
    turn += 1;
    await page.keyboard.down(keys[turn % keys.length]!);
  };
}

/** A level with a loop, on which trains circle until a switch lets them out. */
function circlingTrains(): BusyGame["saved"] {
  const records = Array.from({ length: 24 }, (_, index) => (index < 6 ? 1 : 0));
  return { version: 2, snapshot: { ...initialRailState(7, records, true), phase: "briefing" } };
}

async function startTrains(page: Page): Promise<void> {
  await page.locator('[data-action="dispatch"]').click();
  // By then all three trains are moving.
  await page.waitForTimeout(11_000);
}

async function turnSwitchAndBack(page: Page): Promise<void> {
  for (let press = 0; press < 2; press++) {
    await page.evaluate(() => document.querySelector<HTMLElement>(".rail-switch")?.click());
  }
}

async function startRace(page: Page): Promise<void> {
  await page.locator('.qeb-panel-actions [data-action="start"]').click();
  // Nothing moves until the lights are green.
  await page.waitForTimeout(2500);
}

/** Full throttle with an occasional lean, which causes jumps, flips and crashes. */
async function ride(page: Page): Promise<void> {
  await page.keyboard.down("ArrowUp");
  const isLeaning = Math.random() < 0.3;
  await page.keyboard[isLeaning ? "down" : "up"]("ArrowLeft");
}

/** Presses a random enabled button, as a keyboard player could. */
async function pressAnything(page: Page): Promise<void> {
  await page.evaluate(() => {
    const buttons = document.querySelectorAll<HTMLButtonElement>(
      ".qeb-game button:not(:disabled, [aria-disabled=true], [hidden], [hidden] *)",
    );
    buttons[Math.floor(Math.random() * buttons.length)]?.click();
  });
}

/** One call starts blowing and the next one stops it, about 1.5 s later. */
async function blowOrStop(page: Page): Promise<void> {
  const button = await middleOf(page, '[data-el="action"]:enabled');
  if (!button) return;
  await press(page, button);
  await page.waitForTimeout(1200);
}

/**
 * Players have always touched the page before they reach a table. The first touch starts the sound
 * and attaches listeners.
 */
async function touchTitle(page: Page): Promise<void> {
  await press(page, [PHONE.viewport.width / 2, 20]);
  await page.waitForTimeout(500);
}

/** Touches for several frames, like a finger. */
async function press(page: Page, [x, y]: readonly [number, number]): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
  await page.waitForTimeout(70);
  await session.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  await session.detach();
}

async function pullAndFlick(page: Page): Promise<void> {
  const middle = await middleOf(page, ".qeb-target:not([aria-disabled=true])");
  if (middle) await swing(page, middle, 1.8);
}

async function aimAndShoot(page: Page): Promise<void> {
  // After a foul in snooker, the game waits for this choice.
  await reachAndPress(page, '[data-action="snooker-choice"]');
  const canvas = await middleOf(page, ".qeb-game canvas");
  if (!canvas || !(await middleOf(page, ".pool-confirm"))) return;
  // Ends where it began, because the game's initial aim gives a good break.
  await swing(page, canvas, 0);
  await reachAndPress(page, ".pool-confirm");
}

async function reachAndPress(page: Page, selector: string): Promise<void> {
  if (!(await middleOf(page, selector))) return;
  // The time that a finger needs to reach the button.
  await page.waitForTimeout(PAUSE_MS);
  const button = await middleOf(page, selector);
  if (button) await press(page, button);
}

/** Drags from side to side, and down by `down` pixels with each step. */
async function swing(page: Page, [x, y]: readonly [number, number], down: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const touch = (
    type: "touchStart" | "touchMove" | "touchEnd",
    touchPoints: { x: number; y: number }[],
  ) => session.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", [{ x, y }]);
  for (let step = 0; step <= 40; step++) {
    await touch("touchMove", [{ x: x + 25 * Math.sin((step * Math.PI) / 20), y: y + down * step }]);
    await page.waitForTimeout(16);
  }
  await touch("touchEnd", []);
  await session.detach();
}

/**
 * The centre of the last visible match. The test driver's own locators run far more script in the
 * page.
 */
async function middleOf(page: Page, selector: string): Promise<[x: number, y: number] | null> {
  return await page.evaluate((wanted) => {
    const boxes = [...document.querySelectorAll(wanted)].map((each) =>
      each.getBoundingClientRect(),
    );
    const box = boxes.findLast(({ width }) => width > 0);
    return box ? [box.x + box.width / 2, box.y + box.height / 2] : null;
  }, selector);
}

/** Makes the swap that removes most gems. Reads the board from the cells' accessible names. */
async function swapMostGems(page: Page): Promise<void> {
  const cells = page.locator(".qeb-target");
  const labels = await cells.evaluateAll((buttons) =>
    buttons.map((button) => button.ariaLabel!.replace(/\d+/g, "")),
  );
  const kinds = [...new Set(labels)];
  const board = labels.map((label) => kinds.indexOf(label));
  const value = ({ from, to }: Swap) => swapValue(board, from, to);
  const [best] = legalSwaps(board).sort((one, other) => value(other) - value(one));
  for (const cell of best ? [best.from, best.to] : []) {
    await cells.nth(cell).dispatchEvent("click");
  }
}
