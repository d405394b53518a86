import { expect, it, vi } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { signOut } from "./signOut";

it.each([
  ["the server agrees", 200, "revoked"],
  ["the session was over already", 401, "revoked"],
  ["the server cannot be reached", 0, "local"],
])("signs out when %s", async (_, status, reason) => {
  let held: string | null = "7|secret";
  const clear = vi.fn(() => {
    held = null;
    return true;
  });
  const request = async () => ({ status, ok: status === 200, data: null }) as ApiResult<never>;
  const revokeAll = vi.fn();
  expect(await signOut({ request, token: { get: () => held, clear }, revokeAll })).toBe(true);
  expect(clear).toHaveBeenCalledExactlyOnceWith(reason);
});

it("leaves a session alone that began meanwhile", async () => {
  let held = "7|secret";
  const clear = vi.fn();
  const request = async () => {
    held = "8|other";
    return { status: 200, ok: true, data: null } as ApiResult<never>;
  };
  const revokeAll = vi.fn();
  expect(await signOut({ request, token: { get: () => held, clear }, revokeAll })).toBe(false);
  expect(clear).not.toHaveBeenCalled();
});
