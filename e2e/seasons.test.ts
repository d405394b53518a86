/*
 * Follows results, rewards and leaderboards through the screens of the built site. Matches are
 * started and ended by direct calls, so that only the player under test needs a phone. Several
 * tests hold back a request through a route and release it at a chosen moment, to show that late
 * data doesn't move or break what is already on the screen.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser, openPhone } from "./browser";
import { call, type Player, phoneOf, runningMatch, signUp, startMatch } from "./players";

launchBrowser();

const url = inject("builtUrl");
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
/** Only visible matches, because tabs keep their screens in the page when another one is shown. */
const text = (page: Page, wanted: string | RegExp) =>
  page.getByText(wanted, { exact: true }).filter({ visible: true }).first();
const inBar = (page: Page, name: string) => page.getByRole("navigation").getByText(name);

it("every screen shows the same result of a ranked match, without a reload", async () => {
  const [me, other] = await startMatch("tictactoe", "Sara", "Omid");
  const sara = await phoneOf(me);
  await sara.goto(`${url}/g/tictactoe/quick?resume=1`);
  // The board must be open before the match ends, so that the result reaches a screen that is
  // already there.
  await sara.getByRole("button", { name: /^Row / }).first().waitFor();
  await giveUp(other, me);

  // Between two new players, the winner gets the guide's basic step.
  await sara.getByText("+150").first().waitFor();
  await button(sara, "Game page").tap();
  await sara.getByText("1 of 3 placement matches").waitFor();
  await inBar(sara, "Rankings").tap();
  await text(sara, "150 m").waitFor();
  // The rank isn't known beforehand, as other journeys add players to the same server. It is read
  // here and must appear again on the profile.
  const place = await text(sara, /^Rank \d+$/).innerText();
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);
  await inBar(sara, "Home").tap();
  await text(sara, "150 m").waitFor();
  await button(sara, /^Sara/).tap();
  await text(sara, place).waitFor();
  await text(sara, "1 ranked · 1 won").waitFor();

  await button(sara, "Hall of honors").tap();
  await sara.getByText("You have no finished season yet").waitFor();
  await sara.getByRole("tab", { name: "All seasons" }).tap();
  const seasons = sara.getByRole("heading", { level: 3 });
  await button(sara, "Older seasons").tap();
  await expect.poll(() => seasons.count()).toBeGreaterThan(12);
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);
});

it("rewards that arrive late don't move what is above them", async () => {
  const [me, other] = await startMatch("tictactoe", "Sara", "Omid");
  const sara = await phoneOf(me);
  await sara.goto(`${url}/g/tictactoe/quick?resume=1`);
  await sara.getByRole("button", { name: /^Row / }).first().waitFor();
  // The promise runs its function at once, so `answer` already releases the held requests when the
  // route is set up.
  let answer = () => {};
  const answered = new Promise<void>((done) => {
    answer = done;
  });
  // Set after the board has loaded and before the match ends, so that it holds what the result
  // screen asks for. The pattern wants the word at the end of the address.
  await sara.route(/\/(rewards|rank|missions)$/, async (route) => {
    await answered;
    await route.continue();
  });
  await giveUp(other, me);
  await text(sara, "Working out this match’s rewards…").waitFor();
  const placeOf = async (name: string) => (await button(sara, name).boundingBox())?.y;
  // Measured while the rewards are still held back; the line about working them out shows that the
  // result screen is there.
  const before = await placeOf("View final board");
  answer();
  await button(sara, "Claim reward").waitFor();
  // The button for the reward is visible by now, so a shift caused by it would show in this
  // number.
  expect(await placeOf("View final board")).toBe(before);
});

/**
 * The part of a match's answer that `giveUp` needs; `seq` goes back to the server with the next
 * move.
 */
interface Table {
  seq: number;
  state: { turn: number; legalMoves: object[] };
}

/** Plays some moves for both players, then lets one resign. */
async function giveUp(loser: Player, winner: Player): Promise<void> {
  // Has to come first, since it asks for the active match, which the resignation ends.
  const matchId = await runningMatch(loser);
  const { id } = await call<{ id: number }>("GET", "/api/user", undefined, loser.token);
  const path = `/api/matches/${matchId}`;
  const read = () => call<Table>("GET", path, undefined, loser.token);
  const play = (player: Player, move: object, seq: number) =>
    call("POST", `${path}/moves`, { move, seq }, player.token);
  for (let played = 0; played < 4; played++) {
    // Read anew for each move, because the turn, the legal moves and `seq` belong to one state.
    const { state, seq } = await read();
    // `turn` holds the id of a player here, not a seat, so it is compared with the loser's own id.
    const onTurn = state.turn === id ? loser : winner;
    await play(onTurn, { type: "move", ...state.legalMoves[0] }, seq);
  }
  // Needs one more read, as the fourth move came after the last one.
  await play(loser, { type: "resign" }, (await read()).seq);
}

