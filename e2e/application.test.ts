import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { fetchedAhead, launchBrowser, openPhone } from "./browser";
import { newNumber, signIn } from "./players";

launchBrowser();

const GAME = "مار و پله";

const tappable = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const scrolledTo = (page: Page) => page.evaluate(() => window.scrollY);
/** Where the game stands on the screen: lines above the list may come and go. */
const placeOf = async (page: Page) => Math.round((await tappable(page, GAME).boundingBox())!.y);

/** The library with this game in sight, some way down the page. */
async function openLibrary(shown?: Page): Promise<{ page: Page; place: number }> {
  // No games are prepared for later: the line that says so would come and go over the list.
  const quiet = { serviceWorkers: "block" } as const;
  const page = shown ?? (await openPhone(`${inject("builtUrl")}/games`, quiet));
  await tappable(page, GAME).scrollIntoViewIfNeeded();
  await expect.poll(() => scrolledTo(page)).toBeGreaterThan(0);
  return { page, place: await placeOf(page) };
}

it("goes back as phones do, to the very place in the library", async () => {
  const { page, place } = await openLibrary();
  // What remembers the focus comes behind the first screen.
  await fetchedAhead(page);
  await tappable(page, GAME).tap();
  await page.getByRole("heading", { name: GAME }).waitFor();
  await expect.poll(() => scrolledTo(page)).toBe(0);
  const focused = page.locator(":focus");
  await expect.poll(() => focused.innerText()).toBe(GAME);
  await expect.poll(() => page.title()).toContain(GAME);

  await page.goBack();
  await tappable(page, GAME).waitFor();
  await expect.poll(() => placeOf(page)).toBe(place);
  await expect.poll(() => focused.getAttribute("class")).toContain("ds-library-game__row");
  await expect.poll(() => page.title()).toContain("بازی‌ها");

  await tappable(page, "ورود").tap();
  await page.getByRole("dialog").waitFor();
  await page.goBack();
  await page.getByRole("dialog").waitFor({ state: "detached" });
  // No finger is quicker than the browser's way back to the front, but this journey is.
  await expect.poll(() => page.evaluate(() => history.state)).toBe("tarnivo.front");

  await page.goBack();
  await tappable(page, "همه بازی‌ها").waitFor();
  await page.goBack();
  await page.getByText("برای خروج، یک بار دیگر دکمه برگشت را بزن").waitFor();
  await page.goBack();
  await expect.poll(() => page.url()).toBe("about:blank");
});

it("takes a press while the next screen is still on its way in", async () => {
  const { page } = await openLibrary();
  await tappable(page, GAME).tap();
  await page.getByRole("heading", { name: GAME }).waitFor();
  // Without force, the press itself would wait until nothing moves any more.
  await tappable(page, "برگشت").tap({ force: true });
  await tappable(page, "فیلتر").waitFor();
});

it("leaves who signs in and out where they were", async () => {
  const { page, place } = await openLibrary();
  await tappable(page, "ورود").tap();
  await signIn(page, newNumber(), "سارا");
  // While the sheet slides away, the driver would scroll the page to get around it.
  await page.locator(".ds-sheet").waitFor({ state: "detached" });
  await tappable(page, /^سارا/).waitFor();
  await expect.poll(() => placeOf(page)).toBe(place);

  await tappable(page, "منوی سریع").tap();
  await tappable(page, "خروج از حساب").tap();
  await page.getByRole("button", { name: "خروج از حساب" }).last().tap();
  await tappable(page, "ورود").waitFor();
  await expect.poll(() => placeOf(page)).toBe(place);
});

it("comes back to the same screen after a reload, also when sign-in was asked for before", async () => {
  const { page } = await openLibrary();
  await tappable(page, "ورود").tap();
  await page.getByRole("dialog").waitFor();

  await page.goto(`${inject("builtUrl")}/g/tictactoe/local/2`);
  await page.getByText("نوبتی با یک گوشی").first().waitFor();
  await page.reload();
  await page.getByText("نوبتی با یک گوشی").first().waitFor();
});

it("says that the server is gone, offers what the device has, and finds back by itself", async () => {
  const phone = await openPhone(`${inject("builtUrl")}/g/tictactoe`);
  await tappable(phone, /بازی با ربات/).waitFor();
  // Looking at a game brings all that it needs on this device.
  await fetchedAhead(phone);
  await tappable(phone, "برگشت").tap();
  const { page, place } = await openLibrary(phone);
  await page.route("**/api/**", (route) => route.abort());
  // The first request that fails raises the suspicion.
  await page.evaluate(() => window.dispatchEvent(new Event("tarnivo.api-transport-failed")));
  const notice = page.getByText("بازی‌های آماده روی دستگاه در دسترس‌اند");
  await notice.waitFor();
  // What this device lacks has left the list.
  await expect.poll(() => page.getByRole("button", { name: "شطرنج" }).count()).toBe(0);

  await tappable(page, "فیلتر").tap();
  await page.getByRole("dialog").waitFor();
  await page.goBack();
  await page.getByRole("dialog").waitFor({ state: "detached" });

  await tappable(page, "دوز پیشرفته").tap();
  await tappable(page, /^شروع بازی$/).tap();
  await page.getByText("نوبت توست!").first().waitFor();
  const marks = page.getByRole("button", { name: /^ردیف .*(ضربدر|دایره)$/ });
  const played = await marks.count();
  await tappable(page, /^ردیف .*خالی$/).press("Enter");
  await expect.poll(() => marks.count()).toBe(played + 2);
  await tappable(page, "برگشت").tap();
  await notice.waitFor();

  await page.unroute("**/api/**");
  await notice.waitFor({ state: "detached" });
  // The line over the list, which tells that games are being prepared, may have come or gone.
  await expect.poll(() => placeOf(page)).toBe(place);
});
