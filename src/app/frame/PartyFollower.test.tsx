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
  ["takes the player there from the next screen", "/settings", "/g/hex/quick", 0],
  ["calls the player from a game against a bot", "/g/chess/bot", "/g/chess/bot", 1],
  ["doesn't disturb a match against people", "/g/chess/quick", "/g/chess/quick", 0],
])("a party's match whose first request fails: %s", async (_, next, end, calls) => {
  vi.useFakeTimers();
  const matchId = `match of ${next}`;
  const participants = ["abcdef"];
  const party = { id: "p", version: 1, members: [], gameId: "hex", participants, matchId };
  let failures = 1;
  vi.stubGlobal("fetch", async (url: string) => {
    if (url.endsWith("/user")) return Response.json({ id: 1, publicId: "abcdef" });
    if (!url.endsWith("/party")) return Response.json({});
    return failures-- > 0 ? Response.json({}, { status: 503 }) : Response.json({ party });
  });
  sessionToken.set("1|one");
  const toasts = vi.fn();
  const history = createMemoryHistory("/games");
  const close = await openFollower(history, toasts);
  onTestFinished(() => {
    close();
    sessionToken.clear();
    vi.useRealTimers();
  });
  announceMatchFound({ matchId, gameId: "hex" });
  history.push(next);
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect([history.current().location.pathname, toasts.mock.calls.length]).toEqual([end, calls]);
});
