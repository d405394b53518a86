import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { type Language, launchBrowser, openPhone } from "./browser";
import { findCrowding } from "./crowding";
import { openSave, playedGame } from "./moments";

launchBrowser();

/**
 * Covers all layouts around a board: two to four seats, teams, seats in corners, and long texts and
 * names.
 */
const TABLES = [
  ["ludo", 4],
  ["dominoes", 4],
  ["hokm", 4],
  ["corners", 4],
  ["haftkhabis", 3],
  ["chaharbarg", 2],
  ["dicescore", 2],
  ["othello", 2],
  ["tictactoe", 2],
] as const;
const LANGUAGES: Language[] = ["fa", "en"];
const SCREENS = [
  { width: 360, height: 740 },
  { width: 360, height: 600 },
  { width: 320, height: 568 },
];
/** Number of tables per language that are open in parallel. */
const LANES = 3;
/** The layout can take a while to settle on a busy machine. */
const LOOKS = 20;
const LOOK_AGAIN_MS = 150;

/** Checks a part of the page at each screen size, and retries until there are no flaws. */
async function lookAround(page: Page, moment: string, part: string): Promise<string[]> {
  const found: string[] = [];
  for (const screen of SCREENS) {
    await page.setViewportSize(screen);
    let flaws = [""];
    for (let look = 0; look < LOOKS && flaws.length > 0; look++) {
      await page.waitForTimeout(LOOK_AGAIN_MS);
      flaws = await page.evaluate(findCrowding, part);
    }
    found.push(...flaws.map((flaw) => `${moment}, ${screen.width} × ${screen.height}: ${flaw}`));
  }
  return found;
}

async function lookAtTable(
  page: Page,
  language: Language,
  [gameId, seats]: (typeof TABLES)[number],
): Promise<string[]> {
  const game = await playedGame(gameId, seats);
  const open = (save: string) => openSave(page, inject("builtUrl"), language, game, save);
  await open(game.busy);
  await page
    .locator(".game-seat")
    .nth(seats - 1)
    .waitFor();
  const found = await lookAround(page, "playing", "main");
  await open(game.beforeEnd);
  await page.locator(".game-result:not([inert])").waitFor();
  found.push(...(await lookAround(page, "ended", ".game-result")));
  await page.locator(".game-result__look").dispatchEvent("click");
  await page.locator(".game-result-chip").waitFor();
  found.push(...(await lookAround(page, "final board", "main")));
  return found.map((flaw) => `${gameId} for ${seats} in ${language}, ${flaw}`);
}

/** One browser context per language, so that its pages share a cache. */
async function lookAtTables(language: Language): Promise<string[]> {
  const phone = await openPhone("about:blank", { reducedMotion: "reduce" });
  const waiting = [...TABLES];
  const found: string[] = [];
  async function work(): Promise<void> {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const page = await phone.context().newPage();
      found.push(...(await lookAtTable(page, language, next)));
      await page.close();
    }
  }
  await Promise.all(Array.from({ length: LANES }, work));
  return found;
}

it("all texts and buttons around a board are readable and reachable", async () => {
  expect((await Promise.all(LANGUAGES.map(lookAtTables))).flat()).toEqual([]);
});
