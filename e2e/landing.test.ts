/*
 * Drives the built landing page in a browser and checks it at each stage a visitor can meet: as
 * bare HTML without scripts, while its own script is still held back, and once the scripts have
 * taken over. The `data-motion` attribute marks that last stage, so tests wait for it before they
 * press anything that depends on scripts. Every test opens its own page and they share no state,
 * so their order doesn't matter.
 */
import { expect, inject, it } from "vitest";
import { barriersOn } from "./accessibility";
import { fetchedAhead, launchBrowser, openPhone } from "./browser";

launchBrowser();

const TAKEN_OVER = ".landing[data-motion]";
const DESKTOP = { viewport: { width: 1440, height: 900 }, isMobile: false, hasTouch: false };
const SMALLEST = { viewport: { width: 320, height: 568 } };

it.each([
  ["on a computer", DESKTOP],
  ["on the smallest phone", SMALLEST],
])("has no accessibility problems %s", async (_, screen) => {
  const page = await openPhone(inject("builtUrl"), screen);
  await page.locator(TAKEN_OVER).waitFor();
  expect(await barriersOn(page, { runOnly: ["wcag2a", "wcag2aa"] })).toEqual([]);
  // Positive when the content can be scrolled sideways: content 330 px wide on the 320 px phone
  // gives 10 and fails.
  const tooWide = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(tooWide).toBeLessThanOrEqual(0);
});

it("is complete without scripts, and has no dead links", async () => {
  const page = await openPhone(inject("builtUrl"), { javaScriptEnabled: false });
  await page.getByRole("heading", { level: 1, name: "بازی آنلاین با دوستان" }).waitFor();
  await page.locator(".landing-noscript").waitFor();
  expect(await page.getByRole("listitem").filter({ hasText: "شطرنج" }).count()).toBeGreaterThan(0);
  expect(await page.getByRole("button", { name: "بازی در مرورگر" }).count()).toBe(0);

  const links = await page.getByRole("link").all();
  const paths = await Promise.all(links.map((link) => link.getAttribute("href")));
  // Keeps one copy of each path on this site. Links without an href and links to other origins
  // drop out here.
  const own = new Set(paths.filter((path) => path?.startsWith("/")));
  // Without a lower bound, a page that rendered no links would pass the loop below unchecked.
  expect(own.size).toBeGreaterThan(50);
  for (const path of own) {
    const answer = await page.request.get(inject("builtUrl") + path);
    expect(answer.ok(), path!).toBe(true);
  }
});

it("doesn't move when its scripts have loaded, and keeps opened sections", async () => {
  const page = await openPhone("about:blank");
  // Must be registered before the visit, which is why the page starts on about:blank: the observer
  // has to run before the first layout.
  await page.addInitScript(() => {
    const moved: number[] = [];
    Object.assign(window, { moved });
    new PerformanceObserver((list) => {
      for (const shift of list.getEntries()) {
        if (document.readyState !== "loading")
          moved.push((shift as PerformanceEntry & { value: number }).value);
      }
    }).observe({ type: "layout-shift" });
  });
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds the landing script until `release()`, so the page can be used and measured in the state
  // before it takes over.
  await page.route(/LandingPage-.*\.js$/, async (route) => {
    await held;
    await route.continue();
  });
  await page.goto(inject("builtUrl"));
  // A font that arrives later could change line heights and move the question between the two
  // measurements.
  await page.evaluate(() => document.fonts.ready);
  const question = page.locator("#landing-faq details").first();
  await question.locator("summary").tap();
  const place = () => question.evaluate((part) => part.getBoundingClientRect().top);
  const before = await place();
  // Drops the shifts from loading and from opening the question. `splice(0)` empties the array in
  // place, because the observer keeps pushing to that same array; a new array would stay empty
  // forever.
  await page.evaluate(() => (window as Window & { moved?: number[] }).moved!.splice(0));
  release();
  await page.locator(TAKEN_OVER).waitFor();
  expect(await question.evaluate((part: HTMLDetailsElement) => part.open)).toBe(true);
  expect(await place()).toBe(before);
  expect(await page.evaluate(() => (window as Window & { moved?: number[] }).moved)).toEqual([]);
});

it("Back closes the install guide, and only then leaves the site", async () => {
  const page = await openPhone("about:blank", { userAgent: "iPhone" });
  await page.goto(inject("builtUrl"));
  await page.locator(TAKEN_OVER).waitFor();
  const guide = page.getByRole("dialog");
  const open = async () => {
    await page.getByRole("button", { name: "راهنمای نصب وب‌اپ" }).tap();
    await guide.waitFor();
  };
  await open();
  await page.goBack();
  await guide.waitFor({ state: "hidden" });
  await open();
  // Closing by button has to use up the guide's history entry too. If it stayed behind, the next
  // Back would remain on the site instead of reaching about:blank.
  await guide.getByRole("button").last().tap();
  await guide.waitFor({ state: "hidden" });
  await page.goBack();
  expect(page.url()).toBe("about:blank");
});

it("explains how to install it, even if the connection is lost meanwhile", async () => {
  // With service workers blocked, no worker can serve the guide offline, so it has to be in the
  // page already.
  const page = await openPhone(inject("builtUrl"), { ...DESKTOP, serviceWorkers: "block" });
  await page.locator(TAKEN_OVER).waitFor();
  await fetchedAhead(page);
  await page.context().setOffline(true);
  await page.getByRole("button", { name: "نصب وب‌اپ" }).first().click();
  await page.getByRole("dialog").waitFor();
});
