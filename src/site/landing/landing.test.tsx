// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, hydrateRoot, type Root } from "react-dom/client";
import { renderToString } from "react-dom/server";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { trackAcquisitionEvent } from "@/account/acquisition/acquisitionEvent";
import { GAME_IDS } from "@/catalog/games";
import { numberFormat } from "@/core/format";
import { deviceOs } from "@/core/native/deviceOs";
import { loadLanding } from "../loadPages";
import { keepEarlyPress } from "./earlyPress";

// React expects this flag wherever `act` is used and otherwise warns through `console.error`,
// which the hydration test requires to stay silent.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
// Vitest moves these mocks above the imports, so the page and this test share the same mocked
// functions.
vi.mock("@/core/native/deviceOs", () => ({ deviceOs: vi.fn() }));
vi.mock("@/account/acquisition/acquisitionEvent", () => ({ trackAcquisitionEvent: vi.fn() }));

/**
 * Loads the texts along with the page, so the first render already shows real words instead of
 * keys.
 */
const { default: LandingPage } = await loadLanding();
/**
 * The page shows counts in Persian digits, so expected texts need the same format: 12 would be ۱۲.
 */
const ALL = numberFormat("fa").format(GAME_IDS.length);
const onPlay = vi.fn();
let root: Root;

// Runs before each render, since the page reads the device, connection and hash from these
// globals. Tests that need another device or connection override it before calling `open`.
beforeEach(() => {
  location.hash = "";
  vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response(null, { status: 404 }));
  setOnline(true);
  vi.mocked(deviceOs).mockReturnValue("web");
});

// Each test must assign `root`, or this unmounts the one from an earlier test. Clearing the mocks
// resets their recorded calls, which later tests count.
afterEach(async () => {
  await act(() => root.unmount());
  document.body.replaceChildren();
  vi.clearAllMocks();
});

function setOnline(online: boolean): void {
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(online);
}

async function open(): Promise<void> {
  root = createRoot(document.body.appendChild(document.createElement("div")));
  await act(async () => root.render(<LandingPage onPlay={onPlay} />));
}

const part = (selector: string) => document.querySelector<HTMLElement>(selector)!;
/**
 * Texts of the hero's links and buttons in document order, so the test below checks their order as
 * well as their presence.
 */
const actions = () =>
  [...part(".landing-hero").querySelectorAll("a, button")].map((each) => each.textContent);
const button = (text: string) =>
  [...document.querySelectorAll("button")].find((each) => each.textContent?.includes(text))!;
const press = (element: HTMLElement) => act(async () => element.click());
/** The instructions are loaded on demand. */
const guideOpens = (title: string) =>
  vi.waitFor(async () => {
    // An empty `act` lets pending React updates finish before each attempt; `waitFor` repeats this
    // until the dialog has loaded.
    await act(async () => {});
    expect(part('[role="dialog"] h2').textContent).toBe(title);
  }, 10_000);

it.each([
  ["android", true, ["دانلود مستقیم اندروید", "بازی در مرورگر", "نصب وب‌اپ", `دیدن ${ALL} بازی`]],
  ["android", false, ["بازی در مرورگر", "نصب وب‌اپ", `دیدن ${ALL} بازی`]],
  ["ios", true, ["نصب وب‌اپ", "بازی در مرورگر", `دیدن ${ALL} بازی`]],
  ["web", true, ["بازی در مرورگر", "دانلود برای موبایل", "نصب وب‌اپ", `دیدن ${ALL} بازی`]],
] as const)("on %s, online: %s, offers %j", async (device, online, ways) => {
  // Both must be set before `open`, because the first client render already uses them.
  vi.mocked(deviceOs).mockReturnValue(device);
  setOnline(online);
  await open();
  expect(actions()).toEqual(ways);
  expect(part(".landing-hero").textContent!.includes("به اینترنت وصل شو")).toBe(!online);
});

it("shows the Android application to visitors whose link on a computer asked for it", async () => {
  await open();
  expect(part("[data-shown]").textContent).toContain("دستگاه تو");
  location.hash = "#landing-install";
  // Dispatched by hand inside `act`, so that the resulting render is finished before the next
  // check.
  await act(async () => window.dispatchEvent(new Event("hashchange")));
  expect(part("[data-shown]").textContent).toContain("اندروید");
  expect(part("[data-shown]").textContent).toContain("نصب روی دستگاه دیگر");
});

