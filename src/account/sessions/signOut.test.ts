/*
 * Checks what signing out does with the held token for different server answers, and when the
 * token changes during a request. Each test adds its own request function and token to the shared
 * `world`. The clock in `world` stands still, so the time limit runs out only in the last test,
 * which advances its own clock.
 */
import { expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiResult } from "@/core/requests/request";
import { type SignOutWorld, signOut, signOutEverywhere } from "./signOut";

const world = {
  revokeAll: vi.fn(),
  clock: createManualClock(),
  endPush: async () => {},
  resumePush: vi.fn(),
};

it.each([
  ["the server agrees", 200, "revoked"],
  ["the session was over already", 401, "revoked"],
  ["the server cannot be reached", 0, "local"],
])("signs out when %s", async (_, status, reason) => {
  let held: string | null = "7|secret";
  // Has to empty `held`, because `signOut` returns whether the token is null at the end.
  const clear = vi.fn(() => {
    held = null;
    return true;
  });
  const request = async () => ({ status, ok: status === 200, data: null }) as ApiResult<never>;
  expect(await signOut({ ...world, request, token: { get: () => held, clear } })).toBe(true);
  expect(clear).toHaveBeenCalledExactlyOnceWith(reason);
});

it("leaves a session alone that has started meanwhile", async () => {
  let held = "7|secret";
  const clear = vi.fn();
  const request = async () => {
    // The presence request already changes the session, so `signOut` stops at its first
    // comparison, before the logout request.
    held = "8|other";
    return { status: 200, ok: true, data: null } as ApiResult<never>;
  };
  expect(await signOut({ ...world, request, token: { get: () => held, clear } })).toBe(false);
  expect(clear).not.toHaveBeenCalled();
});

it("turns push messages on again if the server doesn't end the sessions", async () => {
  const request = async () => ({ status: 0, ok: false, data: null }) as ApiResult<never>;
  const token = { get: () => "7|secret", clear: vi.fn() };
  world.revokeAll.mockImplementation(request);
  expect(await signOutEverywhere({ ...world, request, token })).toBeNull();
  // The token isn't cleared, and `resumePush` runs once to undo `endPush`.
  expect([token.clear, world.resumePush].map((call) => call.mock.calls.length)).toEqual([0, 1]);
});

it("doesn't wait for a server that accepts requests but never responds", async () => {
  const clock = createManualClock();
  const clear = vi.fn();
  // Presence takes 1000 of the 4000 ms, which leaves 3000 for the logout. The limit therefore ends
  // at 4000 ms after the start, not at 5000.
  const request = ((path: string) =>
    path === "/me/presence"
      ? new Promise((resolve) => clock.after(1000, () => resolve({ status: 204, ok: true })))
      : new Promise(() => {})) as unknown as SignOutWorld["request"];
  void signOut({ ...world, clock, request, token: { get: () => "7|secret", clear } });
  await clock.advance(3999);
  expect(clear).not.toHaveBeenCalled();
  await clock.advance(1);
  expect(clear).toHaveBeenCalledExactlyOnceWith("local");
});
