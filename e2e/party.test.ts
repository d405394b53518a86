import type { Page } from "playwright-core";
import { inject, it } from "vitest";
import { launchBrowser } from "./browser";
import { concede, openPlayer } from "./players";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

it("friends join a party by link, chat, and play several matches", async () => {
  const sara = await openPlayer("Sara");
  const omid = await openPlayer("Omid");
  await sara.goto(`${url}/party`);
  await button(sara, "Create a party").tap();
  const ticket = await sara
    .getByRole("dialog")
    .getByText(/^[A-Z0-9]{6}$/)
    .textContent();
  await button(sara, "Close").tap();

  await omid.goto(`${url}/party/join/${ticket!.toLowerCase()}`);
  await omid.getByPlaceholder("Say something…").fill("Ready when you are");
  await omid.keyboard.press("Enter");
  await sara.getByRole("log").getByText("Ready when you are", { exact: true }).waitFor();

  await button(sara, "Pick a game first").tap();
  await button(sara, /^Advanced Tic-Tac-Toe/).tap();
  await button(sara, /^Start/).tap();
  for (const page of [sara, omid]) await page.getByTestId("game-shell").waitFor();

  await concede(omid);
  await button(omid, "Back to the party").tap();
  // Returning to the party must not lead back into the match.
  await omid.getByPlaceholder("Say something…").waitFor();
  // A member who plays a bot meanwhile is notified of the next round, but stays at their table.
  await omid.goto(`${url}/g/tictactoe/bot`);
  await button(sara, "Start the next round").tap();
  await button(omid, "Go to the table").tap();
  await omid.getByText("Friends’ room").first().waitFor();

  // After a reload, the result still leads to the party.
  await concede(omid);
  await button(omid, "Back to the party").waitFor();
  await omid.reload();
  await button(omid, "Back to the party").waitFor();
});
