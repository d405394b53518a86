import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

it("shows the application from the built files and from the development server", async () => {
  for (const url of [inject("builtUrl"), inject("devUrl")]) {
    const page = await openPhone(`${url}/?lang=en`);
    // The development server has to prepare all modules first, on a machine that has other work.
    const title = page.getByRole("heading", { name: "Find your next game" });
    await title.waitFor({ timeout: 90_000 });
    expect(await page.locator("html").getAttribute("dir")).toBe("ltr");
  }
});

it("shows its launch picture before any script runs", async () => {
  const page = await openPhone(inject("builtUrl"), { javaScriptEnabled: false });
  const picture = page.locator("img.boot-art");
  await picture.waitFor();
  expect(await picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1024);
});

it("asks to turn a phone that is held sideways, and keeps what was on the screen", async () => {
  const page = await openPhone(`${inject("builtUrl")}/games`);
  const search = page.getByRole("searchbox");
  await search.fill("دوز");
  await page.setViewportSize({ width: 740, height: 360 });
  await page.getByRole("heading", { name: "گوشی را عمودی بگیر" }).waitFor();
  await page.keyboard.type("x");
  await page.setViewportSize({ width: 360, height: 740 });
  await search.waitFor();
  expect(await search.inputValue()).toBe("دوز");

  await page.goto(`${inject("builtUrl")}/g/tictactoe/local/2`);
  const marks = page.getByRole("button", { name: /^ردیف .*(ضربدر|دایره)$/ });
  await page.getByRole("button", { name: /^ردیف/ }).first().press("Enter");
  await expect.poll(() => marks.count()).toBe(1);
  await page.setViewportSize({ width: 740, height: 360 });
  await page.getByRole("heading", { name: "گوشی را عمودی بگیر" }).waitFor();
  await page.setViewportSize({ width: 360, height: 740 });
  await page
    .getByRole("button", { name: /^ردیف .*خالی$/ })
    .first()
    .press("Enter");
  await expect.poll(() => marks.count()).toBe(2);
});
