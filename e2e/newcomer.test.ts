/*
 * Two journeys through the built application: a guest finds a game, plays, signs in, continues and
 * signs out; then a whole game is played with key presses. Both read the board through the
 * accessible names of its cells, which EMPTY and MARKED match. In the first journey, the number of
 * marked cells shows that the same game is still there after signing in and after a reload.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { HOME, launchBrowser, openPhone } from "./browser";
import { typeCode } from "./players";

launchBrowser();

const GAME = "دوز پیشرفته";
const PERSIAN_DIGITS = "۰۱۲۳۴۵۶۷۸۹";
/**
 * Replaces digit by digit and leaves other characters alone: "12" becomes "۱۲".
 */
const inPersian = (digits: string) => digits.replace(/\d/g, (digit) => PERSIAN_DIGITS[+digit]!);

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const cells = (page: Page, holding: RegExp) => page.getByRole("button", { name: holding });
const EMPTY = /^ردیف .*خالی$/;
const MARKED = /^ردیف .*(ضربدر|دایره)$/;

it("a new player finds a game, plays as a guest, signs in and continues", async () => {
  const page = await openPhone(inject("builtUrl") + HOME);
  await button(page, "همه بازی‌ها").tap();
  // The Latin word must find the game although its button has a Persian name; the Persian word is
  // tried next.
  await page.getByRole("searchbox").fill("tic");
  await button(page, GAME).waitFor();
  await page.getByRole("searchbox").fill("دوز");
  await button(page, GAME).tap();
  await page.getByRole("tab", { name: "آموزش" }).tap();
  await page.getByText("چطور می‌بری؟").waitFor();
  await page.getByRole("tab", { name: "بازی" }).tap();

  await button(page, /بازی با ربات/).tap();
  await page.getByRole("radio", { name: /^آسان/ }).tap();
  await page.getByRole("dialog").getByRole("button", { name: "شروع بازی" }).tap();
  await page.getByText("نوبت توست!").first().waitFor();
  await cells(page, EMPTY).first().press("Enter");
  // Two marks mean that the bot has answered the player's first move.
  await expect.poll(() => cells(page, MARKED).count()).toBeGreaterThanOrEqual(2);
  await page.getByText("نوبت توست!").first().waitFor();
  // Repeated, because the board ignores presses while the bot's move is pending or animated.
  await expect
    .poll(async () => {
      await cells(page, MARKED).first().press("Enter");
      return page.getByText("این خانه پر است؛ یکی دیگر را بزن").count();
    })
    .toBeGreaterThan(0);
  // Counted while it is the player's turn, so no move of the bot can change the number before it
  // is compared below.
  const marks = await cells(page, MARKED).count();
  await page.goBack();

  await button(page, "ورود").tap();
  await page.getByLabel("شماره موبایل").fill("۰۹۱۲ ۰۰۰ ۰۰۰۱");
  await page.keyboard.press("Enter");
  await button(page, "تغییر شماره").tap();
  // The number was typed in Persian digits; on the way back the field must hold the same number in
  // Latin digits. The next attempt leaves out the leading zero and the spaces.
  await expect.poll(() => page.getByLabel("شماره موبایل").inputValue()).toBe("0912 000 0001");
  await page.getByLabel("شماره موبایل").fill("9120000002");
  await page.keyboard.press("Enter");
  await typeCode(page, inPersian);
  await page.getByLabel("نام نمایشی").fill("سارا");
  await page.keyboard.press("Enter");
  await page.getByRole("dialog").waitFor({ state: "detached" });
  await button(page, /^سارا/).waitFor();

  await button(page, /بازی با ربات/).tap();
  await page
    .getByRole("dialog")
    .getByRole("button", { name: /^ادامه/ })
    .tap();
  // The game begun as a guest must be offered to the signed-in player with the same marks on the
  // board.
  await expect.poll(() => cells(page, MARKED).count()).toBe(marks);

  await page.reload();
  await expect.poll(() => cells(page, MARKED).count()).toBe(marks);
  await button(page, "برگشت").tap();
  await button(page, "منوی سریع").tap();
  await button(page, "خروج از حساب").tap();
  // The menu entry and the button that confirms have the same name, so the last match is tapped
  // here.
  await page.getByRole("button", { name: "خروج از حساب" }).last().tap();
  await button(page, "ورود").waitFor();
  await page.getByRole("heading", { name: GAME }).waitFor();
  const token = () => page.evaluate(() => localStorage.getItem("tarnivo.token"));
  await expect.poll(token).toBeNull();
});

it("a whole game can be played by keyboard", async () => {
  const page = await openPhone(inject("builtUrl") + HOME);
  // Gives 1 if the focused element is a button with this name and 0 if not, so callers can use it
  // as a condition.
  const focused = (name: RegExp) =>
    page.getByRole("button", { name }).and(page.locator(":focus")).count();
  async function tabTo(name: RegExp): Promise<void> {
    // Tab is pressed before the first check, so a button that already has the focus doesn't count
    // at once. The limit of 40 turns an unreachable button into an error instead of an endless
    // loop.
    for (let presses = 0; presses < 40; presses++) {
      await page.keyboard.press("Tab");
      if (await focused(name)) return;
    }
    throw new Error(`Tab never reaches ${name}`);
  }

  await button(page, "همه بازی‌ها").waitFor();
  await tabTo(/همه بازی‌ها/);
  await page.keyboard.press("Enter");
  await page.getByRole("searchbox").focus();
  await page.keyboard.type("دوز");
  await tabTo(/دوز پیشرفته/);
  await page.keyboard.press("Enter");
  await page.getByRole("heading", { name: GAME }).waitFor();
  await tabTo(/بازی با ربات/);
  await page.keyboard.press("Enter");
  await page.getByRole("dialog").waitFor();
  await tabTo(/شروع بازی/);
  await page.keyboard.press("Enter");
  await cells(page, EMPTY).first().waitFor();

  // Visits every cell with the arrow keys, row by row in alternating directions, until the game is
  // over.
  await tabTo(/^ردیف/);
  const again = button(page, "دوباره");
  for (let row = 0; row < 5; row++) {
    for (let col = 0; col < 5; col++) {
      // The game can end with the bot's move, and then the player's turn never comes; waiting for
      // either text covers both cases.
      await page.getByText("نوبت توست!").or(again).first().waitFor();
      // Leaves only the inner loop. The button stays visible, so each remaining row ends here at
      // once.
      if (await again.isVisible()) break;
      // Repeated, because the board ignores presses while the bot's move is animated.
      while (!(await focused(MARKED)) && !(await again.isVisible())) {
        await page.keyboard.press("Enter");
        await page.waitForTimeout(300);
      }
      // Row 0 goes right and row 1 left, so ArrowDown enters each row at the end where the last
      // one stopped. Five cells need four steps, hence no step after column 4.
      if (col < 4) await page.keyboard.press(row % 2 ? "ArrowLeft" : "ArrowRight");
    }
    await page.keyboard.press("ArrowDown");
  }
  await again.waitFor();
  await tabTo(/دوباره/);
  await page.keyboard.press("Enter");
  await cells(page, EMPTY).first().waitFor();
});
