import type { Page } from "playwright-core";
import { expect, inject, it } from "vitest";
import { launchBrowser, openPhone } from "./browser";
import { call, newNumber, signIn, signUp } from "./players";

launchBrowser();

const url = inject("builtUrl");

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first();

interface Visit {
  /** Contents of `localStorage` and `sessionStorage`. */
  device?: Record<string, string>;
  tab?: Record<string, unknown>;
  installed?: boolean;
  reloaded?: boolean;
}

const now = Date.now();
const intent = (expires: number) => ({ v: 1, destination: "/games", expires });
const VISITS: [who: string, isGreeted: boolean, visit: Visit][] = [
  ["a newcomer", true, {}],
  ["a newcomer who loads the page again", true, { reloaded: true }],
  ["a visitor who gave up signing in", true, { tab: { "tarnivo.login-intent.v1": intent(1) } }],
  ["a member", false, { device: { "tarnivo.token": "1|secret" } }],
  ["a guest who loads home again", false, { tab: { "tarnivo.place": "/" }, reloaded: true }],
  ["a visitor signing in", false, { tab: { "tarnivo.login-intent.v1": intent(now + 600_000) } }],
  [
    "a visitor during an update",
    false,
    { tab: { "tarnivo.update": { build: "native", at: now } } },
  ],
  ["a visitor who has installed the application", false, { installed: true }],
];

it.each(VISITS)("%s sees the landing page: %s", async (_, isGreeted, { reloaded, ...visit }) => {
  const page = await openPhone("about:blank");
  await page.addInitScript(prepareVisit, visit);
  const pictures: string[] = [];
  page.on("request", (request) => {
    if (request.url().includes("-loading-")) pictures.push(request.url());
  });
  await page.goto(url);
  if (reloaded) {
    pictures.length = 0;
    await page.reload();
  }
  await page.locator("#root h1").first().waitFor();
  const greeted = () => page.evaluate(() => "greeted" in document.documentElement.dataset);
  await expect
    .poll(async () => [await greeted(), pictures.length > 0])
    .toEqual([isGreeted, !isGreeted]);
});

/**
 * Runs before the page's own scripts. Records whether the landing page is visible at any moment.
 */
function prepareVisit({ device = {}, tab = {}, installed }: Visit): void {
  if (location.protocol === "about:") return;
  const textOf = (value: unknown) => (typeof value === "string" ? value : JSON.stringify(value));
  for (const [key, value] of Object.entries(device)) localStorage.setItem(key, value);
  for (const [key, value] of Object.entries(tab)) sessionStorage.setItem(key, textOf(value));
  if (installed) Object.defineProperty(navigator, "standalone", { value: true });
  const look = () => {
    if (document.querySelector(".landing")?.checkVisibility()) {
      document.documentElement.dataset.greeted = "";
    } else requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

it("new visitors can play before the scripts have loaded, and returning guests see home", async () => {
  for (const [press, reached] of [
    ["بازی در مرورگر", "ورود یا ثبت‌نام"],
    ["ورود به شطرنج", "شطرنج"],
  ] as const) {
    const page = await openPhone("about:blank");
    let arrive = () => {};
    const arrived = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    await page.route("**/assets/*.js", async (route) => {
      await arrived;
      await route.continue();
    });
    await page.goto(url, { waitUntil: "commit" });
    await button(page, press).tap();
    await page.locator(".boot").waitFor();
    arrive();
    await page.getByRole("heading", { level: 1, name: reached }).waitFor();
    await expect.poll(() => page.url()).toBe(`${url}/`);
    if (press !== "بازی در مرورگر") continue;
    await button(page, "ادامه به‌عنوان مهمان").tap();
    await button(page, "همه بازی‌ها").waitFor();
    await page.reload();
    await button(page, "همه بازی‌ها").waitFor();
  }
});

interface Report {
  call: string;
  body: Record<string, unknown>;
}

it("stores a visitor's first campaign and inviter", async () => {
  const sara = await signUp("Sara");
  const campaign = `yalda-${sara.publicId}`;
  const page = await openPhone(`${url}/?utm_source=paper&utm_medium=ad&utm_campaign=${campaign}`);
  await page.locator("#root h1").waitFor();
  await expect.poll(() => page.url()).toBe(`${url}/`);
  const noted = () => page.evaluate(() => localStorage.getItem("tarnivo.first-touch.v1"));
  await expect.poll(noted).toContain(campaign);

  await page.goto(`${url}/i/t/chess/${sara.publicId.toUpperCase()}`);
  await page.getByRole("heading", { name: "شطرنج" }).waitFor();
  await expect.poll(() => page.url()).toBe(`${url}/`);
  await button(page, "ورود").tap();
  await signIn(page, newNumber(), "امید");
  await page.getByRole("dialog").waitFor({ state: "detached" });

  await page.getByRole("navigation").getByRole("button", { name: "خانه" }).tap();
  await page.getByText("یک دوست دعوتت کرده!").waitFor();
  const token = await page.evaluate(() => localStorage.getItem("tarnivo.token")!);
  const { publicId } = await call<{ publicId: string }>("GET", "/api/user", undefined, token);
  const allReports = () => call<Report[]>("GET", `/__platform/reports?player=${publicId}`);
  const ofArrival = async () =>
    (await allReports()).filter((report) => report.call === "POST /me/acquisition");
  await expect.poll(async () => (await ofArrival()).length).toBe(1);
  expect((await ofArrival())[0]!.body).toMatchObject({
    surface: "web",
    entry: "home",
    utmSource: "paper",
    utmMedium: "ad",
    utmCampaign: campaign,
  });
  // A page that misses the response sends the report again.
  const pending = () => page.evaluate(() => localStorage.getItem("tarnivo.first-touch.pending.v1"));
  await expect.poll(pending).toBeNull();
  await page.reload();
  await page.getByText("یک دوست دعوتت کرده!").waitFor();
  expect(await ofArrival()).toHaveLength(1);
});
