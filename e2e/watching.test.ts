/*
 * Follows one spectator through a match that two other pages play, from the list of live games to
 * the result and on to another table. The players' moves come from `playTurn`, and the spectator's
 * board is compared by its number of marks. The `control` calls change the state of the server
 * itself, so they affect more than the page under test and are followed by a cleanup.
 */
import type { Page, Route } from "playwright-core";
import { afterAll, expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { call, concede, openMatch, openPlayer } from "./players";
import { emptyCells, playTurn, seeMarks } from "./tictactoe";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const text = (page: Page, words: string | RegExp) => page.getByText(words).first();
const control = (path: string, body?: object) => call("POST", `/__platform/${path}`, body);

/** The request reaches the server, but its response is lost. */
async function loseAnswer(route: Route): Promise<void> {
  await route.fetch();
  await route.fulfill({ status: 503 });
}

// Runs even if the test fails halfway, since the test changes both the status and the bot tables.
afterAll(async () => {
  await control("status");
  await control("bot-tables?count=0");
});

it("a spectator follows a running match to its end, and continues with the next one", async () => {
  // The list also has matches of other journeys, so the player gets a unique name.
  const players = await openMatch("tictactoe", "Laleh", "Omid");
  const [laleh, omid] = players;
  for (const page of players) await emptyCells(page).first().waitFor();

  const mina = await openPlayer("Mina");
  // Not awaited yet, so that two moves are played while the list is loading. The board must then
  // show both marks at once.
  const opening = mina.goto(`${url}/live`);
  await playTurn(players, 1);
  await playTurn(players, 2);
  await opening;
  await button(mina, /^Watch .*Laleh/).tap();
  await seeMarks([mina], 2);
  await playTurn(players, 3);
  await seeMarks([mina], 3);
  await text(omid, /^1 person watching$/).waitFor();

  await button(mina, "Cheers and predictions").tap();
  const drawer = mina.getByRole("dialog", { name: "Cheers and predictions" });
  await drawer.getByRole("button", { name: "Laleh" }).first().tap();
  await drawer.getByRole("progressbar", { name: /Laleh.*100%.*Your pick/ }).waitFor();
  expect(await barriersOn(mina, SCREEN_RULES)).toEqual([]);
  // Only the first request loses its answer. If the repeated one counted as a new cheer, neither
  // "9 cheers left" nor "cheered you on once" would appear.
  await mina.route("**/cheers", loseAnswer, { times: 1 });
  await drawer.getByRole("button", { name: "Bravo" }).tap();
  await drawer.getByText("Your cheer arrived · 9 cheers left").waitFor();
  await drawer.getByRole("button", { name: "Close" }).tap();

  // The bot tables must exist before the match ends, so that there is a next one to watch.
  await control("bot-tables?count=4");
  await concede(omid);
  await mina.getByRole("heading", { name: /Laleh.? wins the match/ }).waitFor();
  await text(mina, "Your prediction was right").waitFor();
  await text(laleh, "Spectators cheered you on once").waitFor();

  await button(mina, /^Watch next/).tap();
  await text(mina, "1 person watching").waitFor();
  // Switched off while Mina is watching, so the open page has to notice it and offer a way back.
  await control("status", { switchesOff: ["spectate"] });
  await text(mina, "This game is no longer available to watch").waitFor();
  await button(mina, "Back").tap();
  await mina.getByRole("heading", { name: "Live games" }).waitFor();
});
