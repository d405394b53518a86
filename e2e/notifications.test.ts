/*
 * Follows party invitations from one player to the phone of another, through enabling
 * notifications, a tap on a notification, a withdrawn invitation and signing out. Friendship,
 * party and invitations are made by direct server calls, while the phone object delivers the
 * messages and lists what is shown. The order matters: an invitation is sent first, then received,
 * then tapped.
 */
import type { Page } from "playwright-core";
import { expect, it } from "vitest";
import { launchBrowser } from "./browser";
import { call, type Player, signUp } from "./players";
import { openPushPhone } from "./pushPhone";

launchBrowser();

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

async function friends(): Promise<[Player, Player]> {
  const [sara, omid] = [await signUp("Sara"), await signUp("Omid")];
  // Each request uses the token of the player who acts: Sara asks, Omid accepts, and Omid opens
  // the party to which he will invite her.
  await call("POST", `/api/friends/${omid.publicId}`, {}, sara.token);
  await call("POST", `/api/friends/${sara.publicId}/accept`, {}, omid.token);
  await call("POST", "/api/party", {}, omid.token);
  return [sara, omid];
}

it("a closed phone receives an invitation until its player signs out", async () => {
  const [sara, omid] = await friends();
  const invite = (method = "POST") =>
    call(method, `/api/party/invites/${sara.publicId}`, undefined, omid.token);
  const phone = await openPushPhone(sara, "/settings/notifications");
  const { page } = phone;
  await page.getByText("Notifications are off on this device.").waitFor();
  // Merely opening the settings must not ask for permission; the count may rise to 1 only after
  // the tap.
  expect(phone.asked()).toBe(0);
  await button(page, "Enable on this device").tap();
  await page.getByText("Notifications are enabled here.").waitFor();
  expect(phone.asked()).toBe(1);

  // The page must count as hidden before the invitation is sent, so that it arrives while the
  // player is looking elsewhere.
  await lookAway(page, true);
  await invite();
  await phone.receive();
  expect(await phone.shown()).toEqual([expect.stringContaining("invited you to their party")]);
  await phone.tap();
  await lookAway(page, false);
  await button(page, "Accept").waitFor();
  await expect.poll(phone.shown).toEqual([]);

  // During a game, a notification must not open another page by itself. If its invitation was
  // withdrawn, the page says so.
  await page.goto(new URL("/g/tictactoe/bot", page.url()).href);
  await page
    .getByRole("button", { name: /empty$/ })
    .first()
    .waitFor();
  // Removes the first invitation, so that the next call makes a fresh one. That one is withdrawn
  // after its notification has arrived, which leaves a notification without an invitation.
  await invite("DELETE");
  await invite();
  await phone.receive();
  await invite("DELETE");
  await phone.tap();
  await button(page, "Open notification").tap();
  await page.getByText("This notification is no longer actionable.").waitFor();
  await page.getByRole("heading", { name: "Notifications" }).waitFor();

  await page.goto(new URL("/settings", page.url()).href);
  await button(page, "Log out").tap();
  await page.getByRole("dialog").last().getByRole("button", { name: "Log out" }).tap();
  await button(page, "Sign in").waitFor();
  await phone.receiveAgain();
  // That nothing appears can't be awaited, so a late notification gets a fixed time to show up
  // before the check.
  await page.waitForTimeout(300);
  expect(await phone.shown()).toEqual([]);
});

/** Simulates switching to another application and back. */
async function lookAway(page: Page, away: boolean): Promise<void> {
  // The properties are set before the event, because listeners read them when it fires. They are
  // configurable, since the second call has to define them again.
  await page.evaluate((hidden) => {
    Object.defineProperties(document, {
      hidden: { value: hidden, configurable: true },
      visibilityState: { value: hidden ? "hidden" : "visible", configurable: true },
    });
    document.dispatchEvent(new Event("visibilitychange"));
  }, away);
}
