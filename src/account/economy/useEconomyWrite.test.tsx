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

function Button({ reread }: { reread(): Promise<boolean> }) {
  shown = useEconomyWrite(reread);
  return null;
}

/** A button that pays. The reloads succeed or fail as listed, then always succeed. */
function open(...reads: boolean[]) {
  const reread = vi.fn(async () => reads.shift() ?? true);
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Button reread={reread} />));
  const send = vi.fn(async (): Promise<ApiResult> => ({ status: 200, ok: true, data: "paid" }));
  async function press(recall = () => "", late = () => {}) {
    let result: ApiResult | null = null;
    await act(async () => {
      result = await shown.write(send, recall, late);
    });
    return result;
  }
  return { press, send, reread };
}

const LOST: ApiResult = { status: 0, ok: false, data: null };

it("sends only one of two quick presses, and accepts the next after reloading", async () => {
  const { press, send, reread } = open();
  await Promise.all([press(), press()]);
  expect([send.mock.calls.length, reread.mock.calls.length, shown.busy]).toEqual([1, 1, false]);
  await press();
  expect(send).toHaveBeenCalledTimes(2);
});

it("never pays twice after a lost response: first finds out what has happened", async () => {
  const { press, send } = open(false, false);
  send.mockResolvedValueOnce(LOST);
  const late = vi.fn();
  expect(await press(() => "paid", late)).toEqual(LOST);
  expect(await press()).toBeNull();
  expect([send.mock.calls.length, shown.busy]).toEqual([1, true]);
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect([late.mock.calls.length, shown.busy]).toEqual([1, false]);
  await press();
  expect(send).toHaveBeenCalledTimes(2);
});

it("reports the result at once if it can be read", async () => {
  const { press, send } = open();
  send.mockResolvedValue(LOST);
  expect(await press(() => "paid, by the balance")).toMatchObject({ ok: true });
  expect(await press()).toEqual(LOST);
});

it("reloads nothing after a refusal", async () => {
  const { press, send, reread } = open();
  const data = { message: "economy.errors.insufficient_funds" };
  send.mockResolvedValueOnce({ status: 422, ok: false, data });
  await press();
  expect([reread.mock.calls.length, shown.busy]).toEqual([0, false]);
});
