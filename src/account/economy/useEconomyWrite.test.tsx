// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { type EconomyOrder, type EconomyWrite, useEconomyWrite } from "./useEconomyWrite";

beforeEach(() => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The hook delays its report of a lost response and spaces out its retries, so time stands still
  // here until a test advances it.
  vi.useFakeTimers();
  // Without a session token, `write` returns before it sends anything.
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
  // Each call uses up one listed result; `??` keeps a listed false and yields true only once the
  // list is empty.
  const reread = vi.fn(async () => reads.shift() ?? true);
  const root = createRoot(document.createElement("div"));
  act(() => root.render(<Button reread={reread} />));
  const send = vi.fn(async () => PAID);
  /** Presses several buttons at once. Each has a list of reported results, which can grow later. */
  async function press(...buttons: Partial<Pick<EconomyOrder, "key" | "recall">>[]) {
    const results = buttons.map((): ApiResult[] => []);
    await act(async () => {
      // The writes start in one go, before React renders again, so they share one `shown` whose
      // `busy` is still the old list.
      const writes = buttons.map((button, index) =>
        shown.write({
          send,
          recall: () => false,
          receive: (result) => void results[index]!.push(result),
          ...button,
        }),
      );
      await Promise.all(writes);
    });
    return results;
  }
  return { press, send, reread };
}

const LOST: ApiResult = { status: 0, ok: false, data: null };
const PAID: ApiResult = { status: 200, ok: true, data: "paid" };

it("sends only one of two quick presses, and accepts the next after reloading", async () => {
  const { press, send, reread } = open();
  await press({}, {});
  // Both presses use the default key "", so the second finds it taken. The key is free again once
  // the reload ends, which lets the next press send.
  expect([send.mock.calls.length, reread.mock.calls.length, shown.busy]).toEqual([1, 1, []]);
  await press({});
  expect(send).toHaveBeenCalledTimes(2);
});

it("never pays twice after a lost response: first finds out what has happened", async () => {
  // `write` uses up the first failed reload, the retries use up the others. After 5000 ms the
  // failure is reported, but the key stays busy. The fifth reload succeeds, `recall` returns
  // "paid", and `receive` is called a second time.
  const { press, send } = open(false, false, false, false);
  send.mockResolvedValueOnce(LOST);
  const results = await press({ recall: () => "paid" });
  await act(() => vi.advanceTimersByTimeAsync(5000));
  expect(results).toEqual([[LOST]]);
  expect(await press({})).toEqual([[]]);
  expect([send.mock.calls.length, shown.busy]).toEqual([1, [""]]);
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect([results, shown.busy]).toEqual([[[LOST, PAID]], []]);
  await press({});
  expect(send).toHaveBeenCalledTimes(2);
});

it("finds out about each of several requests whose responses got lost", async () => {
  const { press, send } = open(false, false, false);
  send.mockResolvedValue(LOST);
  // One null leaves the whole round undecided, also for b and c, so nothing is settled until every
  // `recall` has an answer. b's false then reports its lost response before the 5000 ms are over.
  const unknownAtFirst = vi.fn((): unknown => "paid").mockReturnValueOnce(null);
  const results = await press(
    { key: "a", recall: unknownAtFirst },
    { key: "b" },
    { key: "c", recall: () => "paid" },
  );
  expect([results, shown.busy]).toEqual([
    [[], [], []],
    ["a", "b", "c"],
  ]);
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect([results, shown.busy]).toEqual([[[PAID], [LOST], [PAID]], []]);
});

it("reports nothing while the connection is down, then what has happened", async () => {
  const { press, send } = open(false, false);
  send.mockResolvedValueOnce(LOST);
  const results = await press({ recall: () => "paid" });
  const online = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  act(() => void window.dispatchEvent(new Event("offline")));
  // Longer than the 5000 ms delay, whose callback reports nothing while the hook is offline.
  await act(() => vi.advanceTimersByTimeAsync(20_000));
  expect(results).toEqual([[]]);
  online.mockRestore();
  await act(async () => void window.dispatchEvent(new Event("online")));
  expect(results).toEqual([[PAID]]);
});

it("reports the result at once if it can be read", async () => {
  const { press, send } = open();
  // The first reload succeeds, so `write` asks `recall` itself: "paid" becomes a success, while
  // false reports the lost response.
  send.mockResolvedValue(LOST);
  expect(await press({ recall: () => "paid" })).toEqual([[PAID]]);
  expect(await press({})).toEqual([[LOST]]);
});

it("reloads nothing after a refusal", async () => {
  const { press, send, reread } = open();
  const data = { message: "economy.errors.insufficient_funds" };
  // A refusal is an answer, so the key is released directly, without a reload or a `recall`.
  send.mockResolvedValueOnce({ status: 422, ok: false, data });
  await press({});
  expect([reread.mock.calls.length, shown.busy]).toEqual([0, []]);
});
