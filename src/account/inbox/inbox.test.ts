// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { type Inbox, openInbox } from "./inbox";

const PAGE = 20;
/** The server's inbox, newest first. */
let held: { seq: number; read: boolean }[];
let fails: boolean;
let inbox: Inbox;

beforeEach(() => {
  held = Array.from({ length: 100 }, (_, index) => ({ seq: 100 - index, read: false }));
  fails = false;
  vi.stubGlobal("fetch", async (input: string, { method = "GET" } = {}) => {
    if (fails) return Response.json({}, { status: 500 });
    const { pathname, searchParams } = new URL(input, "http://localhost");
    // A path ending in "/n75/read" gives 75. The path for marking all doesn't match, which gives
    // NaN, and `!marked` then marks every item.
    const marked = Number(/\/n(\d+)\/read$/.exec(pathname)?.[1]);
    if (method === "POST") {
      held = held.map((item) => ({ ...item, read: item.read || !marked || item.seq === marked }));
      return Response.json({});
    }
    // Without `before`, every entry counts as older, which yields the newest page.
    const before = Number(searchParams.get("before") ?? Number.POSITIVE_INFINITY);
    const older = held.filter(({ seq }) => seq < before);
    return Response.json({
      notifications: older
        .slice(0, PAGE)
        .map((item) => ({ ...item, id: `n${item.seq}`, type: "friend.request", payload: {} })),
      unread: held.filter(({ read }) => !read).length,
      more: older.length > PAGE,
    });
  });
  sessionToken.set("1|one");
  inbox = openInbox("1|one");
});

afterEach(() => vi.unstubAllGlobals());

const now = () => inbox.state.get();
const count = () => now().items?.length ?? 0;
const settled = (length: number) => vi.waitFor(() => expect(count()).toBe(length));
/**
 * Gives running requests time to finish on the real clock, so that an answer with an unwanted
 * effect would show.
 */
const quiet = () => new Promise((resolve) => setTimeout(resolve, 20));

/**
 * Requests each further page together with a refresh. The count reaches 20 per page only if the
 * refresh keeps the older pages.
 */
async function readBack(pages: number): Promise<void> {
  inbox.refresh();
  await settled(PAGE);
  for (let page = 2; page <= pages; page += 1) {
    inbox.loadMore();
    // Without a live channel, the inbox is polled, possibly right now.
    inbox.refresh();
    await settled(PAGE * page);
  }
}

it("can be loaded to its oldest entry while new ones keep arriving", async () => {
  await readBack(5);
  // Five pages of 20 cover all 100 entries. The last request asks for those before 21 and finds
  // exactly 20, and 20 > 20 is false.
  expect(now()).toMatchObject({ more: false, unread: 100, loadingMore: false });
  inbox.refresh();
  await quiet();
  expect(now().items!.map(({ seq }) => seq)).toEqual(held.map(({ seq }) => seq));
});

// With 3 new entries, the newest page overlaps the 60 loaded ones: 60 + 3, plus the next page of
// 20, makes 83. With 30, it holds 130 to 111 and doesn't reach 100, so only these 20 remain, and
// the older page requested meanwhile is dropped.
it.each([
  ["goes on where it is read when something comes in", 3, 60 + 3 + PAGE],
  ["begins anew when there may be a gap", 30, PAGE],
])("%s", async (_what, news, length) => {
  await readBack(3);
  const fresh = Array.from({ length: news }, (_, index) => ({
    seq: 100 + news - index,
    read: false,
  }));
  held = [...fresh, ...held];
  inbox.refresh();
  inbox.loadMore();
  await vi.waitFor(() => expect(now().items![0]!.seq).toBe(100 + news));
  await quiet();
  expect(now().items!.map(({ seq }) => seq)).toEqual(held.slice(0, length).map(({ seq }) => seq));
});

it("shows a pressed notification as read until the server refuses", async () => {
  await readBack(2);
  const marked = inbox.markRead("n75");
  // Checked before the request is awaited: the count falls from 100 to 99 at once.
  expect(now()).toMatchObject({ unread: 99 });
  expect(await marked).toBe(true);
  await quiet();
  expect(now().items!.filter(({ read }) => read)).toHaveLength(1);

  fails = true;
  expect(await inbox.markAllRead()).toBe(false);
  // The refresh that follows the refused request fails as well, so everything is still shown as
  // read.
  await vi.waitFor(() => expect(now()).toMatchObject({ failed: true, unread: 0 }));
  fails = false;
  inbox.refresh();
  // The first successful refresh takes back the unsaved marks; n75, which the server did save,
  // stays read.
  await vi.waitFor(() => expect(now()).toMatchObject({ failed: false, unread: 99 }));
  expect(now().items!.filter(({ read }) => read)).toHaveLength(1);
});

it("never shows another player's inbox", async () => {
  inbox.refresh();
  // The refresh is still running when the token changes, so its answer must be discarded.
  sessionToken.set("2|another");
  await quiet();
  expect(now().items).toBeNull();
  expect(await openInbox("1|one").markAllRead()).toBeNull();
});
