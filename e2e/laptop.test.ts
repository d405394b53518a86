/*
 * Opens the games at laptop size and measures in the page whether the board is large enough and
 * free of other parts. `findBoardFlaws` returns its findings as text, and an empty list means
 * success, so tests can repeat it until the layout has settled. The first test takes every game
 * through a shared queue with several tabs, while the later ones bring one table into a special
 * state, such as an open chat, a question, a result or a watched match, and measure again. The
 * last tests cover keyboard focus, the key hint and the mouse cursor.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { deviceLoaders, soloLoaders } from "../src/catalog/loaders";
import { DEVICE_PROFILES } from "../src/device/profiles";
import { launchBrowser, openPhone } from "./browser";
import { findCrowding } from "./crowding";
import { openSave, playedGame } from "./moments";
import { phoneOf, signUp, startMatch } from "./players";

launchBrowser();

const LAPTOP = { viewport: { width: 1280, height: 720 }, hasTouch: false, isMobile: false };
/** Number of tables open in parallel. */
const LANES = 8;
/** The layout can take a while to settle on a busy machine. */
const LOOKS = 40;
/**
 * 40 looks with 250 ms before each give a table at least 10 seconds to settle.
 */
const LOOK_AGAIN_MS = 250;
/** A game can open a panel by itself, which covers the column. */
const IN_FRONT = "main:not(:has(:popover-open)), :popover-open";

/**
 * Fills each table to its largest size: with seat counts 2 and 4, the path ends in `/bot/3/easy`,
 * because the player takes one seat.
 */
const withBots = Object.keys(deviceLoaders).map((id) => {
  const seats = Math.max(...DEVICE_PROFILES[id]!.botSeatCounts);
  return `/g/${id}/bot/${seats - 1}/easy`;
});
/**
 * Games that are also in `deviceLoaders` are left out, since the list above covers them already.
 */
const alone = Object.keys(soloLoaders)
  .filter((id) => !(id in deviceLoaders))
  .map((id) => `/g/${id}/solo`);

