/*
 * Plays chat journeys on real pages of the built application: direct messages between friends, a
 * conversation that goes offline, and the public lobby. Accounts, friendships and long histories
 * are set up by direct API calls, and the pages then do what is being tested. Messages go out
 * through `say` and are looked for with `said`, often on another player's page, which shows that
 * they passed through the server. Connections are broken either per request with routes or for the
 * whole browser context, and each test restores them before it needs the server again.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser, openPhone } from "./browser";
import { call, newNumber, openPlayer, phoneOf, signIn, signUp } from "./players";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
/**
 * Matches a whole message inside the log, so text that is still in the input field doesn't count
 * as sent.
 */
const said = (page: Page, text: string) => page.getByRole("log").getByText(text, { exact: true });

/** Containers around the chat that overflow. A swipe would scroll the chat out of view. */
const overflowingAround = (page: Page) =>
  page.locator(".ds-chat-room").evaluate((room) => {
    const boxes: Element[] = [];
    for (let box: Element | null = room; box; box = box.parentElement) boxes.push(box);
    // One pixel of difference is tolerated, because both heights are rounded to whole numbers.
    const overflowing = boxes.filter((box) => box.scrollHeight > box.clientHeight + 1);
    return overflowing.map((box) => box.className).filter(Boolean);
  });

async function say(page: Page, text: string): Promise<void> {
  // `fill` waits for an enabled field. Nothing waits for delivery after Enter, so callers check
  // that with `said`.
  await page.locator(".ds-chat-composer input:enabled").fill(text);
  await page.keyboard.press("Enter");
}

it("friends write to each other, and no message is lost or duplicated during a server failure", async () => {
  const [sara, omid] = [await signUp("Sara"), await signUp("Omid")];
  await call("POST", `/api/friends/${omid.publicId}`, {}, sara.token);
  await call("POST", `/api/friends/${sara.publicId}/accept`, {}, omid.token);
  const [hers, his] = [await phoneOf(sara), await phoneOf(omid)];
  await hers.goto(`${url}/dm/${omid.publicId}`);
  await say(hers, "Shall we play?");
  await his.goto(`${url}/dm`);
  // The name contains the unread count, so finding the row also shows that one message was
  // counted.
  const row = button(his, "Conversation with Sara — 1 unread");
  await row.waitFor();
  expect(await barriersOn(his, SCREEN_RULES)).toEqual([]);
  await row.tap();
  await said(his, "Shall we play?").waitFor();
  expect(await barriersOn(his, SCREEN_RULES)).toEqual([]);
  await say(his, "In ten minutes");
  await said(hers, "In ten minutes").waitFor();

  // The message reaches the server, but the response is lost and further requests fail for a while.
  let away = true;
  // `away` is read for each request, so changing the variable ends the failure without removing
  // the route. While it is true, a POST is still passed on by `fetch`, but the page only sees an
  // aborted request and can't know that the message was stored.
  await hers.route("**/api/dm/**", async (route) => {
    if (away && route.request().method() === "POST") await route.fetch();
    return away ? route.abort() : route.continue();
  });
  await say(hers, "I bring tea");
  // Omid's page proves that the server has the message. Only then may the connection return, or
  // the test would cover an ordinary retry.
  await said(his, "I bring tea").waitFor();
  away = false;
  const field = hers.getByPlaceholder("Say something…");
  await hers.locator(".ds-chat-composer [type=submit]:not([aria-busy])").waitFor();
  await expect.poll(() => field.inputValue()).toBe("");
  for (const page of [hers, his]) {
    // Zero would mean a lost message, and two would mean that the retry stored it again.
    await expect.poll(() => said(page, "I bring tea").count()).toBe(1);
  }

  // This message never reaches the server.
  await hers.unroute("**/api/dm/**");
  // Only sending fails here; reading the conversation still works.
  await hers.route("**/api/dm/**", (route) =>
    route.request().method() === "POST" ? route.abort() : route.continue(),
  );
  await say(hers, "And cake");
  await expect.poll(() => field.inputValue()).toBe("And cake");
  expect(await said(his, "And cake").count()).toBe(0);
});

