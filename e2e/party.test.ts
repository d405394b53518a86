/*
 * Plays through parties on the phones of two players, against the built site. The first test does
 * everything on the screens, from creating the party to a second match. The second prepares
 * friends, party and invitation by direct calls, then holds back one answer of the server to fix
 * the order of events.
 */
import type { Page, Route } from "playwright-core";
import { inject, it } from "vitest";
import { launchBrowser } from "./browser";
import { call, concede, openPlayer, phoneOf, signUp } from "./players";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

it("friends join a party by link, chat, and play several matches", async () => {
  const sara = await openPlayer("Sara");
  const omid = await openPlayer("Omid");
  await sara.goto(`${url}/party`);
  await button(sara, "Create a party").tap();
  // The ticket is found by its form, six capitals or digits, because its value differs from run to
  // run.
  const ticket = await sara
    .getByRole("dialog")
    .getByText(/^[A-Z0-9]{6}$/)
    .textContent();
  await button(sara, "Close").tap();

  // The page shows the ticket in capitals; the link must also work in lower case.
  await omid.goto(`${url}/party/join/${ticket!.toLowerCase()}`);
  await omid.getByPlaceholder("Say something…").fill("Ready when you are");
  await omid.keyboard.press("Enter");
  await sara.getByRole("log").getByText("Ready when you are", { exact: true }).waitFor();

  await button(sara, "Pick a game first").tap();
  await button(sara, /^Advanced Tic-Tac-Toe/).tap();
  await button(sara, /^Start/).tap();
  // Only Sara pressed the button, but the match must open on both phones.
  for (const page of [sara, omid]) await page.getByTestId("game-shell").waitFor();

  await concede(omid);
  await button(omid, "Back to the party").tap();
  // Returning to the party must not lead back into the match.
  await omid.getByPlaceholder("Say something…").waitFor();
  // A member who plays a bot meanwhile is notified of the next round, but stays at their table.
  await omid.goto(`${url}/g/tictactoe/bot`);
  // Omid is at the bot's table now, so he has to follow the notice himself.
  await button(sara, "Start the next round").tap();
  await button(omid, "Go to the table").tap();
  await omid.getByText("Friends’ room").first().waitFor();

  // After a reload, the result still leads to the party.
  await concede(omid);
  await button(omid, "Back to the party").waitFor();
  await omid.reload();
  await button(omid, "Back to the party").waitFor();
});

it("a late answer to an invitation doesn't lead away from the next screen", async () => {
  const [sara, omid] = [await signUp("Sara"), await signUp("Omid")];
  await call("POST", `/api/friends/${omid.publicId}`, {}, sara.token);
  await call("POST", `/api/friends/${sara.publicId}`, {}, omid.token);
  await call("POST", "/api/party", { quick: true, gameId: "ludo", seats: 4 }, sara.token);
  await call("POST", `/api/party/invites/${omid.publicId}`, {}, sara.token);
  const page = await phoneOf(omid);
  await page.goto(`${url}/party`);
  // A request in this list stays unanswered until the test continues it. The route must be in
  // place before the tap on "Accept".
  const held: Route[] = [];
  await page.route("**/accept", (route) => void held.push(route));
  await button(page, "Accept").tap();
  await button(page, "Back").tap();
  await button(page, "View all").tap();
  // Shows that the next screen has opened before the answer is let through; otherwise the answer
  // wouldn't be late.
  await button(page, "Filter").waitFor();
  await held[0]!.continue();
  await page.getByText("You joined the party").first().waitFor();
  // The message has appeared by now, so the answer was handled. That the filter still opens its
  // dialog proves that the player wasn't led away.
  await button(page, "Filter").tap();
  await page.getByRole("dialog").waitFor();
});
