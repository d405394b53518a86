/*
 * Plays a solo run on one or several phones and checks which guesses are still there after
 * leaving, a crash, signing in or out, and a conflict between two phones. Each test starts with
 * `openPlayersPhone`, because a winning guess would end the run early. `guess` and `expectShapes`
 * then write and read the run through the screen. When another phone depends on a run,
 * `expectSynced` has to come first, or that phone could load an older state.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { fetchedAhead, launchBrowser, openPhone } from "./browser";
import { signIn } from "./players";

launchBrowser();

const GAME = "رمز مهره‌ها";
const RUN = "/g/codepegs/solo";

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const guesses = (page: Page) => page.getByRole("list", { name: "حدس‌ها" }).locator("li");

async function openRun(page: Page): Promise<void> {
  await page.goto(`${inject("builtUrl")}${RUN}`);
  await button(page, "دایره").waitFor();
}

/**
 * Opens a phone on which every secret code contains each shape once, so that a guess of a single
 * shape never wins.
 */
async function openPlayersPhone(path = ""): Promise<Page> {
  // The blank page allows the script to be registered before the application loads. It is
  // registered on the context, so a tab opened later, as after the crash, gets it too.
  const page = await openPhone("about:blank");
  await page.context().addInitScript(() => {
    // `getRandomValues` must be called on its `crypto` object, so the original is bound before it
    // is replaced. Larger draws still go to it and stay random.
    const draw = crypto.getRandomValues.bind(crypto);
    // Only secret codes are drawn from a single byte.
    crypto.getRandomValues = (values) => {
      // 0xe4 is 11 10 01 00 in binary, four pairs of bits that all differ.
      return values instanceof Uint8Array && values.length === 1 ? values.fill(0xe4) : draw(values);
    };
  });
  await page.goto(inject("builtUrl") + path);
  return page;
}

/** Submits a guess of four equal shapes. */
async function guess(page: Page, shape: string): Promise<void> {
  for (let peg = 0; peg < 4; peg++) await button(page, shape).tap();
  await button(page, "ثبت حدس").tap();
}

async function expectShapes(page: Page, ...shapes: string[]): Promise<void> {
  const shown = async () =>
    (await guesses(page).allTextContents()).map((text) => text.slice(0, 40));
  // The comparison covers number and order as well. Without any shapes the expected list is empty,
  // so `expectShapes(page)` requires a run without guesses.
  const wanted = shapes.map((shape) => expect.stringContaining(shape));
  await expect.poll(shown).toEqual(wanted);
}

/** Waits until the run on this phone has been saved to the account. */
async function expectSynced(page: Page): Promise<void> {
  const record = () =>
    page.evaluate(() => {
      // As long as no progress is stored under a matching key, the record is an empty object. It
      // has no `dirty` field, so the poll keeps waiting.
      const key = Object.keys(localStorage).find((name) => /progress.*codepegs$/.test(name));
      return JSON.parse((key && localStorage.getItem(key)) ?? "{}");
    });
  await expect.poll(record).toMatchObject({ dirty: false });
}

async function leaveRun(page: Page): Promise<void> {
  await button(page, "برگشت").tap();
  await page.getByRole("dialog").getByRole("button", { name: "خروج از بازی" }).tap();
  await page.getByRole("searchbox").waitFor();
}

/** Signs in; with `name`, the player signs up. */
async function signInOn(page: Page, phone: string, name?: string): Promise<void> {
  await page.goto(`${inject("builtUrl")}/login`);
  await signIn(page, phone, name);
  await button(page, "همه بازی‌ها").waitFor();
}

async function signOut(page: Page): Promise<void> {
  await page.goto(inject("builtUrl"));
  await button(page, "منوی سریع").tap();
  await button(page, "خروج از حساب").tap();
  await page.getByRole("button", { name: "خروج از حساب" }).last().tap();
  await button(page, "ورود").waitFor();
}

