/*
 * Visits the tables and screens with letters enlarged to one and a half times their size and looks
 * for anything cut off, crowded or out of reach. `visitAll` spreads a list of places over several
 * phones, and each test supplies how to open a phone and how to find faults at one place.
 * `findOutside` and `findCrowding` run inside the page and return descriptions, and
 * `lastingFaults` repeats them until they find nothing or the looks run out. The screens that
 * depend on other people are prepared through the API first, so that they have something to show.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { type CatalogEntry, gameCatalog } from "../src/catalog/games";
import { randomFlagDesign } from "../src/ui/alliances/randomFlagDesign";
import { enlargeLetters, HOME, launchBrowser, openPhone } from "./browser";
import { findCrowding } from "./crowding";
import { openSave, playedGame } from "./moments";
import { call, type Player, phoneOf, runningMatch, signUp, startMatch } from "./players";

launchBrowser();

const PHONES = 4;
/** Scale of the large text size in phone settings. */
const LARGE = 1.5;
/** Tapping a button is retried after this time. */
const TAP_MS = 15_000;
/**
 * 20 looks with 250 ms before each give a layout at least 5 seconds to settle.
 */
const LOOKS = 20;
const LOOK_AGAIN_MS = 250;

/** Spreads the places over several phones in parallel. Returns those with faults. */
async function visitAll<Place>(
  places: readonly Place[],
  open: () => Promise<Page>,
  faultsAt: (page: Page, place: Place) => Promise<string[]>,
): Promise<[Place, string[]][]> {
  // A copy, because the phones empty it while the caller's list has to stay intact.
  const left = [...places];
  const found: [Place, string[]][] = [];
  const visitNext = async (page: Page) => {
    // The phones share one queue, and `shift` reads and removes in one step, so each place is
    // visited once. The comparison with `undefined` marks the end of the list, so a falsy place
    // such as an empty string wouldn't stop a phone early.
    for (let place = left.shift(); place !== undefined; place = left.shift()) {
      const faults = await faultsAt(page, place);
      if (faults.length > 0) found.push([place, faults]);
    }
  };
  const phones = Array.from({ length: PHONES }, async () => visitNext(await open()));
  // Each phone opens its own page once and reuses it for all its places, so a visit must leave
  // nothing behind that disturbs the next one.
  await Promise.all(phones);
  return found;
}

/** Looks again while there are faults: the layout can take a while to settle on a busy machine. */
async function lastingFaults(page: Page, look: () => Promise<string[]>): Promise<string[]> {
  // The empty entry only makes the loop run the first time; the first look replaces it.
  let faults = [""];
  for (let looks = 0; looks < LOOKS && faults.length > 0; looks++) {
    await page.waitForTimeout(LOOK_AGAIN_MS);
    faults = await look();
  }
  return faults;
}

it("with large text, everything on every table can be reached, and Back closes its guide", async () => {
  const open = async () => {
    const page = await openPhone("about:blank", { reducedMotion: "reduce" });
    await enlargeLetters(page, LARGE);
    return page;
  };
  const faultsAt = async (page: Page, { id, bot }: Pick<CatalogEntry, "id" | "bot">) => {
    await page.goto(`${inject("builtUrl")}/g/${id}/${bot ? "bot" : "solo"}?lang=en`);
    const board = page.locator(".qeb-game canvas");
    // A menu may cover the board or replace it.
    await board.waitFor({ state: "attached" });
    const options = page.getByRole("button", { name: "Game options" });
    await options.waitFor();
    const faults = await lastingFaults(page, () => page.evaluate(findOutside));
    const box = await board.boundingBox();
    // The box is null while a menu replaces the board, and then there is no size to judge.
    // Otherwise the longer side must reach 200 px, so 320 × 150 passes and 180 × 180 doesn't.
    if (box && Math.max(box.width, box.height) < 200) faults.push(`a board of ${box.width} px`);

    const sheet = page.locator('.qeb-game [role="dialog"]');
    const toGuide = page.getByRole("button", { name: "Game guide" });
    const openGuide = async () => {
      // With large text, the guide moves from the bar into the menu.
      if (!(await toGuide.isVisible())) await options.tap({ timeout: TAP_MS });
      // If a sheet is in the way, Playwright runs the handler registered below before it taps,
      // which closes the sheet by going back.
      await toGuide.tap({ timeout: TAP_MS });
      // Reading an attribute doesn't trigger that handler, so the guide itself stays open here.
      return sheet.getAttribute("aria-label");
    };
    // Some games start with a choice in a sheet, which may appear late and is closed here.
    await page.addLocatorHandler(sheet, async () => void (await page.goBack()));
    // A tap that fails or takes too long turns into null, and the poll then tries the whole way to
    // the guide again.
    await expect.poll(() => openGuide().catch(() => null)).toBeTruthy();
    // Has to go before the next table, since the page is reused and the handlers would pile up,
    // each one going back by itself.
    await page.removeLocatorHandler(sheet);
    const guide = await sheet.getAttribute("aria-label");
    await page.goBack();
    // Looks for the guide by its label, because another sheet of the game may rightly be open once
    // the guide has closed.
    await expect.poll(() => page.locator(`[role="dialog"][aria-label="${guide}"]`).count()).toBe(0);
    // Back may only use up the guide's history entry. If it went one step further, the table and
    // its options button would be gone.
    if (!(await options.isVisible())) faults.push("Back has left the table");
    return faults;
  };
  // Sudoku has the most buttons in solo mode.
  const tables = [...gameCatalog, { id: "sudoku", bot: false }];
  // Comparing the whole list makes a failure show every table with its faults, not just the first.
  expect(await visitAll(tables, open, faultsAt)).toEqual([]);
});

