// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { createMemoryHistory } from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import type { PartyInboxInvite } from "@/social/party/party";
import { partyInbox } from "@/social/party/partyInbox";
import { ToastContext } from "@/ui/toasts/useToast";
import { PartyFollower } from "./PartyFollower";

it("announces an invitation once, even if the connection drops and returns", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // Answers requests made by the mounted component with an empty object, so the test needs no
  // server.
  vi.stubGlobal("fetch", async () => Response.json({}));
  const invitation = { partyId: "p", expiresAt: 1, invitedBy: { name: "Sara" } };
  const toasts = vi.fn();
  const history = createMemoryHistory("/games");
  // Each round is one connection: a new root mounts the component from scratch, while the module's
  // `announced` set survives.
  for (let connection = 0; connection < 2; connection += 1) {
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
    // Arrives after mounting, so it comes through the subscription. Round one stores the key `p
    // 1`.
    act(() => partyInbox.set([invitation as PartyInboxInvite]));
    act(() => root.unmount());
    // Empties the inbox, so round two also starts without invitations and receives the same one
    // anew.
    partyInbox.set([]);
  }
  // Round two finds `p 1` already stored and skips it.
  expect(toasts).toHaveBeenCalledOnce();
});