/** Runs in the page: checks the size of the board and that nothing covers it. */
function findBoardFlaws(): string[] {
  // Shares of the window. At 1280 × 720 the board needs a height of 504 px or a width of 832 px,
  // and a card needs a height of 100.8 px.
  const highest = 0.7;
  const widest = 0.65;
  const smallestCard = 0.14;
  const board = document.querySelector(".qeb-board")?.getBoundingClientRect();
  if (!board) return ["no board"];
  // One of the two is enough, because a board with a fixed shape can fill only one direction of
  // most windows.
  const isLarge = board.height >= highest * innerHeight || board.width >= widest * innerWidth;
  const flaws = isLarge ? [] : [`the board has ${board.width} × ${board.height}`];
  const menu = document.querySelector(".qeb-panel-page");
  // Both heights are rounded to whole pixels, so a difference of 1 isn't counted as overflow.
  if (menu && menu.scrollHeight > menu.clientHeight + 1) {
    flaws.push(`the menu needs ${menu.scrollHeight} of ${menu.clientHeight}`);
  }
  for (const card of document.querySelectorAll("button.qeb-playing-card")) {
    const { height } = card.getBoundingClientRect();
    if (height < smallestCard * innerHeight) flaws.push(`a card is only ${height} high`);
  }
  const around =
    ".game-seats, .game-status, .game-match-actions, .game-result-chip, .solo-actions, .watch-next, .qeb-hud, .ds-sheet__panel, .ds-modal__panel, .qeb-results-card";
  for (const part of document.querySelectorAll(around)) {
    const { left, right, top, bottom, width } = part.getBoundingClientRect();
    // Size of the area shared with the board, negative if they lie apart. A part from 900 to 1200
    // beside a board that ends at 905 overlaps by 5 px. Both directions must exceed 2 px, so
    // touching edges don't count. A part that isn't displayed has an all-zero rectangle and passes
    // this check and the next one.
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
  // The empty entry only makes the loop run the first time; the first look replaces it.
  let flaws = [""];
  for (let look = 0; look < LOOKS && flaws.length > 0; look++) {
    await page.waitForTimeout(LOOK_AGAIN_MS);
    // Repeated before each look, because a sheet may open only after an earlier one.
    await page.evaluate(closeSheet);
    flaws = await page.evaluate(findBoardFlaws);
    // The menus of solo games scroll, so they may end in the middle of a line.
    const scrolls = path.endsWith("/solo");
    if (flaws.length === 0 && !scrolls) flaws = await page.evaluate(findCrowding, IN_FRONT);
  }
  // These are the flaws of the last look only, so anything that went away while the layout settled
  // isn't reported.
  return flaws.map((flaw) => `${path}: ${flaw}`);
}

it("on a laptop, every board uses the height of the window, and nothing covers it", async () => {
  // This page only provides the browser context; the tabs below are opened in it and share its
  // screen size and settings.
  const laptop = await openPhone("about:blank", { ...LAPTOP, reducedMotion: "reduce" });
  const waiting = [...withBots, ...alone];
  // Guards against games silently dropping out of the lists. The number has to be adjusted
  // whenever a game is added or removed.
  expect(waiting).toHaveLength(43);
  const found: string[] = [];
  async function work(): Promise<void> {
    // All lanes take from the same array. `shift` runs without a pause between reading and
    // removing, so no two lanes get the same path, and a slow game holds up only its own lane.
    for (let path = waiting.shift(); path; path = waiting.shift()) {
      const page = await laptop.context().newPage();
      await page.goto(`${inject("builtUrl")}${path}?lang=en`);
      // Waits for `attached` rather than visible, since a menu may cover the canvas at first.
      await page.locator(".qeb-board > canvas").waitFor({ state: "attached" });
      found.push(...(await lookAt(page, path)));
      await page.close();
    }
  }
  await Promise.all(Array.from({ length: LANES }, work));
  expect(found).toEqual([]);
});

it("opens the chat beside the board", async () => {
  const page = await openPhone(`${inject("builtUrl")}/g/tictactoe/bot/1/easy?lang=en`, LAPTOP);
  await page.getByRole("button", { name: "React" }).click();
  await page.getByRole("dialog").waitFor();
  // "talk" is only a label for the messages. As it doesn't end in `/solo`, the check for crowding
  // runs here too.
  expect(await lookAt(page, "talk")).toEqual([]);
});

it("asks questions and reopens the result beside the board", async () => {
  const page = await openPhone("about:blank", { ...LAPTOP, reducedMotion: "reduce" });
  const game = await playedGame("tictactoe", 2);
  const open = (save: string) => openSave(page, inject("builtUrl"), "en", game, save);
  await open(game.busy);
  await page.getByRole("button", { name: "Game options" }).click();
  await page.getByRole("button", { name: /^New game/ }).focus();
  // Holding Enter opens the question, but doesn't answer it.
  await page.keyboard.down("Enter");
  const answer = page.locator(".ds-modal__panel button:focus");
  await answer.waitFor();
  // Playwright marks a second `down` without an `up` as a repeat, as a held key would send. The
  // answer that now has the focus must ignore it.
  await page.keyboard.down("Enter");
  await page.keyboard.up("Enter");
  await expect.poll(() => page.evaluate(findBoardFlaws)).toEqual([]);
  // The focused answer is still there, so neither the repeat nor the release of the key has closed
  // the question.
  expect(await answer.count()).toBe(1);

  await open(game.beforeEnd);
  await page.locator(".game-result:not([inert])").waitFor();
  // Hidden here, but going back does the same.
  await page.locator(".game-result__look").dispatchEvent("click");
  await page.getByRole("button", { name: "Show results" }).waitFor();
  // The second size is that of a phone held sideways, where the board needs 252 px in height or
  // 481 px in width.
  for (const viewport of [LAPTOP.viewport, { width: 740, height: 360 }]) {
    await page.setViewportSize(viewport);
    await expect.poll(() => page.evaluate(findBoardFlaws)).toEqual([]);
  }
});

it("leaves the board free while watching", async () => {
  // Two matches are needed: while one is being watched, the other is left to be offered as the
  // next.
  await startMatch("tictactoe", "Parvaneh", "Behrooz");
  await startMatch("tictactoe", "Shahin", "Toranj");
  const page = await phoneOf(await signUp("Mahsa"), LAPTOP);
  await page.goto(`${inject("builtUrl")}/live`);
  await page.getByRole("button", { name: /^Watch .*Parvaneh/ }).click();
  await page.getByRole("button", { name: "Watch next" }).waitFor();
  await expect.poll(() => page.evaluate(findBoardFlaws)).toEqual([]);
});

it.each(["othello/bot/1/easy", "minesweeper/solo"])(
  "%s starts on the board with the arrow keys, also after the sound was muted",
  async (table) => {
    const page = await openPhone(`${inject("builtUrl")}/g/${table}?lang=en`, LAPTOP);
    await page.locator(".qeb-target").first().waitFor({ state: "attached" });
    // The click leaves the focus on the button, so the arrow key has to lead from there to the
    // board.
    await page.getByRole("button", { name: "Mute" }).click();
    await page.keyboard.press("ArrowDown");
    await page.locator(".qeb-target:focus").waitFor();
  },
);

it("names the keys to the people at the table, but not to spectators", async () => {
  // The hint is drawn by a CSS pseudo-element, which text locators can't find, so its computed
  // content is read. `evaluate` waits until the table has targets, so `false` never comes from a
  // page that is still loading.
  const namesKeys = (page: Page) =>
    page
      .locator(".game-match-play:has(.qeb-target)")
      .evaluate((play) => getComputedStyle(play, "::after").content.includes("arrow keys"));
  const shared = await openPhone(`${inject("builtUrl")}/g/tictactoe/local/2?lang=en`, LAPTOP);
  await expect.poll(() => namesKeys(shared)).toBe(true);
  await startMatch("tictactoe", "Golnar", "Kaveh");
  const spectator = await phoneOf(await signUp("Nasrin"), LAPTOP);
  await spectator.goto(`${inject("builtUrl")}/live`);
  await spectator.getByRole("button", { name: /^Watch .*Golnar/ }).click();
  expect(await namesKeys(spectator)).toBe(false);
});

it("shows a hand cursor only over what the mouse can press or drag", async () => {
  const page = await openPhone(`${inject("builtUrl")}/g/chess/bot/1/easy?lang=en`, LAPTOP);
  // Moves the mouse to the middle of the first matching square and reads the cursor from the
  // canvas, which shows it for the whole board. The move must come first, as the cursor depends on
  // what lies under the mouse.
  const cursorOver = async (squares: string) => {
    const { x, y, width, height } = (await page.locator(squares).first().boundingBox())!;
    await page.mouse.move(x + width / 2, y + height / 2);
    return page
      .locator(".qeb-board > canvas")
      .evaluate((canvas) => getComputedStyle(canvas).cursor);
  };
  await expect.poll(() => cursorOver(".qeb-target:not([aria-disabled])")).toBe("grab");
  expect(await cursorOver(".qeb-target[aria-disabled]")).toBe("default");
});
