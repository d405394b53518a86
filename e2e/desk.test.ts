/*
 * Measures tables in a laptop-sized window: how large the board is, what lies on it, and which
 * cursor it shows. The paths come from the loader catalogs, and several lanes take them from one
 * shared queue, each opening its pages in the same browser context. lookAt repeats the checks in
 * the page until they find nothing or its looks run out, then returns the last flaws with the path
 * in front, so an empty list means success.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { deviceLoaders, soloLoaders } from "../src/catalog/loaders";
import { DEVICE_PROFILES } from "../src/device/profiles";
import { launchBrowser, openPhone } from "./browser";
import { findCrowding } from "./crowding";

launchBrowser();

const LAPTOP = { viewport: { width: 1280, height: 720 }, hasTouch: false, isMobile: false };
/** Number of tables open in parallel. */
const LANES = 8;
/** The layout can take a while to settle on a busy machine. */
const LOOKS = 40;
/**
 * With 40 looks, a table gets at least 10 seconds to settle before its flaws count.
 */
const LOOK_AGAIN_MS = 250;

/**
 * The player takes one seat, so a largest count of 4 gives a path with /bot/3/easy: the fullest
 * table a game offers.
 */
const withBots = Object.keys(deviceLoaders).map((id) => {
  const seats = Math.max(...DEVICE_PROFILES[id]!.botSeatCounts);
  return `/g/${id}/bot/${seats - 1}/easy`;
});
/**
 * Games that also have a device loader are already visited with bots, so no id is queued twice.
 */
const alone = Object.keys(soloLoaders)
  .filter((id) => !(id in deviceLoaders))
  .map((id) => `/g/${id}/solo`);

/** Runs in the page: checks the size of the board and that nothing covers it. */
function findBoardFlaws(): string[] {
  // Only the function's own source reaches the page, so these limits can't be constants of the
  // module.
  const highest = 0.7;
  const widest = 0.65;
  const board = document.querySelector(".qeb-board")?.getBoundingClientRect();
  if (!board) return ["no board"];
  // One direction is enough: at 1280 × 720, a board passes with a height of 504 or a width of 832
  // pixels.
  const isLarge = board.height >= highest * innerHeight || board.width >= widest * innerWidth;
  const flaws = isLarge ? [] : [`the board has ${board.width} × ${board.height}`];
  const around =
    ".game-seats, .game-status, .game-match-actions, .solo-actions, .qeb-hud, .ds-sheet__panel, .qeb-results-card";
  for (const part of document.querySelectorAll(around)) {
    const { left, right, top, bottom, width } = part.getBoundingClientRect();
    // Negative when the two are apart. Both overlaps must exceed 2 pixels, so touching or rounded
    // edges don't count.
    const wide = Math.min(right, board.right) - Math.max(left, board.left);
    const high = Math.min(bottom, board.bottom) - Math.max(top, board.top);
    if (width > 0 && wide > 2 && high > 2) flaws.push(`${part.className} lies on the board`);
    if (right > innerWidth || left < 0 || bottom > innerHeight) {
      flaws.push(`${part.className} is out of reach`);
    }
  }
  return flaws;
}

/** Runs in the page. Some games open a sheet by themselves, over the dock that is checked here. */
function closeSheet(): void {
  document.querySelector<HTMLElement>('.qeb-open [data-action="close-sheet"]')?.click();
}

async function lookAt(page: Page, path: string): Promise<string[]> {
  // The placeholder only gets the loop started; the first look replaces it.
  let flaws = [""];
  for (let look = 0; look < LOOKS && flaws.length > 0; look++) {
    await page.waitForTimeout(LOOK_AGAIN_MS);
    await page.evaluate(closeSheet);
    flaws = await page.evaluate(findBoardFlaws);
    // The menus of solo games scroll, so they may end in the middle of a line.
    const scrolls = path.endsWith("/solo");
    // Runs only once the board itself has no flaws. Passing a plain selector means that nothing
    // may be scrolled to.
    if (flaws.length === 0 && !scrolls) flaws = await page.evaluate(findCrowding, "main");
  }
  return flaws.map((flaw) => `${path}: ${flaw}`);
}

it("on a laptop, every board uses the height of the window, and nothing covers it", async () => {
  const laptop = await openPhone("about:blank", { ...LAPTOP, reducedMotion: "reduce" });
  const waiting = [...withBots, ...alone];
  // Guards against a catalog that comes out short, which would pass with fewer tables. The number
  // changes with the games.
  expect(waiting).toHaveLength(43);
  const found: string[] = [];
  async function work(): Promise<void> {
    // Taking a path is synchronous, so two lanes can't get the same one. A lane ends when the
    // queue is empty.
    for (let path = waiting.shift(); path; path = waiting.shift()) {
      const page = await laptop.context().newPage();
      await page.goto(`${inject("builtUrl")}${path}?lang=en`);
      await page.locator(".qeb-board > canvas").waitFor({ state: "attached" });
      found.push(...(await lookAt(page, path)));
      await page.close();
    }
  }
  // Flaws are compared after all lanes are done, so one failure lists every table concerned.
  await Promise.all(Array.from({ length: LANES }, work));
  expect(found).toEqual([]);
});

it("opens the chat beside the board", async () => {
  const page = await openPhone(`${inject("builtUrl")}/g/tictactoe/bot/1/easy?lang=en`, LAPTOP);
  await page.getByRole("button", { name: "React" }).click();
  await page.getByRole("dialog").waitFor();
  expect(await lookAt(page, "talk")).toEqual([]);
});

it("shows a hand cursor only over what the mouse can press or drag", async () => {
  const page = await openPhone(`${inject("builtUrl")}/g/chess/bot/1/easy?lang=en`, LAPTOP);
  const cursorOver = async (squares: string) => {
    const { x, y, width, height } = (await page.locator(squares).first().boundingBox())!;
    await page.mouse.move(x + width / 2, y + height / 2);
    return page
      .locator(".qeb-board > canvas")
      .evaluate((canvas) => getComputedStyle(canvas).cursor);
  };
  // Polls because the board may not accept moves yet. Once one square shows the hand, the other
  // can be read directly.
  await expect.poll(() => cursorOver(".qeb-target:not([aria-disabled])")).toBe("grab");
  expect(await cursorOver(".qeb-target[aria-disabled]")).toBe("default");
});