it("a run continues after leaving it, and after its tab was killed", async () => {
  const page = await openPlayersPhone("/games");
  await page.getByRole("searchbox").fill("رمز");
  await button(page, GAME).tap();
  await button(page, /تک‌نفره/).tap();
  await guess(page, "دایره");
  await expectShapes(page, "دایره");
  await leaveRun(page);

  await openRun(page);
  await expectShapes(page, "دایره");
  await button(page, "مثلث").tap();
  // The browser delivers the click after the tap; the crash must not come first.
  const progress = "۱ خانه از ۴ خانه را پر کرده‌ای";
  await page.getByText(progress).waitFor({ state: "attached" });
  const tools = await page.context().newCDPSession(page);
  // The crash can prevent an answer to this command, so it isn't awaited, and a rejection is
  // ignored. The crash event is awaited instead.
  void tools.send("Page.crash").catch(() => {});
  await page.waitForEvent("crash");

  // A new tab in the same context shares its storage but not the memory of the crashed one. Both
  // the submitted guess and the single filled place must therefore have been stored.
  const next = await page.context().newPage();
  await openRun(next);
  await expectShapes(next, "دایره");
  await next.getByText(progress).waitFor({ state: "attached" });

  // Only games that move by themselves take the focus from the pressed button.
  await button(next, "بی‌صدا کردن").tap();
  await next.locator("header button:focus").waitFor();
});

it("a run continues on a second phone, and a conflict lets the player choose", async () => {
  const first = await openPlayersPhone();
  await openRun(first);
  await guess(first, "دایره");
  await signInOn(first, "9125550001", "سارا");
  await first.getByText("پیشرفت بازی در حسابت ذخیره شد.").waitFor();
  await expectSynced(first);

  const second = await openPlayersPhone();
  await signInOn(second, "9125550001");
  await expectSynced(second);
  await openRun(second);
  await expectShapes(second, "دایره");

  // The first phone continues offline.
  await openRun(first);
  // Has to finish before the connection is cut, as nothing more can be loaded from the network
  // after that.
  await fetchedAhead(first);
  await first.context().setOffline(true);
  // Both phones continue from the same first guess: this one adds a triangle offline, the second
  // one a square.
  await guess(first, "مثلث");
  await guess(second, "مربع");
  await leaveRun(second);
  // The second phone's save must reach the account before the first phone reconnects; otherwise
  // the first could save without a conflict.
  await expectSynced(second);
  await first.context().setOffline(false);
  await leaveRun(first);

  const question = first.getByRole("dialog", { name: `کدام ذخیره ${GAME}` });
  // Choosing the account's save discards the triangle guessed offline, so circle and square
  // remain.
  await question.getByRole("button", { name: /^حساب/ }).tap();
  await question.waitFor({ state: "detached" });
  await openRun(first);
  await expectShapes(first, "دایره", "مربع");
});

it("players who share a phone keep separate runs", async () => {
  // Creates the account on another phone, so that signing in below is a return to an existing
  // account, which must not take over the guest's run.
  const elsewhere = await openPlayersPhone();
  await signInOn(elsewhere, "9125550002", "امید");

  const page = await openPlayersPhone();
  await openRun(page);
  await guess(page, "دایره");
  await signInOn(page, "9125550002");
  await openRun(page);
  await expectShapes(page);
  await guess(page, "مثلث");
  await signOut(page);

  await openRun(page);
  await expectShapes(page, "دایره");
  await signInOn(page, "9125550003", "نگار");
  await openRun(page);
  // A guest who signs up keeps their run.
  await expectShapes(page, "دایره");
  await guess(page, "مربع");
  await signOut(page);
  await openRun(page);
  // The guest's run went to the account that signed up, so after signing out there is none left.
  await expectShapes(page);

  await signInOn(page, "9125550002");
  await openRun(page);
  await expectShapes(page, "مثلث");
});
