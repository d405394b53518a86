/*
 * Tests what the home screen offers as the player's situation changes: a daily suggestion, a saved
 * game, a running match or an announcement. Guests get Persian texts here and signed-up players
 * English ones, so the labels differ between tests. Before a test goes offline, it waits for
 * fetchedAhead, because the screens it opens afterwards can't be loaded any more. Matches and
 * announcements are changed through the server's API, and home has to follow.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { fetchedAhead, HOME, launchBrowser, openPhone } from "./browser";
import { call, openMatch, openPlayer } from "./players";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const heading = (page: Page, name?: string | RegExp) =>
  page.getByRole("heading", { level: 1, name });
const cells = (page: Page, holding: RegExp) => page.getByRole("button", { name: holding });

it("suggests one game to new players, which changes daily, and shows more below", async () => {
  const offers: string[] = [];
  // A morning and the evening of the next day, so both the greeting and the suggestion have to
  // change.
  for (const day of ["2027-03-01T09:00:00+03:30", "2027-03-02T21:30:00+03:30"]) {
    const page = await openPhone("about:blank");
    // Must be set on the blank page, so that the app already starts with this time.
    await page.clock.setFixedTime(day);
    await page.goto(url + HOME);
    await button(page, /^بازی ./).waitFor();
    await page.getByText("بازی بدون ثبت‌نام").waitFor();
    await page.getByText(day.includes("T09") ? "صبح بخیر" : "شب بخیر").waitFor();
    const game = await heading(page).innerText();
    offers.push(game);

    const others = page.getByRole("listitem");
    // An empty list would also lack the suggested game, so the other games have to be there before
    // the next check.
    await expect.poll(() => others.count()).toBeGreaterThan(4);
    expect((await others.allInnerTexts()).join()).not.toContain(game);
    await button(page, `بازی ${game}`).tap();
    await heading(page, game).waitFor();
  }
  expect(offers[0]).not.toBe(offers[1]);
});

it("all games in the row can be reached by touch and by keyboard", async () => {
  const page = await openPhone(url + HOME);
  const tiles = page.locator("li[aria-setsize]");
  await tiles.first().waitFor();
  // Each tile states the size of the whole row, even while only some of the tiles exist.
  const all = Number(await tiles.first().getAttribute("aria-setsize"));
  const atFirst = await tiles.count();
  // Makes sure that tiles are still missing at first. Otherwise the scrolling below would prove
  // nothing.
  expect(all).toBeGreaterThan(atFirst);
  await tiles.last().scrollIntoViewIfNeeded();
  await expect.poll(() => tiles.count()).toBe(all);

  await page.reload();
  // Sections that load late are inserted after the row, where the focus is about to go.
  await fetchedAhead(page);
  const placeOfFocus = () =>
    page.locator(":focus").evaluate((game) => game.closest("li")?.ariaPosInSet);
  await tiles.getByRole("button").first().focus();
  // The Persian page runs from right to left, so the left arrow moves forward. With 6 tiles at
  // first, 6 presses lead from the first tile to the seventh, which didn't exist before.
  for (let pressed = 0; pressed < atFirst; pressed++) await page.keyboard.press("ArrowLeft");
  await expect.poll(placeOfFocus).toBe(String(atFirst + 1));
  await page.keyboard.press("Tab");
  // The whole row is a single stop for Tab: the next press leaves it, and undefined means that the
  // focus is in no list item.
  await expect.poll(placeOfFocus).toBeUndefined();
  await page.keyboard.press("Shift+Tab");
  // Going back returns to the tile that had the focus last, not to the first one.
  await expect.poll(placeOfFocus).toBe(String(atFirst + 1));
});

it("resumes the game saved on this phone, online and offline", async () => {
  const page = await openPhone(`${url}/g/tictactoe/bot/1/easy`);
  const turn = page.getByText("نوبت توست!").first();
  const marks = cells(page, /^ردیف .*(ضربدر|دایره)$/);
  await turn.waitFor();
  // Includes the bot's first mark, if it began. It answers each move.
  const played = (await marks.count()) + 2;
  await cells(page, /^ردیف .*خالی$/)
    .first()
    .press("Enter");
  // If the bot began, there was 1 mark, and the player's move and the answer make it 3.
  await expect.poll(() => marks.count()).toBe(played);
  await fetchedAhead(page);

  await page.goto(url + HOME);
  const resume = button(page, "ادامه دوز پیشرفته (آسان)");
  await resume.waitFor();
  await fetchedAhead(page);
  await page.context().setOffline(true);
  await page.getByText("بازی‌های آماده روی دستگاه در دسترس‌اند").waitFor();
  // Offers that need the server disappear.
  await expect.poll(() => button(page, /کد دعوت داری/).count()).toBe(0);
  await resume.tap();
  await expect.poll(() => marks.count()).toBe(played);

  // Still offline: the tabs for home and for the games must work without the server too.
  await button(page, "برگشت").tap();
  const tab = (name: string) => page.getByRole("navigation").getByRole("button", { name });
  await tab("خانه").tap();
  await resume.waitFor();
  await tab("بازی").tap();
  await page.getByRole("searchbox").waitFor();
  await button(page, "دوز پیشرفته").waitFor();
});

it("doesn't suggest the game of a player who has just signed out", async () => {
  const page = await openPlayer("Sara");
  await page.goto(url);
  await button(page, /^Play ./).waitFor();
  // Set once the device knows which account its saved games belong to.
  await page.waitForFunction(() => localStorage.getItem("tarnivo.progress.session"));
  await page.goto(`${url}/g/tictactoe/bot/1/easy`);
  const empty = cells(page, /^Row .* empty$/);
  // The bot may have made the first move.
  const play = () => empty.first().press("Enter");
  // Every poll tries a move and then counts, so a press that had no effect is simply repeated.
  await expect.poll(() => play().then(() => empty.count())).toBeLessThan(24);
  await button(page, "Back").tap();
  const home = page.getByRole("navigation").getByRole("button", { name: "Home" });
  await home.tap();
  await button(page, /^Resume Advanced/).waitFor();
  // By then home no longer updates by itself, so the change must come from signing out in another
  // tab.
  await page.waitForTimeout(1000);
  const other = await page.context().newPage();
  await other.goto(url);
  // Both tabs share the storage, but the browser reports a change only to the tabs that didn't
  // make it. The first page therefore learns of it through a storage event.
  await other.evaluate(() => localStorage.removeItem("tarnivo.token"));
  // Members also have a button "Play ranked", so only the suggestion itself shows the change.
  await expect.poll(() => button(page, /^Resume/).count()).toBe(0);
  await button(page, /^Play (?!ranked)/).waitFor();
});

it("calls the player back to an online match in which it is their turn", async () => {
  const players = await openMatch("tictactoe", "Sara", "Omid");
  for (const page of players) {
    await cells(page, /^Row .* empty$/)
      .first()
      .waitFor();
  }
  for (const page of players) await page.goto(url);
  const onTurn = (page: Page) => heading(page, /^Your turn in Advanced/).count();
  for (const page of players) await button(page, /^Resume Advanced/).waitFor();
  // Either player may have the first turn. Sorting the two counts makes the check independent of
  // who it is, while still demanding exactly one.
  await expect.poll(async () => (await Promise.all(players.map(onTurn))).sort()).toEqual([0, 1]);
  const [stays, leaves] = players as [Page, Page];
  const tab = (name: string) => stays.getByRole("navigation").getByRole("button", { name });
  // Home scrolls back to the top, where the running match is, after a second press on its tab and
  // after returning from another tab.
  for (const ways of [["Home"], ["Play", "Home"]]) {
    // Home must be scrolled down first, or the position would be 0 without any effect of the taps.
    await stays.getByText("Got an invite code?").scrollIntoViewIfNeeded();
    for (const way of ways) await tab(way).tap();
    await expect.poll(() => stays.evaluate(() => window.scrollY)).toBe(0);
  }
  await button(stays, /^Resume Advanced/).tap();
  await cells(stays, /^Row .* empty$/)
    .first()
    .waitFor();

  // Goes through the API, because the other player's page shows home and not the match. The page
  // that stays must learn of the end by itself.
  await resign(leaves);
  await stays.getByTestId("match-result").waitFor();
  await button(stays, "Back").tap();
  await stays.getByRole("navigation").getByRole("button", { name: "Home" }).tap();
  // Sooner than home's next regular update.
  await expect.poll(() => onTurn(stays), { timeout: 5000 }).toBe(0);
  await button(stays, /^Play Advanced/).waitFor({ timeout: 5000 });
});

/** Resigns the player's only match, whatever page is open. */
async function resign(page: Page): Promise<void> {
  const token = await page.evaluate(() => localStorage.getItem("tarnivo.token")!);
  // Fails if the player has no active match, as the first one is taken without a check.
  const mine = await call<{ active: { id: string }[] }>(
    "GET",
    "/api/matches/mine",
    undefined,
    token,
  );
  const match = `/api/matches/${mine.active[0]!.id}`;
  // A move is sent together with the match's current seq, so this is read right before.
  const { seq } = await call<{ seq: number }>("GET", match, undefined, token);
  await call("POST", `${match}/moves`, { move: { type: "resign" }, seq }, token);
}

it("shows an announcement while it is valid, also offline", async () => {
  // Publishes the announcement that is passed, and withdraws the current one if there is none.
  const news = (body?: object) => call("POST", "/__platform/news", body);
  await news({
    title: { fa: "شب یلدا", en: "Yalda night" },
    endsAt: new Date(Date.now() + 3_600_000).toISOString(),
    action: { kind: "game", gameId: "backgammon" },
  });
  const page = await openPhone(url + HOME);
  const notice = page.getByRole("region", { name: "شب یلدا" });
  await notice.waitFor();
  // Withdrawn while the page still shows it. The offline check therefore sees what the phone
  // already holds, and only the reload at the end makes it disappear.
  await news();
  await fetchedAhead(page);
  await page.context().setOffline(true);
  await notice.getByText("برای باز کردن صفحه بازی به اینترنت وصل شو.").waitFor();
  await page.context().setOffline(false);
  await page.reload();
  // Before home is drawn there is no announcement in any case, so the heading has to come first.
  await heading(page).waitFor();
  await expect.poll(() => notice.count()).toBe(0);
});
