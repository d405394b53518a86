import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { fetchedAhead, launchBrowser, openPhone } from "./browser";
import { newNumber, signIn } from "./players";

launchBrowser();

const GAME = "مار و پله";

const tappable = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();
const scrolledTo = (page: Page) => page.evaluate(() => window.scrollY);
/**
 * The game's position on the screen. The scroll position differs when lines above the list appear
 * or disappear.
 */
const placeOf = async (page: Page) => (await tappable(page, GAME).boundingBox())!.y;
/**
 * When a line above the list appears or disappears, the browser scrolls by whole pixels to keep the
 * list in place. Each time, it can miss by half a pixel.
 */
const expectPlace = (page: Page, place: number) =>
  expect.poll(async () => Math.abs((await placeOf(page)) - place)).toBeLessThanOrEqual(1);

/** Opens the library, scrolled down to the game. */
async function openLibrary(shown?: Page): Promise<{ page: Page; place: number }> {
  // Without a service worker, no line about games being prepared appears above the list.
  const quiet = { serviceWorkers: "block" } as const;
  const page = shown ?? (await openPhone(`${inject("builtUrl")}/games`, quiet));
  await tappable(page, GAME).scrollIntoViewIfNeeded();
  await expect.poll(() => scrolledTo(page)).toBeGreaterThan(0);
  return { page, place: await placeOf(page) };
}

it("Back returns to the same position in the library", async () => {
  const { page, place } = await openLibrary();
  // The code that remembers the focus loads after the first screen.
  await fetchedAhead(page);
  await tappable(page, GAME).tap();
  await page.getByRole("heading", { name: GAME }).waitFor();
  await expect.poll(() => scrolledTo(page)).toBe(0);
  const focused = page.locator(":focus");
  await expect.poll(() => focused.innerText()).toBe(GAME);
  await expect.poll(() => page.title()).toContain(GAME);

  await page.goBack();
  await tappable(page, GAME).waitFor();
  await expectPlace(page, place);
  await expect.poll(() => focused.getAttribute("class")).toContain("ds-library-game__row");
  await expect.poll(() => page.title()).toContain("بازی‌ها");

  await tappable(page, "ورود").tap();
  await page.getByRole("dialog").waitFor();
  await page.goBack();
  await page.getByRole("dialog").waitFor({ state: "detached" });
  // Going back from the dialog takes the browser a moment. People aren't fast enough to notice, but
  // this test is.
  await expect.poll(() => page.evaluate(() => history.state)).toBe("tarnivo.front");

  await page.goBack();
  await tappable(page, "همه بازی‌ها").waitFor();
  await page.goBack();
  await page.getByText("برای خروج، یک بار دیگر دکمه برگشت را بزن").waitFor();
  await page.goBack();
  await expect.poll(() => page.url()).toBe("about:blank");
});

it("accepts presses while the next screen is still animating in", async () => {
  const { page } = await openLibrary();
  await tappable(page, GAME).tap();
  await page.getByRole("heading", { name: GAME }).waitFor();
  // Without `force`, the driver would wait until the animation has ended.
  await tappable(page, "برگشت").tap({ force: true });
  await tappable(page, "فیلتر").waitFor();
});

it("returns guests to their screen after signing in or out", async () => {
  const { page, place } = await openLibrary();
  await tappable(page, "ورود").tap();
  await signIn(page, newNumber(), "سارا");
  // While the sheet slides out, the driver would scroll the page to reach the button.
  await page.locator(".ds-sheet").waitFor({ state: "detached" });
  await tappable(page, /^سارا/).waitFor();
  await expectPlace(page, place);

  await tappable(page, "منوی سریع").tap();
  await tappable(page, "خروج از حساب").tap();
  await page.getByRole("button", { name: "خروج از حساب" }).last().tap();
  await tappable(page, "ورود").waitFor();
  await expectPlace(page, place);
});

it("opens the same screen after a reload, even if the player was asked to sign in before", async () => {
  const { page } = await openLibrary();
  await tappable(page, "ورود").tap();
  await page.getByRole("dialog").waitFor();

  await page.goto(`${inject("builtUrl")}/g/tictactoe/local/2`);
  await page.getByText("نوبتی با یک گوشی").first().waitFor();
  await page.reload();
  await page.getByText("نوبتی با یک گوشی").first().waitFor();
});

it("reports an unreachable server, offers what works offline, and recovers automatically", async () => {
  const phone = await openPhone(`${inject("builtUrl")}/g/tictactoe`);
  await tappable(phone, /بازی با ربات/).waitFor();
  // Opening a game's page downloads everything that it needs on this device.
  await fetchedAhead(phone);
  await tappable(phone, "برگشت").tap();
  const { page, place } = await openLibrary(phone);
  // The context's routes also apply to the requests that the service worker sends.
  await page.context().route("**/api/**", (route) => route.abort());
  // The application only checks the server after a request has failed.
  await page.evaluate(() => window.dispatchEvent(new Event("tarnivo.api-transport-failed")));
  const notice = page.getByText("بازی‌های آماده روی دستگاه در دسترس‌اند");
  await notice.waitFor();
  // Games that are not on this device are removed from the list.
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

  await page.context().unroute("**/api/**");
  await notice.waitFor({ state: "detached" });
  // Compares screen positions, because the line about games being prepared may have appeared or
  // disappeared.
  await expectPlace(page, place);
});