it("a long conversation and an unsent text stay in place while offline", async () => {
  const [sara, omid] = [await signUp("Sara"), await signUp("Omid")];
  await call("POST", `/api/friends/${omid.publicId}`, {}, sara.token);
  await call("POST", `/api/friends/${sara.publicId}/accept`, {}, omid.token);
  const tale = "And then my rook came back. ".repeat(9);
  // Four texts of 252 characters (28 × 9) come before a short one. Each call is awaited, so "The
  // end" is the newest message.
  for (const body of [tale, tale, tale, tale, "The end"]) {
    await call("POST", `/api/dm/${omid.publicId}`, { body }, sara.token);
  }
  const his = await phoneOf(omid);
  await his.goto(`${url}/dm/${sara.publicId}`);
  // The layout is measured only after the last message is there, since a log that is still loading
  // could be shorter.
  await said(his, "The end").waitFor();
  expect(await overflowingAround(his)).toEqual([]);
  expect(await barriersOn(his, SCREEN_RULES)).toEqual([]);

  const field = his.getByPlaceholder("Say something…");
  await field.tap();
  await his.keyboard.type("I will ");
  await his.context().setOffline(true);
  await his.getByText("Connect to the internet to send messages.").waitFor();
  expect(await said(his, "The end").isVisible()).toBe(true);
  // Typed without another tap, so the letters arrive only if the field kept its focus when the
  // connection went.
  await his.keyboard.type("come");
  await his.keyboard.press("Enter");
  await his.context().setOffline(false);
  // Enter while offline must not lose the text. The second Enter waits for the button, as it could
  // otherwise come before sending is possible again.
  await his.locator(".ds-chat-composer [type=submit]:enabled").waitFor();
  await his.keyboard.press("Enter");
  await said(his, "I will come").waitFor();

  await his.goto(`${url}/dm`);
  const row = button(his, "Conversation with Sara");
  await row.waitFor();
  await his.context().setOffline(true);
  await his.getByText("Connect to the internet to send messages.").waitFor();
  // The conversation is opened while offline and must show its messages once the connection is
  // back, without a reload.
  await row.tap();
  await his.context().setOffline(false);
  await said(his, "I will come").waitFor();

  await his.goto(`${url}/friends`);
  await button(his, "Chat").tap();
  // The locator is resolved again at each use, so the steps after going offline also require that
  // the field stays enabled.
  const lobbyField = his.locator(".ds-chat-composer input:enabled");
  await lobbyField.fill("Who is");
  await his.context().setOffline(true);
  await his.getByText("Connect to the internet to send messages.").waitFor();
  await lobbyField.press("End");
  await his.keyboard.type(" awake?");
  expect(await lobbyField.inputValue()).toBe("Who is awake?");
});

it("visitors can read the lobby, and return to it after signing in", async () => {
  const omid = await openPlayer("Omid");
  await omid.goto(url);
  await button(omid, "Chat").tap();
  // The number sets this greeting apart from other messages in the lobby.
  const greeting = `Who is up for number ${newNumber()}?`;
  await say(omid, greeting);
  await said(omid, greeting).waitFor();
  expect(await barriersOn(omid, SCREEN_RULES)).toEqual([]);

  const visitor = await openPhone(`${url}/games`);
  await button(visitor, "گفت‌وگو").tap();
  await said(visitor, greeting).waitFor();
  await button(visitor, "برای فرستادن پیام وارد شو").tap();
  await signIn(visitor, newNumber());
  const name = visitor.getByLabel("نام نمایشی");
  await name.fill("مینا");
  // Without a connection there must be a way out. Afterwards, the field has the name and the focus.
  await visitor.context().setOffline(true);
  await button(visitor, "فعلاً نه").waitFor();
  await visitor.context().setOffline(false);
  // Matches only if the name field itself has the focus, which the following Enter relies on.
  await name.and(visitor.locator(":focus")).waitFor();
  await visitor.keyboard.press("Enter");
  await said(visitor, greeting).waitFor();
  await say(visitor, "من هستم!");
  await said(omid, "من هستم!").waitFor();

  // Sent directly, because the input field would not accept this text. The message must not be
  // taller than a normal one.
  const { token } = await signUp("Mallory");
  const body = `Look${"\u0301".repeat(100)}${"\n".repeat(150)}here ${newNumber()}`;
  await call("POST", "/api/chat/global/messages", { kind: "text", body }, token);
  // Found by its last 11 characters, so the search doesn't depend on how the accents and line
  // breaks before them are shown.
  const line = omid.getByRole("log").getByText(body.slice(-11)).last();
  await line.waitFor();
  // With lines of 20 pixels, 150 line breaks would make the message about 3,000 pixels tall.
  expect((await line.boundingBox())!.height).toBeLessThan(80);
});