it("finds games despite different spellings, and reports if there are none", async () => {
  await open();
  const search = part("#landing-games input") as HTMLInputElement;
  const type = (text: string) =>
    act(async () => {
      // React tracks an input's value through a setter on the element itself. Calling the
      // prototype's setter bypasses that, so React sees a difference and handles the `input` event
      // as a change.
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(search, text);
      search.dispatchEvent(new Event("input", { bubbles: true }));
    });
  await type("نرد");
  const names = [...document.querySelectorAll(".landing-game-name")].map(
    (each) => each.textContent,
  );
  expect(names).toEqual(["تخته نرد"]);
  await type("qqq");
  expect(part("#landing-games").textContent).toContain("بازی پیدا نشد");
  expect(part(".landing-summary").textContent).toContain(`نمایش ۰ از ${ALL} بازی`);
  await press(button("پاک کردن فیلترها"));
  expect(document.querySelectorAll(".landing-game-card")).toHaveLength(GAME_IDS.length);
  // The button that clears the filters must hand focus back to the search field.
  expect(document.activeElement).toBe(search);
});

it("opens the browser's install dialog once, and then shows the manual instructions", async () => {
  await open();
  // The rejection takes `install` into its `catch` branch, which opens the guide for the device,
  // here "web".
  const prompt = vi.fn().mockRejectedValue(new Error("Not now"));
  // It must be cancelable, otherwise `preventDefault` has no effect and the check below fails.
  const offer = Object.assign(new Event("beforeinstallprompt", { cancelable: true }), { prompt });
  await act(async () => window.dispatchEvent(offer));
  expect(offer.defaultPrevented).toBe(true);
  await press(part(".landing-install-button"));
  await guideOpens("نصب Tarnivo روی کامپیوتر");
  await press(button("متوجه شدم"));
  // The first press has already discarded the stored event, so this one goes straight to the guide
  // and the count of prompts stays at one.
  await press(part(".landing-install-button"));
  expect(prompt).toHaveBeenCalledOnce();

  // This event alone sets `justInstalled`, so the install button disappears even if the installed
  // state from the platform hasn't changed.
  await act(async () => window.dispatchEvent(new Event("appinstalled")));
  expect(part(".landing-install-button")).toBeNull();
});

it("starts the application with the selected game, and reports the visit", async () => {
  await open();
  await press(part(".landing-play"));
  await press(part('[data-play="ludo"]'));
  // The general play button passes no argument at all, hence the empty list; a game's button
  // passes its id.
  expect(onPlay.mock.calls).toEqual([[], ["ludo"]]);
  const counted = vi.mocked(trackAcquisitionEvent).mock.calls.flat();
  expect(counted).toEqual(["visit", "play", "play"]);
});

/** Renders the page as the server sends it, without a known device. */
function receive(): HTMLElement {
  // Only the markup is inserted, with no React root, so the buttons do nothing until `takeOver`
  // runs.
  const place = document.body.appendChild(document.createElement("div"));
  place.innerHTML = renderToString(<LandingPage onPlay={onPlay} />);
  return place;
}

/**
 * Assigns `root`, so that `afterEach` can unmount the hydrated page.
 */
const takeOver = (place: HTMLElement) =>
  act(async () => {
    root = hydrateRoot(place, <LandingPage onPlay={onPlay} />);
  });

it.each(["android", "ios", "web"] as const)("hydrates the static page on %s", async (device) => {
  vi.mocked(deviceOs).mockReturnValue(device);
  // React reports hydration mismatches through `console.error`. The static markup is rendered with
  // a null device, so the first client render must match that before switching to the real one.
  const complaints = vi.spyOn(console, "error");
  const place = receive();
  const title = part("h1");
  await takeOver(place);
  expect(complaints).not.toHaveBeenCalled();
  // The same element, not just an equal one: React has kept the server's markup instead of
  // rendering it anew.
  expect(part("h1")).toBe(title);
  expect(document.querySelectorAll(".landing-play")).toHaveLength(1);
});

it("repeats a press from before the scripts had loaded", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const place = receive();
  // Has to be installed after the markup arrives and before hydration, as on the real page.
  keepEarlyPress();
  const early = button("راهنمای نصب وب‌اپ");
  early.click();
  expect(early.getAttribute("aria-busy")).toBe("true");
  await takeOver(place);
  // The mark is gone because the press has been repeated; the dialog below proves that the click
  // reached React's handler.
  expect(early.getAttribute("aria-busy")).toBeNull();
  await guideOpens("Tarnivo روی آیفون و آیپد");
});

it("shows the launch screen at once if the visitor plays before the scripts have loaded", () => {
  // Nothing is rendered into this root; it exists so that `afterEach` has something to unmount.
  root = createRoot(receive());
  keepEarlyPress();
  // Clicks the picture inside the button, which checks that the nearest enclosing button is found.
  part('[data-play="chess"] img').click();
  expect(document.documentElement.dataset.skipLanding).toBe("true");
  expect(location.pathname).toBe("/g/chess");
  // Without hydration nothing else removes the listener from the document, and the changed address
  // would also remain for later tests.
  globalThis.qebEarlyPress?.stop();
  history.replaceState(null, "", "/");
});