it("guests can see every leaderboard, which reloads when the network returns", async () => {
  const guest = await openPhone(`${url}/leaderboards?lang=en`);
  const rows = guest.getByRole("tabpanel").locator("ol").getByRole("button");
  const seeRows = () => expect.poll(() => rows.count()).toBeGreaterThan(5);
  await seeRows();
  await button(guest, "Show more players").tap();
  // The focus check below takes `nth(10)`, the eleventh row, which is the first new one after a
  // page of ten.
  await expect.poll(() => rows.count()).toBeGreaterThan(10);
  // The focus must be on the first new row, for keyboard users.
  await expect
    .poll(() => rows.nth(10).evaluate((row) => row === document.activeElement))
    .toBe(true);

  await guest.getByRole("tab", { name: "Games" }).tap();
  await seeRows();
  expect(await barriersOn(guest, SCREEN_RULES)).toEqual([]);
  await guest.context().setOffline(true);
  // Wait for this text before going online again; otherwise the rows from before could satisfy the
  // next check.
  await text(guest, "Connect to see the current season standings.").waitFor();
  await guest.context().setOffline(false);
  await seeRows();
  await guest.getByRole("tab", { name: "Alliances" }).tap();
  await seeRows();
  expect(await barriersOn(guest, SCREEN_RULES)).toEqual([]);
});

it("the selected game stays visible in the row, even if the font or the language comes late", async () => {
  const guest = await openPhone("about:blank");
  const chipOn = (page: Page) => page.getByRole("radio", { name: "Sudoku" });
  const chosen = chipOn(guest);
  // Holds each font file until the chip is on the page, so that the row is first laid out with a
  // fallback font and its widths may change afterwards.
  await guest.route("**/*.woff2", async (route) => {
    await chosen.waitFor();
    await route.continue();
  });
  await guest.goto(`${url}/leaderboards?game=sudoku&lang=en`);
  await chosen.waitFor();
  await guest.evaluate(async () => void (await document.fonts.ready));
  // Left plus right is twice the chip's centre, so the result is twice its distance from the
  // middle. A chip from 150 to 250 on a page 400 wide gives 0; a result below 2 means less than
  // one pixel off.
  const offCentreOn = (page: Page) =>
    chipOn(page).evaluate((chip) => {
      const { left, right } = chip.getBoundingClientRect();
      return Math.abs(left + right - innerWidth);
    });
  await expect.poll(() => offCentreOn(guest)).toBeLessThan(2);

  // Returning to the screen shows the row again, but must not scroll up to it.
  const lastRow = guest.getByRole("tabpanel").locator("ol").getByRole("button").last();
  const placeOf = async () => Math.round((await lastRow.boundingBox())?.y ?? 0);
  await lastRow.scrollIntoViewIfNeeded();
  // Without a scrolled page, there would be no position to lose and the check after the return
  // would prove nothing.
  await expect.poll(() => guest.evaluate(() => window.scrollY)).toBeGreaterThan(200);
  const place = await placeOf();
  await inBar(guest, "Home").tap();
  // Hidden is enough, since the tab keeps its screen in the page. Going back earlier could find
  // the row before it had ever left.
  await lastRow.waitFor({ state: "hidden" });
  await guest.goBack();
  await lastRow.waitFor();
  await guest.evaluate(async () => void (await document.fonts.ready));
  // Polled until the row stands where it was, to the rounded pixel.
  await expect.poll(placeOf).toBe(place);

  // The account's language replaces the phone's, which also turns the row around.
  const player = await phoneOf(await signUp("Sara"));
  // `signUp` sets the account to English, while the phone starts in Persian. Holding the settings
  // until the Persian chip is there makes the language change after the first layout.
  await player.route("**/api/me/settings", async (route) => {
    await player.getByRole("radio", { name: "سودوکو" }).waitFor();
    await route.continue();
  });
  await player.goto(`${url}/leaderboards?game=sudoku`);
  // `chipOn` looks for the English name, so this can only succeed once the language has changed.
  await expect.poll(() => offCentreOn(player)).toBeLessThan(2);
});
