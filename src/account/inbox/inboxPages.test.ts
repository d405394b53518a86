/*
 * Runs one raw page through `readInboxPage` and checks the page's counters as well as its parsed
 * items.
 */
import { expect, it } from "vitest";
import { readInboxPage } from "./inboxPages";

it("keeps notifications with unusual ids apart, and skips unknown kinds", () => {
  const notifications = [
    {
      id: 7,
      seq: 5,
      type: "friend.request",
      read: false,
      at: 1,
      payload: { user: { name: "او" } },
    },
    { id: "b", seq: 4, type: "platform.broadcast", read: true, at: null, payload: [] },
    { id: 5, seq: 3, type: "from.next.year", read: true, at: 1, payload: {} },
  ];
  const page = readInboxPage({ notifications, unread: 1, more: true });
  // `end` is 3, the `seq` of the skipped third entry, so older pages continue after everything the
  // server sent.
  expect(page).toMatchObject({ unread: 1, more: true, end: 3 });
  expect(page.items).toMatchObject([
    { id: "7", payload: { user: { name: "او" } } },
    { id: "b", at: null },
  ]);
  expect(page.items).toHaveLength(2);
});
