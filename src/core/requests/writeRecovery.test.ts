/*
 * Checks that `sendAndVerify` returns an unsent write's result before it reaches
 * `forgetChangedBy`, so the cached list stays although `recall` would have confirmed the write.
 */
import { expect, it, vi } from "vitest";
import { peekCached, putCached } from "./readCache";
import { sendAndVerify } from "./writeRecovery";

it("a change that couldn't be sent keeps the lists that were loaded before", async () => {
  vi.stubGlobal("navigator", { onLine: false });
  vi.stubGlobal("fetch", () => Promise.reject(new TypeError("No network")));
  putCached("/friends", { friends: [] });
  const read = vi.fn();
  const result = await sendAndVerify("/friends/AB12CD", { method: "DELETE" }, read, () => true);
  expect(result.ok).toBe(false);
  expect(peekCached("/friends")).toEqual({ friends: [] });
});
