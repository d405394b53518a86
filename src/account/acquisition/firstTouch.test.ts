// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { withoutTracking } from "@/core/arrival";
import { sessionToken } from "@/core/session/sessionToken";
import { captureFirstTouch, readFirstTouch } from "./firstTouch";
import { markFirstTouchPending, reportFirstTouch } from "./firstTouchReport";
import { inviterCode } from "./inviterCode";

const server = vi.hoisted(() => ({ status: 200, requests: [] as unknown[] }));
// Vitest moves this call above the imports, so the factory can only use `server` because that is
// created in `vi.hoisted`.
vi.mock("@/core/requests/request", () => ({
  apiRequest: async (path: string, { body }: { body: object }) => {
    server.requests.push({ path, ...body });
    return { status: server.status };
  },
}));

beforeEach(() => {
  localStorage.clear();
  sessionToken.clear();
  // The mock holds on to this object, so its fields are reset instead of replacing it.
  Object.assign(server, { status: 200, requests: [] });
});

const OTHER_SITE = "https://search.example/find?q=chess";
const CAMPAIGN = "/g/chess?utm_source=paper&utm_campaign=yalda&gclid=1";

/** Visits these URLs in order, one second apart. */
function come(...visits: [address: string, referrer?: string][]) {
  // All visits lie in the past: with four of them, they happened 4, 3, 2 and 1 seconds ago.
  // `readFirstTouch` rejects times more than a minute ahead.
  const start = Date.now() - visits.length * 1000;
  visits.forEach(([address, referrer = ""], visit) => {
    const { pathname, search } = new URL(address, "http://site");
    captureFirstTouch({ pathname, search, referrer, signedIn: false }, start + visit * 1000);
  });
  const { at: _, ...touch } = readFirstTouch()!;
  return touch;
}

it("stores the first visit that has any information about its origin", () => {
  const campaign = { entry: "game", utmSource: "paper", utmCampaign: "yalda", clickId: "gclid" };
  // The plain visit to "/" says nothing about an origin, so the campaign replaces it. After that,
  // neither a plain visit nor an invitation does. `clickId` holds the parameter's name, not its
  // value.
  expect(come(["/"], [CAMPAIGN], ["/"], ["/i/t/chess/AB12CD"])).toEqual(campaign);
  localStorage.clear();
  expect(come(["/games", OTHER_SITE])).toEqual({ entry: "other", referrerHost: "search.example" });
  localStorage.clear();
  // A new room is no invitation, so this visit counts as "game" without further details and leaves
  // "home" in place. The storage isn't cleared before the next line: a friend's room replaces
  // "home" even without campaign texts.
  expect(come(["/"], ["/g/chess/room/new"])).toEqual({ entry: "home" });
  expect(come(["/g/chess/room/AB12CD"], [CAMPAIGN])).toEqual({ entry: "invite" });
  localStorage.clear();
  expect(come(["/i/t/play/AB12CD"])).toEqual({
    entry: "home",
    utmSource: "telegram",
    utmMedium: "invite",
    utmCampaign: "friend-invite",
  });
});

it("ignores visits of members, except for invitations", () => {
  // The inviter is recorded before the check for members, which only skips the first touch.
  captureFirstTouch({ pathname: "/", search: "?by=AB12CD", referrer: "", signedIn: true });
  expect(readFirstTouch()).toBeNull();
  expect(inviterCode(null, null)).toBe("ab12cd");
});

it("removes the inviter from URLs and keeps everything else", () => {
  expect(withoutTracking("?utm_source=a&mission=1&by=ab12cd&fbclid=x")).toBe("?mission=1");
  expect(withoutTracking("?utm_source=a")).toBe("");
  expect(withoutTracking("?invited&by=ab12cd")).toBe("?invited");
});

it("reports the origin during the player's first session until the server has accepted it", async () => {
  come([CAMPAIGN]);
  sessionToken.set("7|secret");
  // Nothing is sent yet, because the session hasn't been marked as pending.
  await reportFirstTouch("7|secret");
  expect(server.requests).toEqual([]);

  markFirstTouchPending("7|secret");
  // Status 500 keeps the report pending, so it is sent again. Status 422 is final and clears it,
  // so the third round sends nothing: two requests in all.
  for (const status of [500, 422, 200]) {
    server.status = status;
    await reportFirstTouch("7|secret");
  }
  expect(server.requests).toHaveLength(2);
  expect(server.requests[1]).toMatchObject({
    path: "/me/acquisition",
    surface: "web",
    utmCampaign: "yalda",
    touchedAt: expect.any(Number),
  });
  expect(readFirstTouch()).toBeNull();
});
