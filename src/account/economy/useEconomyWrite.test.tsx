// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { type EconomyWrite, useEconomyWrite } from "./useEconomyWrite";

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  vi.useFakeTimers();
  sessionToken.set("1|a");
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

let shown: EconomyWrite;

function Button(world: { reread(): Promise<boolean>; known(): void }) {
  shown = useEconomyWrite(world.reread, world.known);
  return null;
}

/** A button that pays; the reads after it answer as the list says, and then always succeed. */
function open(...reads: boolean[]) {
  const reread = vi.fn(async () => reads.shift() ?? true);
  const known = vi.fn();
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Button reread={reread} known={known} />));
  const send = vi.fn(async (): Promise<ApiResult> => ({ status: 200, ok: true, data: {} }));
  const press = () => act(async () => void (await shown.write(send)));
  return { press, send, reread, known, busy: () => shown.busy };
}

it("sends one of two quick presses, and takes the next when what it changed is read", async () => {
  const { press, send, reread, busy } = open();
  await Promise.all([press(), press()]);
  expect([send.mock.calls.length, reread.mock.calls.length, busy()]).toEqual([1, 1, false]);
  await press();
  expect(send).toHaveBeenCalledTimes(2);
});

it("pays nothing twice when an answer gets lost: first it is read what has happened", async () => {
  const { press, send, known, busy } = open(false, false);
  send.mockResolvedValueOnce({ status: 0, ok: false, data: null });
  await press();
  await press();
  expect([send.mock.calls.length, known.mock.calls.length, busy()]).toEqual([1, 0, true]);
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect([known.mock.calls.length, busy()]).toEqual([1, false]);
  await press();
  expect(send).toHaveBeenCalledTimes(2);
});

it("reads nothing after a refusal", async () => {
  const { press, send, reread, busy } = open();
  const data = { message: "economy.errors.insufficient_funds" };
  send.mockResolvedValueOnce({ status: 422, ok: false, data });
  await press();
  expect([reread.mock.calls.length, busy()]).toEqual([0, false]);
});
