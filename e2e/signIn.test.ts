/*
 * Signs players in through the screens of the built application under unusual conditions: a
 * redirect to Google, a suspended account, a reload halfway and a page whose texts are being
 * wrapped. The real platform server answers, except where a route replaces a single answer. Every
 * test uses a page of its own, and those that sign in by phone also use a new number.
 */
import { expect, inject, it } from "vitest";
import { HOME, launchBrowser, openPhone } from "./browser";
import { newNumber, signIn, typeCode } from "./players";

launchBrowser();

it("returns from Google to the screen where the player started to sign in", async () => {
  const url = inject("builtUrl");
  const control = (path: string, body: object) =>
    fetch(`${url}/__platform/${path}`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(body),
    });
  // This setting belongs to the platform server, not to the page, so the test turns it off again
  // at its end.
  await control("google", { available: true });
  const page = await openPhone(url + HOME);
  // Simulates Google, which sends the player straight back.
  await page.context().route("https://accounts.google.com/**", async (route) => {
    // The `state` that the application sent to Google identifies this sign-in. The platform server
    // exchanges it for the fields that go back to the application in the fragment of the redirect.
    const ticket = new URL(route.request().url()).searchParams.get("state");
    const answer = await control("google/return", { ticket, email: "sara@example.ir" });
    const proof = new URLSearchParams(await answer.json());
    await route.fulfill({
      status: 302,
      headers: { location: `${url}/auth/google-return#${proof}` },
    });
  });
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).click();
  await page.getByRole("button", { name: "ادامه با گوگل" }).click();
  await page.getByLabel("نام نمایشی").waitFor();
  // A single page means that the sign-in stayed in the player's tab and left no second window
  // open.
  expect(page.context().pages()).toHaveLength(1);
  await control("google", { available: false });
});

it("tells a suspended player why they can't sign in", async () => {
  const page = await openPhone(inject("builtUrl") + HOME);
  // Replaces the answer to the verification alone; requesting the code still reaches the platform
  // server. The page has to turn the message key into the text expected below.
  await page.route("**/api/auth/otp/verify", (route) =>
    route.fulfill({ status: 403, json: { message: "sanctions.blocked.suspend" } }),
  );
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).click();
  await signIn(page, newNumber());
  await page.getByText("دسترسی این حساب موقتاً بسته است.").waitFor();
});

it("takes the code after a reload, then returns to the page where the sign-in was opened", async () => {
  const page = await openPhone(`${inject("builtUrl")}/games`);
  await page.getByRole("button", { name: "ورود یا ثبت‌نام" }).click();
  await page.getByLabel("شماره موبایل").fill(newNumber());
  await page.keyboard.press("Enter");
  await page.getByLabel("کد ورود").waitFor();
  // The reload discards everything the page held in memory. The code is then typed without
  // entering the number again, so the pending sign-in must have survived.
  await page.reload();
  await typeCode(page);
  await page.getByLabel("نام نمایشی").fill("Mina");
  await page.keyboard.press("Enter");
  await page.getByRole("heading", { level: 1, name: "بازی‌ها", exact: true }).waitFor();
});

it("players can sign in while their browser translates the page", async () => {
  // Init scripts run on navigations that follow their registration, so the page starts blank and
  // loads the application afterwards.
  const page = await openPhone("about:blank");
  await page.addInitScript(translate);
  await page.goto(`${inject("builtUrl")}/login`);
  await signIn(page, newNumber(), "Lena");
  await page.getByRole("button", { name: "همه بازی‌ها" }).first().waitFor();
});

/**
 * Runs in the page: wraps each text in an element, as browser translation does, except where the
 * page forbids translation.
 */
function translate(): void {
  const visit = (node: Node): void => {
    const parent = node.parentElement;
    if (
      node instanceof Text &&
      parent &&
      !parent.closest('font, script, style, [translate="no"]')
    ) {
      // The new element takes the text's place first, and then the text moves into it. The
      // observer reports both changes, but the text is inside a `font` by then and is skipped.
      // Without that check, wrapping would go on forever.
      const translated = document.createElement("font");
      node.replaceWith(translated);
      translated.append(node);
    } else for (const child of node.childNodes) visit(child);
  };
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) addedNodes.forEach(visit);
  }).observe(document, { childList: true, subtree: true });
}
