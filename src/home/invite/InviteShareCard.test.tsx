// @vitest-environment happy-dom
import { act } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { InviteShareCard } from "./InviteShareCard";

/**
 * Vitest moves the vi.mock calls above the imports, so the values their factories use must be
 * created by vi.hoisted. An ordinary constant would not be initialized yet.
 */
const world = vi.hoisted(() => ({
  events: [] as string[],
  me: null as { publicId: string; name: string } | null,
  picture: vi.fn(async () => new Blob(["card"], { type: "image/jpeg" })),
}));
// Keeps the rest of the module and replaces only apiRequest, which notes the event's name and
// reports success.
vi.mock("@/core/requests/request", async (original) => ({
  ...(await original<object>()),
  apiRequest: async (_: string, { body }: { body: { event: string } }) => {
    world.events.push(body.event);
    return { ok: true, status: 200, data: null };
  },
}));
// Reads world.me on each call, so a test can become a guest by changing it before rendering.
vi.mock("@/account/useMe", () => ({ useMe: () => ({ me: world.me }) }));
vi.mock("./inviteCardImage", () => ({ inviteCardImage: world.picture }));

const GAME = { id: "chess", title: "Chess", icon: "icon.webp", background: "wide.webp" };
const copied: string[] = [];
let share: ReturnType<typeof vi.fn<(content: ShareData) => Promise<void>>>;
let root: Root;

// Prevents navigation to other sites.
document.addEventListener("click", (event) => event.preventDefault());

// Resets everything the tests share. Session storage has to be cleared as well, or what one test
// leaves there could change the counts of the next. Sharing succeeds by default, and copied texts
// land in an array instead of the real clipboard.
beforeEach(async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  sessionStorage.clear();
  world.events.length = 0;
  world.me = { publicId: "ab12cd", name: "Sara" };
  copied.length = 0;
  share = vi.fn(async () => {});
  Object.assign(navigator, { share, canShare: () => true });
  vi.spyOn(navigator.clipboard, "writeText").mockImplementation(async (text) => {
    copied.push(text);
  });
  await loadTexts("landing");
  await applyLanguage("en");
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => act(() => root.unmount()));

const show = (game: typeof GAME | null) => act(() => root.render(<InviteShareCard game={game} />));
/**
 * Finds a link or button by part of its text, since some channels are links and others are
 * buttons.
 */
const channel = (name: string) =>
  [...document.querySelectorAll<HTMLElement>("a, button")].find((each) =>
    each.textContent?.includes(name),
  )!;
/**
 * The async form of act also waits for promises started by the click, such as those for creating
 * the picture and sharing it.
 */
const press = (name: string) => act(async () => channel(name).click());
const sheet = () => document.querySelector('[role="dialog"]');

it("opens a messenger with the invitation, and counts that once per visit", async () => {
  await show(GAME);
  const telegram = new URL((channel("Telegram") as HTMLAnchorElement).href).searchParams;
  // The public id ab12cd appears in capitals in the link and at the end of the text.
  expect(telegram.get("url")).toBe(`${location.origin}/i/t/chess/AB12CD`);
  expect(telegram.get("text")).toMatch(/round of Chess.*\n.*AB12CD$/);
  // Two presses must report a single event.
  for (let time = 0; time < 2; time += 1) await press("Telegram");
  expect(world.events).toEqual(["invite_telegram"]);
});

it("a guest's invitation contains no code", async () => {
  world.me = null;
  await show(null);
  const text = new URL((channel("WhatsApp") as HTMLAnchorElement).href).searchParams.get("text")!;
  expect(text).not.toContain("code");
  // Without a game the link says "play" in place of the game's id, and for a guest it ends there.
  expect(text.endsWith(`\n\n${location.origin}/i/w/play`)).toBe(true);
});

it("shares a picture, created once; closing the share dialog shows nothing more", async () => {
  // Browsers reject with AbortError when the player closes the share dialog. Only the first press
  // fails this way; the second one succeeds and must use the same picture.
  share.mockRejectedValueOnce(new DOMException("closed", "AbortError"));
  await show(GAME);
  for (let time = 0; time < 2; time += 1) await press("Instagram");
  expect(world.picture).toHaveBeenCalledTimes(1);
  // The name must be isolated, because it can have another direction than the sentence.
  expect(world.picture).toHaveBeenCalledWith(
    expect.objectContaining({ inviter: expect.stringContaining("\u2068Sara\u2069") }),
    expect.anything(),
    "ltr",
  );
  const { files, text } = share.mock.lastCall![0];
  expect(files?.[0]).toMatchObject({ name: "tarnivo-invite.jpg", type: "image/jpeg" });
  expect(text).toContain("/i/i/chess/AB12CD");
  // Neither a copied text nor a dialog may follow, because closing was the player's own choice.
  expect([copied, sheet()]).toEqual([[], null]);
});

it("if nothing can be shared, copies the text or shows it", async () => {
  // Unlike AbortError, this error means that sharing failed, so the invitation has to reach the
  // player another way.
  share.mockRejectedValue(new TypeError("refused"));
  await show(null);
  await press("Instagram");
  expect(copied).toEqual([expect.stringContaining("/i/i/play/AB12CD")]);
  expect(sheet()?.textContent).toContain("Invitation copied. Open a chat");
  // The sheet repeats the copied text, so the player can see what will be pasted.
  expect(sheet()?.textContent).toContain(copied[0]);
});
