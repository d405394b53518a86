/*
 * Tests sheets, dialogs, toasts and accessibility in the gallery of components on the development
 * server. Each test opens one shelf of the gallery, chosen by the hash of its address, and then
 * works with the mouse, the keyboard or a simulated clock. Where a limit matters, it is tried from
 * both sides, such as 47 and 48 pixels.
 */
import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { barriersOn } from "./accessibility";
import { type Language, launchBrowser, openPhone } from "./browser";

launchBrowser();

function openGallery(shelf: string, language: Language = "fa", still = false): Promise<Page> {
  return openPhone(`${inject("devUrl")}/src/ui/gallery/?lang=${language}#${shelf}`, {
    reducedMotion: still ? "reduce" : "no-preference",
  });
}

async function dragSheetDown(page: Page, pixels: number): Promise<void> {
  const handle = await page.locator(".ds-sheet__drag-handle").boundingBox();
  const x = handle!.x + handle!.width / 2;
  const y = handle!.y + handle!.height / 2;
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, y + pixels, { steps: 4 });
  await page.mouse.up();
}

it("a swipe of 48 pixels closes a sheet, and after 47 pixels it moves back", async () => {
  const page = await openGallery("overlays");
  await page.getByTestId("open-sheet").click();
  const panel = page.getByRole("dialog");
  // Waits for the sheet's running animations and then returns its lower edge. Measured earlier,
  // the edge would still be on its way. The fixed height keeps both measurements comparable.
  const settled = () =>
    panel.evaluate(async (element) => {
      element.style.height = "150px";
      await Promise.all(element.getAnimations().map(({ finished }) => finished));
      return element.getBoundingClientRect().bottom;
    });

  const bottom = await settled();
  await dragSheetDown(page, 47);
  // With 0 decimal places, a difference of less than half a pixel is accepted.
  expect(await settled()).toBeCloseTo(bottom, 0);
  await dragSheetDown(page, 48);
  await panel.waitFor({ state: "detached" });
});

it("a sheet stays open if the button that opened it is tapped twice", async () => {
  const page = await openGallery("overlays");
  await page.getByTestId("open-confirm").dblclick();
  await page.getByRole("dialog").waitFor();
  // Leaves time for a late effect of the second tap, which must neither close the sheet nor open
  // another.
  await page.waitForTimeout(500);
  expect(await page.getByRole("dialog").count()).toBe(1);
  // A click near the upper edge, outside the sheet, must still close it.
  await page.mouse.click(180, 20);
  await page.getByRole("dialog").waitFor({ state: "detached" });
});

it("Escape closes one layer at a time and restores the focus", async () => {
  const page = await openGallery("overlays");
  const focused = () => page.evaluate(() => document.activeElement?.getAttribute("data-testid"));
  await page.getByTestId("open-sheet").click();
  await page.getByTestId("open-inner").click();
  await expect.poll(() => page.getByRole("dialog").count()).toBe(2);

  // In reverse order of opening: the dialogs go from 2 to 1 to 0, and each time the focus returns
  // to the button that opened the closed layer.
  for (const opener of ["open-inner", "open-sheet"]) {
    const before = await page.getByRole("dialog").count();
    await page.keyboard.press("Escape");
    await expect.poll(() => page.getByRole("dialog").count()).toBe(before - 1);
    await expect.poll(focused).toBe(opener);
  }
  // The page behind may scroll again once the last layer is gone.
  await expect.poll(() => page.evaluate(() => document.body.style.overflow)).toBe("");
});

it("Tab stays inside the dialog, in both directions", async () => {
  const page = await openGallery("overlays");
  await page.getByTestId("open-sheet").click();
  await page.locator('[role="dialog"]:focus-within').waitFor();
  for (const key of [...Array(5).fill("Tab"), ...Array(5).fill("Shift+Tab")]) {
    await page.keyboard.press(key);
    const inside = await page.evaluate(() => {
      const { activeElement } = document;
      // Gives false when the focus has left the dialog, which the pattern below doesn't match, and
      // otherwise the name of the focused element.
      return activeElement?.closest('[role="dialog"]') !== null && activeElement?.tagName;
    });
    expect(inside).toMatch(/INPUT|BUTTON/);
  }
});

it("an error toast is visible for six seconds, and longer while the pointer is on it", async () => {
  const page = await openGallery("overlays");
  await page.clock.install();
  // From here on the page's time stands still and moves only through runFor, so the limits can be
  // tested to the millisecond.
  await page.clock.pauseAt(Date.now() + 60_000);
  const toast = page.locator(".ds-toast--floating");
  const staysFor = async (ms: number) => {
    await page.clock.runFor(ms);
    await page.waitForTimeout(0);
    expect(await toast.count()).toBe(1);
  };
  const goesWithin = async (ms: number) => {
    await page.clock.runFor(ms);
    await toast.waitFor({ state: "detached" });
  };

  await page.getByTestId("toast-danger").click();
  await toast.waitFor();
  // 5999 and 1 make exactly six seconds.
  await staysFor(5999);
  await goesWithin(1);

  await page.getByTestId("toast-danger").click();
  await toast.hover();
  // Five times the usual duration passes without effect while the pointer rests on the toast.
  // After it has left, the full six seconds start anew.
  await staysFor(30_000);
  await page.mouse.move(180, 700);
  await staysFor(5999);
  await goesWithin(1);
});

it.each(["fa", "en"] as const)("has no accessibility problems, in %s", async (language) => {
  // Asks for reduced motion, so that the checks don't meet elements halfway through an animation.
  const page = await openGallery("looks", language, true);

  await page.locator("main").waitFor();
  const shelves = await page.locator("nav a").evaluateAll((links) => {
    return links.map((link) => link.getAttribute("href")!);
  });
  expect(shelves.length).toBeGreaterThan(5);
  for (const shelf of shelves) {
    await page.evaluate((hash) => {
      location.hash = hash;
    }, shelf);
    // The old shelf is gone from view when no other link is marked as the current one.
    const others = page.locator(`a[aria-current]:not([href="${shelf}"])`);
    await others.waitFor({ state: "detached" });
    // A soft check lets the loop go on, so one run lists the problems of all shelves, each with
    // its name.
    expect.soft({ shelf, barriers: await barriersOn(page) }).toEqual({ shelf, barriers: [] });
  }

  await page.goto(`${page.url().split("#")[0]}#overlays`);
  for (const layer of ["open-sheet", "open-drawer", "open-confirm", "toast-danger", "open-gate"]) {
    await page.getByTestId(layer).click();
    expect.soft({ layer, barriers: await barriersOn(page) }).toEqual({ layer, barriers: [] });
    await page.keyboard.press("Escape");
  }
});