it("with large text, the ranking after a match shows all names", async () => {
  const page = await openPhone("about:blank", { reducedMotion: "reduce" });
  await enlargeLetters(page, LARGE);
  const game = await playedGame("haftkhabis", 4);
  await openSave(page, inject("builtUrl"), "fa", game, game.beforeEnd);
  await page.locator(".game-result:not([inert])").waitFor();
  expect(await page.evaluate(findOutside)).toEqual([]);
});

it("with large text, the button that reopens the result leaves seats and other buttons free", async () => {
  const game = await playedGame("ludo", 4);
  const page = await openPhone("about:blank", { reducedMotion: "reduce" });
  await enlargeLetters(page, LARGE);
  await openSave(page, inject("builtUrl"), "en", game, game.beforeEnd);
  await page.getByRole("button", { name: "View final board" }).tap();
  await page.getByRole("button", { name: "Show results" }).waitFor();
  const flaws = () => page.evaluate(findCrowding, ".game-match-layout");
  await expect.poll(flaws).toEqual([]);
});

it("with large text, the hint for spectators leaves the board free", async () => {
  const [player] = await startMatch("tictactoe", "Laleh", "Omid");
  const matchId = await runningMatch(player);
  const page = await phoneOf(await signUp("Mina"), { reducedMotion: "reduce" });
  await enlargeLetters(page, LARGE);
  await page.goto(`${inject("builtUrl")}/watch/${matchId}`);
  const hint = page.getByRole("status").filter({ hasText: "watching other people" });
  await hint.waitFor();
  const [over, board] = [await hint.boundingBox(), await page.locator("canvas").boundingBox()];
  // The lower edge of the hint may at most touch the upper edge of the board: a hint at 60 with a
  // height of 40 needs a board that starts at 100 or lower down.
  expect(over!.y + over!.height).toBeLessThanOrEqual(board!.y);
});

const SCREENS = [
  "/terms",
  "/privacy",
  "/contact",
  "/login",
  HOME,
  "/games",
  "/g/chess",
  "/g/chess/room/new/2",
  "/solo",
  "/settings",
  "/settings/notifications",
  "/settings/privacy",
  "/settings/account",
  "/settings/help",
  "/settings/profile",
  "/profile",
  "/activity",
  "/notifications",
  "/friends",
  "/party",
  "/alliance",
  "/alliance/mine",
  "/seasons/hall",
  "/shop",
  "/missions",
  "/inventory",
  "/events",
  "/leaderboards",
  "/dm",
  "/live",
];

const PAGE = { selector: "body", scrolling: true } as const;

