/*
 * Drives the built application through the account screens as freshly signed-up members. The
 * accounts come from `signUp`, and `phoneOf` turns an account into a page that is already signed
 * in, so no test goes through the sign-in form. Where a test needs another person or a second
 * session, it prepares that with direct API calls before it opens the screen that depends on it.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { call, phoneOf, signUp } from "./players";

launchBrowser();

const url = inject("builtUrl");
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

/** Members' screens, each with a text that appears once it has loaded. */
const SCREENS = {
  "/profile": "My record and ranks",
  "/settings": "Edit",
  "/settings/profile": "Save changes",
  "/settings/notifications": "Party invitations and group games.",
  "/settings/privacy": "You have not blocked anyone.",
  "/settings/account": "Your current sign-in",
  "/notifications": "wants to be your friend.",
  "/activity": "No finished games yet",
  "/events": "This season",
};

it("members see their own pages without being asked to sign in", async () => {
  const [sara, omid] = [await signUp("Sara"), await signUp("Omid")];
  // Omid's request puts "wants to be your friend." on `/notifications`, so it has to be sent
  // before the loop gets there.
  await call("POST", `/api/friends/${sara.publicId}`, {}, omid.token);
  const page = await phoneOf(sara);
  for (const [screen, content] of Object.entries(SCREENS)) {
    await page.goto(url + screen);
    await page.getByText(content).first().waitFor();
    const barriers = await barriersOn(page, SCREEN_RULES);
    // A soft check lets the loop go on, so one run reports the barriers of all screens. `screen`
    // stands on both sides so that a failure shows where it happened.
    expect.soft({ screen, barriers }).toEqual({ screen, barriers: [] });
  }
});

it("settings keep their position when the connection is lost", async () => {
  const page = await phoneOf(await signUp("Sara"));
  await page.goto(`${url}/settings/notifications`);
  const rows = page.getByRole("switch");
  await rows.first().waitFor();
  const before = await rows.count();
  await page.context().setOffline(true);
  // Counting before this text appears would prove nothing, because the page might not have noticed
  // the lost connection yet.
  await page.getByText("Connect to manage notifications.").waitFor();
  expect(await rows.count()).toBe(before);
});

it("a new name appears everywhere, and other sessions can be ended within seconds", async () => {
  const sara = await signUp("Sara");
  const { phone } = sara;
  // Requesting and verifying a code for the same phone number a second time gives the account
  // another session. The code is taken from the answer itself.
  const sent = await call<{ dev_code: string }>("POST", "/api/auth/otp/request", { phone });
  const entry = { phone, code: sent.dev_code };
  const other = await call<{ token: string }>("POST", "/api/auth/otp/verify", entry);
  // `other` is spread last, so its token replaces Sara's own: `here` uses the first session and
  // `there` the second.
  const [here, there] = [await phoneOf(sara), await phoneOf({ ...sara, ...other })];
  await there.goto(`${url}/games`);
  await button(there, /^Sara/).tap();
  await button(there, "History").tap();
  await there.getByText("No finished games yet").waitFor();

  await here.goto(`${url}/settings/profile`);
  await here.getByLabel("Your name in the game").fill("Sara K");
  await button(here, "Username and player code").tap();
  // The public ID keeps the username apart from those of other accounts named Sara.
  await here.getByRole("textbox", { name: "Username" }).fill(`sara_${sara.publicId}`);
  await button(here, "Save changes").tap();
  await button(here, /^Sara K/).waitFor();
  // Saves everything except the username, and moves the focus to the button that saves it.
  await here.locator(":focus", { hasText: "Save username" }).tap();
  await here.getByRole("dialog").getByRole("button", { name: "Save username" }).tap();
  await here.getByText("Saved ✅").waitFor();

  await here.goto(`${url}/settings/account`);
  await button(here, "Close this sign-in").tap();
  await button(here, "Confirm").tap();
  // Nothing is done on `there` after the other phone closes its session, so the page has to find
  // out by itself, within 15 seconds.
  await there.getByText("Your session has ended. Sign in again.").waitFor({ timeout: 15_000 });
  // Skips the account's screens, which would ask to sign in again.
  await button(there, "Continue as a guest").tap();
  await button(there, "Filter").waitFor();
});
