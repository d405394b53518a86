// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { createMemoryHistory, type MemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { announceMatchFound } from "@/social/party/matchFound";
import type { PartyInboxInvite } from "@/social/party/party";
import { partyInbox } from "@/social/party/partyInbox";
import { ToastContext } from "@/ui/toasts/useToast";
import { PartyFollower } from "./PartyFollower";

async function openFollower(history: MemoryHistory, toasts: () => void) {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const root = createRoot(document.createElement("div"));
  await act(async () =>
    root.render(
      <HistoryContext value={history}>
        <LocationContext value={history.current().location}>
          <ToastContext value={toasts}>
            <PartyFollower />
          </ToastContext>
        </LocationContext>
      </HistoryContext>,
    ),
  );
  return () => act(() => root.unmount());
}

it("announces an invitation once, even if the connection drops and returns", async () => {
  vi.stubGlobal("fetch", async () => Response.json({}));
  const invitation = { partyId: "p", expiresAt: 1, invitedBy: { name: "Sara" } };
  const toasts = vi.fn();
  const history = createMemoryHistory("/games");
  for (let connection = 0; connection < 2; connection += 1) {
    const close = await openFollower(history, toasts);
    act(() => partyInbox.set([invitation as PartyInboxInvite]));
    close();
    partyInbox.set([]);
  }
  expect(toasts).toHaveBeenCalledOnce();
});

it.each([
  ["takes the player there from the next screen", "/games", "/settings", "/g/hex/quick", 0],
  ["calls the player from a game against a bot", "/games", "/g/chess/bot", "/g/chess/bot", 1],
  ["doesn't disturb a match against people", "/games", "/g/chess/quick", "/g/chess/quick", 0],
  ["leaves players alone who weren't called to it", "/g/chess/bot", "/games", "/games", 0],
])("a party's match whose first request fails: %s", async (_, first, next, end, calls) => {
  vi.useFakeTimers();
  const matchId = `match of ${next}`;
  const participants = ["abcdef"];
  const party = { id: "p", version: 1, members: [], gameId: "hex", participants, matchId };
  let failures = 0;
  vi.stubGlobal("fetch", async (url: string) => {
    if (url.endsWith("/user")) return Response.json({ id: 1, publicId: "abcdef" });
    if (!url.endsWith("/party")) return Response.json({});
    if (history.current().location.pathname === next) return Response.json({ party });
    failures += 1;
    return Response.json({}, { status: 503 });
  });
  sessionToken.set("1|one");
  const toasts = vi.fn();
  const history = createMemoryHistory(first);
  const close = await openFollower(history, toasts);
  onTestFinished(() => {
    close();
    sessionToken.clear();
    vi.useRealTimers();
  });
  if (first === "/games") announceMatchFound({ matchId, gameId: "hex" });
  while (failures === 0) await act(() => vi.advanceTimersByTimeAsync(500));
  history.push(next);
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect([history.current().location.pathname, toasts.mock.calls.length]).toEqual([end, calls]);
});
