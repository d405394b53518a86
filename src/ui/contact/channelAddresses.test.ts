/*
 * Checks which account names `readChannels` leaves out, and how it builds an address from the
 * others.
 */
import { expect, it } from "vitest";
import { readChannels } from "./channelAddresses";

it("contains only configured accounts", () => {
  expect(readChannels({ instagram: undefined, telegram: "" })).toEqual([]);
  // Only the leading @ is removed. The slash stays in the handle, but is encoded in the address,
  // so it can't start another path segment.
  expect(readChannels({ instagram: undefined, telegram: "@tarnivo/x" })).toEqual([
    { name: "telegram", handle: "tarnivo/x", href: "https://t.me/tarnivo%2Fx" },
  ]);
});
