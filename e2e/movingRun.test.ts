/*
 * Drives two racing games of the built application in a phone page. The first test compares the
 * text of the clock before and after a pause and a reload; the second takes WebGL away and judges
 * the drawn road by the brightness of a screenshot.
 */
import type { Page } from "playwright-core";
import sharp from "sharp";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

const button = (page: Page, name: string) => page.getByRole("button", { name }).first();
const clockOf = (page: Page) => page.locator(".hill-clock").innerText();

it("a race starts in the garage, keeps the focus, pauses when the page is hidden, and survives a reload", async () => {
  const page = await openPhone(`${inject("builtUrl")}/g/hillbike/solo`);
  await button(page, "شروع مسابقه").tap();
  await page.keyboard.down("ArrowUp");
  // Matches from 0:01 on, so the clock must really have started before the test goes on.
  await expect.poll(() => clockOf(page)).toMatch(/^۰:۰[۱-۹]/);
  await button(page, "بی‌صدا کردن").tap();
  // The tap went to a button, so this proves that the focus is inside the board again afterwards.
  await page.locator(".qeb-board :focus").waitFor();

  await page.evaluate(() => dispatchEvent(new Event("blur")));
  await button(page, "ادامه").waitFor();
  const stoppedAt = await clockOf(page);
  await page.waitForTimeout(500);
  expect(await clockOf(page)).toBe(stoppedAt);

  await page.reload();
  await button(page, "ادامه").waitFor();
  await expect.poll(() => clockOf(page)).toBe(stoppedAt);
  await button(page, "ادامه").tap();
  await expect.poll(() => clockOf(page)).not.toBe(stoppedAt);
});

it("the road is also drawn without WebGL", async () => {
  const page = await openPhone("about:blank");
  // Installed on a blank page, because the replacement must exist before the game asks for a
  // context. Names such as "webgl2" contain "webgl" too; other kinds still reach the real method.
  await page.addInitScript(() => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, kind: string) {
      return kind.includes("webgl") ? null : getContext.call(this, kind);
    } as typeof getContext;
  });
  await page.goto(`${inject("builtUrl")}/g/drift/solo`);
  await button(page, "شروع مسابقه").tap();
  const brightness = async () => {
    const road = await page.screenshot({ clip: { x: 120, y: 220, width: 120, height: 80 } });
    const { channels } = await sharp(road).stats();
    // Takes the brightest of the first three channels, leaving out transparency: means of 60, 90
    // and 75 give 90, which passes, while a blank white area gives 255.
    return Math.max(...channels.slice(0, 3).map(({ mean }) => mean));
  };
  await expect.poll(brightness).toBeLessThan(100);
});
