// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import { sessionToken } from "@/core/session/sessionToken";
import { partyInbox } from "../party/partyInbox";
import { listenForPending } from "./PendingFollower";
import { type PendingCounts, refreshPending, usePending } from "./pending";

/**
 * Lina is online and Omid is offline, so the friend counts start at 2 friends with 1 online.
 */
const lina = { publicId: "ab12cd", name: "Lina", online: true };
const omid = { publicId: "ef34gh", name: "Omid", online: false };

let answers: Record<string, unknown>;
let asked: string[];
let counts: PendingCounts;
let unmount: () => void;

function Reader() {
  counts = usePending();
  return null;
}

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  asked = [];
  answers = {
    "/friends": { friends: [lina, omid], incoming: [omid], outgoing: [], blocked: [] },
    "/party": { party: null, invites: [] },
    "/dm": { conversations: [], unreadConversations: 2 },
  };
  // Answers are looked up in `answers` at request time, by path without the /api prefix, so a test
  // can replace them between refreshes. A path that isn't listed gets status 500.
  vi.stubGlobal("fetch", async (url: string) => {
    const path = new URL(url, "http://localhost").pathname.replace(/^\/api/, "");
    asked.push(path);
    const answer = answers[path];
    return Response.json(answer ?? {}, { status: answer ? 200 : 500 });
  });
  // Must come before a refresh, because refreshPending does nothing without a token.
  sessionToken.set("1|one");
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Reader />));
  unmount = () => act(() => root.unmount());
});

afterEach(() => {
  unmount();
  vi.unstubAllGlobals();
});

/**
 * A failed source counts as finished too, so a path without an answer doesn't block the wait.
 */
const refreshed = () =>
  act(async () => {
    refreshPending();
    await vi.waitFor(() => expect(Object.values(counts.status)).not.toContain("loading"));
  });

it("counts pending items, marks failed requests, and never shows another player's counts", async () => {
  await refreshed();
  expect(counts).toMatchObject({
    friendRequests: 1,
    friendsTotal: 2,
    onlineFriends: [lina],
    unreadConversations: 2,
  });
  // Now the requests fail. friendsTotal stays 2 because the friends source has no `unread` values,
  // while the direct source has them and falls back to 0.
  answers = {};
  await refreshed();
  expect(counts).toMatchObject({
    friendsTotal: 2,
    unreadConversations: 0,
    status: { friends: "failed", party: "failed", direct: "failed" },
  });
  act(() => void sessionToken.set("2|two"));
  expect(counts).toMatchObject({ friendsTotal: 0, status: { friends: "loading" } });
});

it("doesn't show an invitation to the next player", async () => {
  const invite = { partyId: "p", expiresAt: 1, invitedBy: lina };
  answers["/party"] = { party: null, invites: [invite] };
  await refreshed();
  expect(partyInbox.get()).toHaveLength(1);
  partyInbox.set([]);
  asked = [];
  refreshPending(["party"]);
  // The session changes after the request has started but before its answer is read, so the party
  // source sees another owner and leaves partyInbox empty.
  act(() => void sessionToken.set("2|two"));
  await settle();
  expect([asked, partyInbox.get()]).toEqual([["/party"], []]);
});

it("follows the player's channel: several messages cause one request, presence none", async () => {
  await refreshed();
  const listeners = new Map<string, (event: object) => void>();
  const channel = {
    listen(event: string, callback: (event: never) => void) {
      listeners.set(event, callback as (event: object) => void);
      return channel as never;
    },
  };
  const clock = createManualClock();
  listenForPending(channel, clock);
  asked = [];
  // The messages arrive at 0, 400, 800 and 1200 ms, and the loop ends at 1600. No request is
  // expected by then, so a new direct message must restart the 1000 ms pause. The last pause ends
  // at 1200 + 1000 = 2200 ms, which the 600 ms further down reach.
  for (const from of ["dm.ab12cd", "match.1", "dm.ef34gh", "dm.ab12cd"]) {
    listeners.get(".chat.message")?.({ channel: from });
    await clock.advance(400);
  }
  // Lina was online already, so Omid makes it 2, computed from the held friends without a request.
  act(() => listeners.get(".friend.presence")?.({ publicId: omid.publicId, online: true }));
  expect([asked, counts.friendsOnline]).toEqual([[], 2]);
  await act(async () => {
    await clock.advance(600);
    await settle();
  });
  expect(asked).toEqual(["/dm"]);
});
