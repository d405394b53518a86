// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { CHANNEL_SIGNALS } from "@/core/realtime/protocol";
import { type PartyConversation, usePartyChat } from "./usePartyChat";

/**
 * Callbacks by event name, so that the test can fire an event itself.
 */
const listeners = new Map<string, () => void>();
const channel = {
  listen(event: string, callback: () => void) {
    listeners.set(event, callback);
    // Returned because the hook chains its `listen` calls.
    return channel;
  },
};
vi.mock("@/core/realtime/lease", () => ({
  leaseRealtime: () => ({ join: () => channel, disconnect() {} }),
}));

let chat: PartyConversation;

/**
 * Hands the hook's latest result to the test on each render.
 */
function Chat() {
  chat = usePartyChat("p");
  return null;
}

it("reads again once its channel is open, because earlier messages don't come through it", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The stubbed `fetch` reads this same array on each call, so the later `push` changes the next
  // answer.
  const messages = [{ id: 1, body: "hi", user: { name: "Sara" } }];
  vi.stubGlobal("fetch", async () => Response.json({ messages, hidden: [] }));
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Chat />));
  messages.push({ id: 2, body: "anyone?", user: { name: "Sara" } });
  // No message event is fired, only the signal that the channel is open; "anyone?" can therefore
  // only come from the second read.
  await act(async () => listeners.get(CHANNEL_SIGNALS.subscribed)?.());
  expect(chat.lines.map(({ body }) => body)).toEqual(["hi", "anyone?"]);
  act(() => root.unmount());
});
