// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import type { UseUserChannel } from "@/core/realtime/userChannelHook";
import { useDirectThread } from "./useDirectThread";

/** Called when the live connection is back, among others. */
let poll = () => {};
/**
 * Never passes on a channel, so no live events occur. Each render stores the latest callback,
 * which the test calls by hand.
 */
const useUserChannel: UseUserChannel = (_enabled, _onChannel, onPoll) => {
  poll = onPoll;
};
// `vi.mock` is hoisted above the declarations, so the wrapper looks up `useUserChannel` only when
// it is called.
vi.mock("@/account/useMe", () => ({
  useUserChannel: (...given: Parameters<UseUserChannel>) => useUserChannel(...given),
}));

const onRefreshed = vi.fn();
function Thread() {
  return useDirectThread("sara01", onRefreshed).messages.map(({ body }) => body);
}

it("doesn't mark messages as read while the page is hidden", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const messages = [{ id: "1", seq: 1, body: "hi", user: { publicId: "sara01", name: "Sara" } }];
  // Each call serializes `messages` anew, so the one pushed later appears in the next read.
  const fetched = vi.fn(async () => Response.json({ messages, canSend: true, more: false }));
  vi.stubGlobal("fetch", fetched);
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(false);
  const page = document.createElement("div");
  const root = createRoot(page);
  await act(async () => root.render(<Thread />));
  messages.push({ ...messages[0]!, id: "2", seq: 2, body: ", anyone?" });
  // Forgets the request of the first load, so that the check below sees only what polling causes.
  fetched.mockClear();

  hidden.mockReturnValue(true);
  await act(async () => poll());
  expect(fetched).not.toHaveBeenCalled();

  hidden.mockReturnValue(false);
  await act(async () => poll());
  // Both bodies are rendered as adjacent text. `onRefreshed` ran once because the first load
  // doesn't call it.
  expect(page.textContent).toBe("hi, anyone?");
  // The badges must count again, now that the message is read.
  expect(onRefreshed).toHaveBeenCalledOnce();
  act(() => root.unmount());
});
