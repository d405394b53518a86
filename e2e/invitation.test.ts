/*
 * Follows invitations from the player who sends them to the one who accepts: by link, by typed
 * code and by a short link, and also creates the picture of one. In the first two tests a
 * signed-in host waits at a table while a guest signs up on the way to it. The guest's taps run
 * through a counter, and both players must reach the game before the limit is exceeded.
 */
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { Locator, Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { HOME, launchBrowser, openPhone } from "./browser";
import { newNumber, openPlayer, typeCode } from "./players";

launchBrowser();

const url = inject("builtUrl");
const MAX_TAPS = 3;
const PORTRAIT =
  '<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96"><circle r="90" /></svg>';

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

/** Opens a table for two; returns the host's page and the invitation code. */
async function openTable(): Promise<{ host: Page; code: string }> {
  const host = await openPlayer("Sara");
  await host.goto(`${url}/g/tictactoe/room/new/2`);
  const code = await host.getByText(/^[A-Z0-9]{6}$/).textContent();
  return { host, code: code! };
}

/**
 * Each call starts its own count. Only taps made through the returned function are included, not
 * typing or the Enter key.
 */
function countTaps() {
  let taps = 0;
  return {
    tap: async (target: Locator) => {
      taps += 1;
      await target.tap();
    },
    count: () => taps,
  };
}

/** Continues a sign-up after the code has been sent. */
async function signUp(page: Page, tap: (target: Locator) => Promise<void>): Promise<void> {
  await typeCode(page);
  await page.getByLabel("نام نمایشی").fill("امید");
  await tap(button(page, "بزن بریم"));
}

it("a friend's link leads to the table, even if the phone discards the page during the sign-in", async () => {
  const { host, code } = await openTable();
  const { tap, count } = countTaps();
  const omid = await openPhone(`${url}/join/${code}`);
  await omid.getByText("وارد شو تا سر میز دوستت بنشینی.").waitFor();
  // Reloading stands for the discarded page: the invitation must survive it.
  await omid.reload();
  await omid.getByText("وارد شو تا سر میز دوستت بنشینی.").waitFor();

  await omid.getByLabel("شماره موبایل").fill(newNumber());
  await tap(button(omid, "کد را پیامک کن"));
  await signUp(omid, tap);
  for (const page of [host, omid]) await page.getByTestId("game-shell").waitFor();
  // Two taps are counted here, one to request the code and one to finish the sign-up.
  expect(count()).toBeLessThanOrEqual(MAX_TAPS);
});

it("a typed code leads to the table", async () => {
  const { host, code } = await openTable();
  const { tap, count } = countTaps();
  const omid = await openPhone(url + HOME);
  await tap(button(omid, /کد دعوت داری/));
  // Types the code as people might: ABC123 becomes abc-123 with a space in front.
  await omid
    .getByRole("dialog")
    .getByRole("textbox")
    .fill(` ${code.toLowerCase().replace(/^.../, "$&-")}`);
  await tap(omid.getByRole("dialog").getByRole("button", { name: "پیوستن" }));
  await omid.getByText("دوستت منتظر توست").waitFor();
  // Submits with the keyboard's Enter key.
  await omid.getByLabel("شماره موبایل").fill(newNumber());
  await omid.keyboard.press("Enter");
  await signUp(omid, tap);
  for (const page of [host, omid]) await page.getByTestId("game-shell").waitFor();
  // Opening the dialog, joining and finishing the sign-up make 3 taps, exactly the limit.
  // Requesting the code with a button instead of Enter would exceed it.
  expect(count()).toBeLessThanOrEqual(MAX_TAPS);
});

it("a short invitation link shows the game, and the two players become friends", async () => {
  const sara = await openPlayer("Sara");
  await sara.goto(url);
  const link = await sara.getByRole("link", { name: "WhatsApp" }).getAttribute("href");
  // The link carries the message in its text parameter, and the message must end with the
  // invitation's address. Only the path is used, so it can be opened on the tested server.
  const [path] = /\/i\/w\/\w+\/\w{6}$/.exec(new URL(link!).searchParams.get("text")!)!;

  const omid = await openPlayer("Omid");
  await omid.goto(url + path);
  await omid.getByRole("tab", { name: "How to play" }).waitFor();
  await omid.getByRole("navigation").getByRole("button", { name: "Home" }).tap();
  await button(omid, "See and add friend").tap();
  await omid.getByRole("heading", { name: "Sara" }).waitFor();
  await button(omid, "Add friend").tap();
  await omid.getByText("Friend request sent").waitFor();
  await button(omid, "Back").tap();
  // The invitation on the home screen has to go once the request is sent.
  await expect.poll(() => omid.getByText("A friend invited you!").count()).toBe(0);
});

it("creates the picture of an invitation even if the player's portrait can't be used", async () => {
  const portraits = createServer((_, response) => {
    // Answers without an Access-Control-Allow-Origin header, so a page from another origin can
    // show the portrait but not read its pixels.
    response.writeHead(200, { "Content-Type": "image/svg+xml" }).end(PORTRAIT);
  }).listen(0, "127.0.0.1");
  // The port is known only once the server listens.
  await once(portraits, "listening");
  const { port } = portraits.address() as AddressInfo;
  const portrait = `http://127.0.0.1:${port}/sara.svg`;
  const page = await openPhone(
    `${inject("devUrl")}/e2e/pages/inviteCard.html?${new URLSearchParams({ portrait })}`,
  );
  await page.getByAltText("invitation").waitFor();
  portraits.close();
});
