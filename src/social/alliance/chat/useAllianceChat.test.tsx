// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { createListeners } from "@/core/store";
import { type AllianceChatState, useAllianceChat } from "./useAllianceChat";

const liveMessages = createListeners<unknown>();
const channel = {
  // Keeps only listeners for new messages and returns the channel, because the hook chains its
  // calls.
  listen(event: string, callback: (data: unknown) => void) {
    if (event === ".chat.message") liveMessages.add(callback);
    return channel;
  },
};
// Vitest moves this above the imports, so `channel` may only be used inside `join`, which runs
// later.
vi.mock("@/core/realtime/lease", () => ({
  leaseRealtime: () => ({ connector: { socket: null }, join: () => channel, disconnect() {} }),
}));

let chat: AllianceChatState;

/**
 * Hands the hook's latest result to the test.
 */
function Chat() {
  chat = useAllianceChat("a", () => {});
  return null;
}

it("shows no single message in place of the retry button if the others can't be loaded", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const line = (seq: number) => ({ id: seq, seq, body: "hi", user: { name: "Sara" } });
  let respond = (_: Response) => {};
  // A new request replaces `respond`, so it answers the latest one.
  vi.stubGlobal("fetch", () => new Promise<Response>((resolve) => (respond = resolve)));
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Chat />));
  // Arrives while the first page is pending, so the room holds it but the hook doesn't show it.
  act(() => liveMessages.notify(line(2)));
  await act(async () => respond(new Response(null, { status: 500 })));
  expect([chat.status, chat.messages]).toEqual(["failed", []]);

  await act(async () => void chat.room?.refresh());
  await act(async () => respond(Response.json({ messages: [line(1), line(2)], more: false })));
  // Message 2 came both live and in the page, yet appears once.
  expect([chat.status, chat.messages.map(({ seq }) => seq)]).toEqual(["ready", [1, 2]]);
  act(() => root.unmount());
});
