import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";

launchBrowser();

const PERSIAN_DIGITS = "۰۱۲۳۴۵۶۷۸۹";
const inPersian = (digits: string) => digits.replace(/\d/g, (digit) => PERSIAN_DIGITS[+digit]!);

/** Types a code as it came; it is sent by itself. */
async function typeCode(page: Page): Promise<void> {
  const code = await page.locator(".auth-flow code").textContent();
  await page.keyboard.type(inPersian(code!));
}

it("a newcomer signs in with a phone code, stays signed in, and signs out", async () => {
  const page = await openPhone(inject("builtUrl"));
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).click();
  await page.getByLabel("شماره موبایل").fill("۰۹۱۲ ۰۰۰ ۰۰۰۱");
  await page.keyboard.press("Enter");
  await page.getByLabel("کد ورود").waitFor();

  await page.getByRole("button", { name: "تغییر شماره" }).click();
  expect(await page.getByLabel("شماره موبایل").inputValue()).toBe("0912 000 0001");
  await page.getByLabel("شماره موبایل").fill("9120000002");
  await page.keyboard.press("Enter");

  await page.getByLabel("کد ورود").waitFor();
  await typeCode(page);
  await page.getByLabel("نام نمایشی").waitFor();
  await page.keyboard.type("سارا");
  await page.keyboard.press("Enter");
  await page.getByRole("dialog").waitFor({ state: "detached" });
  await page.getByText("سارا").waitFor();

  await page.reload();
  await page.getByText("سارا").waitFor();
  await page.getByRole("button", { name: "منوی سریع" }).click();
  await page.getByRole("button", { name: "خروج از حساب" }).click();
  await page.getByRole("button", { name: "خروج از حساب" }).last().click();
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).waitFor();
  expect(await page.evaluate(() => localStorage.getItem("tarnivo.token"))).toBeNull();
});

it("comes back from Google to the screen where signing in began", async () => {
  const url = inject("builtUrl");
  const lever = (path: string, body: object) =>
    fetch(`${url}/__platform/${path}`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(body),
    });
  await lever("google", { available: true });
  const page = await openPhone(url);
  // Google itself stands outside: it sends the player straight back.
  await page.context().route("https://accounts.google.com/**", async (route) => {
    const ticket = new URL(route.request().url()).searchParams.get("state");
    const answer = await lever("google/return", { ticket, email: "sara@example.ir" });
    const proof = new URLSearchParams(await answer.json());
    await route.fulfill({
      status: 302,
      headers: { location: `${url}/auth/google-return#${proof}` },
    });
  });
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).click();
  await page.getByRole("button", { name: "ادامه با گوگل" }).click();
  await page.getByLabel("نام نمایشی").waitFor();
  expect(page.context().pages()).toHaveLength(1);
  await lever("google", { available: false });
});