it("with large text, everything on every screen can be read and reached", async () => {
  const [player, friend] = [await signUp("Large Letters"), await signUp("Sara")];
  const open = async () => {
    const page = await phoneOf(player, { reducedMotion: "reduce" });
    await enlargeLetters(page, LARGE);
    return page;
  };
  const faultsAt = async (page: Page, path: string) => {
    await page.goto(`${inject("builtUrl")}${path}`);
    // The heading comes first for a reason: a page that is still blank has no skeletons either and
    // would pass the next wait at once.
    await page.locator("main h1, main h2, form h1").first().waitFor();
    await page.waitForFunction(() => !document.querySelector(".qeb-skeleton"));
    // Both checks belong to the same look, so a screen passes only when neither finds anything at
    // that moment.
    return lastingFaults(page, async () => [
      ...(await page.evaluate(findOutside)),
      ...(await page.evaluate(findCrowding, PAGE)),
    ]);
  };
  // Prepared before the phones start, because these paths contain ids that exist only afterwards.
  const screens = [...SCREENS, ...(await screensBetween(player, friend))];
  expect(await visitAll(screens, open, faultsAt)).toEqual([]);

  const visitor = await openPhone("about:blank", { reducedMotion: "reduce" });
  await enlargeLetters(visitor, LARGE);
  // This phone isn't signed in, so it sees the pages as a stranger does.
  for (const path of ["/", "/join/ABC234"]) expect(await faultsAt(visitor, path)).toEqual([]);
});

/**
 * Two friends who write to each other, each with an alliance; one also has a party and plays a
 * match. Returns the screens on which the other one sees this.
 */
async function screensBetween(player: Player, friend: Player): Promise<string[]> {
  // Sends a request in the name of the given player, whose token decides who is acting.
  const ask = <Answer>({ token }: Player, path: string, body: object) =>
    call<Answer>("POST", `/api${path}`, body, token);
  const found = async (leader: Player, name: string) => {
    // The public id in the tag and the name keeps the alliances of different leaders apart.
    const tag = `t${leader.publicId}`;
    const flag = randomFlagDesign();
    const body = { name: `${name} ${leader.publicId}`, tag, joinPolicy: "open", flag };
    return (await ask<{ alliance: { id: string } }>(leader, "/alliances", body)).alliance.id;
  };
  const { publicId } = friend;
  // The request must exist before the friend can accept it, so these calls wait for each other
  // instead of running in parallel.
  await ask(player, `/friends/${publicId}`, {});
  await ask(friend, `/friends/${player.publicId}/accept`, {});
  await ask(friend, `/dm/${player.publicId}`, { body: "Shall we play tonight?", kind: "text" });
  await found(player, "Climbers");
  const alliance = await found(friend, "Eagles");
  const { party } = await ask<{ party: { code: string } }>(friend, "/party", {});
  // The match is between two further players, so the player who opens the screen is a spectator.
  // One seated player is enough to look up its id.
  const [seated] = await startMatch("tictactoe", "Laleh", "Omid");
  const matchId = await runningMatch(seated);
  return [
    `/players/${publicId}`,
    `/dm/${publicId}`,
    `/alliance/${alliance}`,
    `/watch/${matchId}`,
    `/party/join/${party.code}`,
  ];
}

/**
 * Runs in the page: finds elements beyond the sides of the screen, where nobody can scroll to, and
 * headings and players' names that are wider than their boxes.
 */
function findOutside(): string[] {
  // Unlike `innerWidth`, this leaves out a scrollbar that takes up space.
  const { clientWidth } = document.documentElement;
  // Climbs from the element to the body and looks for a box that scrolls sideways and has more
  // content than fits. The body itself doesn't count, so a page that is too wide as a whole is
  // still reported, while a chip at the end of a scrolling row is not.
  const canScroll = (element: Element | null): boolean =>
    element !== null &&
    element !== document.body &&
    ((element.scrollWidth > element.clientWidth + 1 &&
      /auto|scroll/.test(getComputedStyle(element).overflowX)) ||
      canScroll(element.parentElement));
  return [
    ...document.querySelectorAll("button, a, input, h1, h2, h3, .game-seat bdi, .game-result bdi"),
  ]
    .filter((element) => {
      const { left, right, width } = element.getBoundingClientRect();
      // Leaves out elements that are hidden, including by `visibility`, and boxes up to 2 px wide,
      // as used for text meant only for screen readers.
      const isSeen = width > 2 && element.checkVisibility({ visibilityProperty: true });
      const isOutside = left < -1 || right > clientWidth + 1;
      // Only headings and names are checked for cut text. The tolerance of 1 px absorbs the
      // rounding of both widths.
      const isCut =
        element.matches("h1, h2, h3, bdi") && element.scrollWidth > element.clientWidth + 1;
      return isSeen && (isOutside || isCut) && !canScroll(element);
    })
    .map(({ outerHTML }) => outerHTML.slice(0, 120));
}
