/*
 * Checks what a player sees while the application starts and when the phone is turned or has a
 * status bar. Conditions that a desktop browser lacks, such as a slow connection or a screen
 * inset, are set up on a blank page before the application loads, because the start reads them
 * early. The remaining tests open their screen directly and change the viewport afterwards.
 */
import { expect, inject, it } from "vitest";
import { HOME, launchBrowser, openPhone } from "./browser";

launchBrowser();

it("the application starts from the built files and from the development server", async () => {
  for (const url of [inject("builtUrl"), inject("devUrl")]) {
    const page = await openPhone(`${url}${HOME}?lang=en`);
    await page.getByRole("heading", { name: "Find your next game" }).waitFor();
    expect(await page.locator("html").getAttribute("dir")).toBe("ltr");
  }
});

it("the launch picture appears before any script runs", async () => {
  // Without scripts, the picture can come only from the HTML and its styles.
  const page = await openPhone(`${inject("builtUrl")}/games`, { javaScriptEnabled: false });
  const picture = page.locator("img.boot-art");
  await picture.waitFor();
  // `naturalWidth` is 0 until the image has loaded, so 1024 proves that the file arrived and not
  // just that the element exists.
  const width = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect.poll(width).toBe(1024);
});

it("on slow connections, shows an outline of the first screen instead of the launch picture", async () => {
  const boots = [];
  for (const { effectiveType, firstBytesMs } of [
    { effectiveType: "4g", firstBytesMs: 900 },
    { effectiveType: "3g", firstBytesMs: 90 },
    // Not every browser reports its connection speed.
    { firstBytesMs: 90 },
    { firstBytesMs: 900 },
  ]) {
    const page = await openPhone("about:blank");
    await page.addInitScript(
      ([type, took]) => {
        // Without a type the value is undefined, as in browsers that lack this property. It has to
        // be redefined, since a plain assignment can't change it.
        Object.defineProperty(navigator, "connection", { value: type && { effectiveType: type } });
        // The wait for the first bytes is the difference between the two times: 900 gives a
        // response start of 950.
        const times = { requestStart: 50, responseStart: 50 + took };
        performance.getEntriesByType = () => [times as PerformanceNavigationTiming];
      },
      [effectiveType, firstBytesMs] as const,
    );
    await page.goto(inject("builtUrl"));
    boots.push(await page.evaluate(() => document.documentElement.dataset.boot ?? "picture"));
  }
  // A reported type outweighs the measured time: 4g keeps the picture despite 900 ms, and 3g gives
  // the outline despite 90 ms. Without a type the time decides. A page without the `boot` mark
  // counts as showing the picture.
  expect(boots).toEqual(["picture", "outline", "picture", "outline"]);
});

it("asks to rotate a phone in landscape, and keeps the state of the screen", async () => {
  const page = await openPhone(`${inject("builtUrl")}/games`);
  const search = page.getByRole("searchbox");
  await search.fill("دوز");
  await page.setViewportSize({ width: 740, height: 360 });
  await page.getByRole("heading", { name: "گوشی را عمودی بگیر" }).waitFor();
  // The search field had the focus before the turn. A key pressed while the notice is shown must
  // not change its text.
  await page.keyboard.type("x");
  await page.setViewportSize({ width: 360, height: 740 });
  await search.waitFor();
  await expect.poll(() => search.inputValue()).toBe("دوز");

  await page.goto(`${inject("builtUrl")}/g/tictactoe/local/2`);
  // Matches cells whose label ends in one of the two marks, so empty cells don't count.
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
  // Two marks prove that the first one survived both turns; a board that had started again would
  // show one.
  await expect.poll(() => marks.count()).toBe(2);
});

it("a table doesn't overlap the phone's status bar", async () => {
  const page = await openPhone("about:blank");
  const phone = await page.context().newCDPSession(page);
  await phone.send("Emulation.setSafeAreaInsetsOverride", { insets: { top: 47 } });
  await page.goto(`${inject("builtUrl")}/g/tictactoe/local/2`);
  const back = page.getByRole("button", { name: "برگشت" });
  // The inset takes up the top 47 pixels, so the button may start at 47 or below. The poll allows
  // for the time before it is laid out.
  await expect.poll(async () => (await back.boundingBox())?.y).toBeGreaterThanOrEqual(47);
});
