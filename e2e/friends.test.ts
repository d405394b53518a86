/*
 * Plays through two encounters: players who become friends by a code and write to each other, and
 * a player who looks at a rival during a match and then reports them. In the first, both pages
 * stay open, and what one player does must reach the other without a reload.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { openMatch, openPlayer } from "./players";
import { emptyCells, marksOn } from "./tictactoe";

launchBrowser();

const url = inject("builtUrl");
const PERSIAN_ZERO = "۰".charCodeAt(0);

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
/**
 * Persian digits follow each other in Unicode, so adding the digit to the code of zero is enough.
 * Letters stay: "K4" becomes "K۴".
 */
const inPersianDigits = (code: string) =>
  code.replace(/\d/g, (digit) => String.fromCharCode(PERSIAN_ZERO + Number(digit)));

it("two players become friends by code and write to each other", async () => {
  const sara = await openPlayer("Sara");
  const omid = await openPlayer("Omid");
  for (const page of [sara, omid]) await page.goto(url);
  await button(omid, /^Omid/).tap();
  const code = await omid.getByText(/^[A-Z0-9]{6}$/).textContent();

  await sara.goto(`${url}/friends`);
  // The space in front and the Persian digits imitate careless typing, which the field has to
  // accept.
  await sara.getByLabel("Your friend's player code").fill(` ${inPersianDigits(code!)}`);
  await button(sara, "View profile").tap();
  await sara.getByRole("heading", { name: "Omid" }).waitFor();
  expect(await barriersOn(sara, SCREEN_RULES)).toEqual([]);
  await button(sara, "Add friend").tap();

  await button(omid, "Quick menu (1)").tap();
  await omid
    .getByRole("dialog")
    .getByRole("button", { name: /^Friends/ })
    .tap();
  await omid.getByRole("tab", { name: /1 request waiting/ }).tap();
  expect(await barriersOn(omid, SCREEN_RULES)).toEqual([]);
  await button(omid, "Accept").tap();
  await button(sara, "Send a message").tap();
  await sara.getByRole("textbox").fill("Found you!");
  await sara.keyboard.press("Enter");
  await button(omid, "Quick menu (1)").waitFor();
});

it("shows the rival's profile during a match, and accepts one report", async () => {
  const [sara] = await openMatch("tictactoe", "Sara", "Omid");
  await emptyCells(sara).first().waitFor();
  // Neither player moves while the profile is open, so the same marks must be there after
  // returning to the match.
  const board = await marksOn(sara);
  await button(sara, "Open Omid's profile").tap();
  const profile = sara.getByRole("dialog");
  await profile.getByRole("heading", { name: "Omid" }).waitFor();
  await profile.getByRole("button", { name: "Full profile" }).waitFor();
  await profile.getByRole("button", { name: "Back to your match" }).tap();
  await expect.poll(() => marksOn(sara)).toBe(board);

  // Opens the report through the support page.
  await sara.goto(`${url}/settings/help?panel=support`);
  await button(sara, /^Report abuse/).tap();
  await button(sara, "Report Omid").tap();
  await sara.getByRole("radio", { name: "Cheating" }).tap();
  await button(sara, "Send report").tap();
  await sara.getByText("Thanks for reporting.").waitFor();
  await button(sara, "Close").tap();
  await sara.getByRole("dialog").waitFor({ state: "detached" });
  // The report dialog must not open again when the player returns to the profile.
  await button(sara, "Quick menu").tap();
  await button(sara, /^Friends/).tap();
  await sara.getByRole("tab", { name: "Requests" }).waitFor();
  await button(sara, "Back").tap();
  await sara.getByRole("heading", { name: "Omid" }).waitFor();
  // A dialog that opens by itself could come after the heading. Polling for zero would succeed at
  // once and miss it, so the test waits a second and then counts.
  await sara.waitForTimeout(1000);
  expect(await sara.getByRole("dialog").count()).toBe(0);
});
