/*
 * Checks the wallet store with requests answered by hand, then the pure functions that calculate
 * and format amounts. The store tests start loads, answer them by index and compare the state
 * afterwards. The token can change while a load is waiting.
 */
import { expect, test } from "vitest";
import type { ApiResult } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import { canAfford, dailyStep, signedAmount } from "./economyFigures";
import { createWalletStore } from "./wallet";

const answer = (gem: number): ApiResult => ({
  status: 200,
  ok: true,
  data: { wallet: { balances: { gem } } },
});

function open() {
  let held: string | null = "1|a";
  const tokens = createListeners<string | null>();
  const reads: ((result: ApiResult) => void)[] = [];
  const store = createWalletStore({
    token: { get: () => held, subscribe: tokens.add },
    read: () => new Promise((resolve) => reads.push(resolve)),
  });
  const setToken = (token: string | null) => {
    // Set before notifying, so that a listener that reads the token gets the new one.
    held = token;
    tokens.notify(token);
  };
  return { ...store, reads, setToken };
}

test("the read that started last wins, and a failure keeps the balances", async () => {
  const { state, load, reads } = open();
  const loads = [load(), load()];
  reads[1]!(answer(30));
  // The first load is answered last. Its 50 must not replace the 30 of the later load.
  reads[0]!(answer(50));
  await Promise.all(loads);
  expect(state.get()).toEqual({ wallet: { balances: { gem: 30 } }, failed: false });

  const failing = load();
  reads[2]!({ status: 0, ok: false, data: null });
  await failing;
  expect(state.get()).toEqual({ wallet: { balances: { gem: 30 } }, failed: true });
});

test("accepts a wallet without gems, whose balances can be an empty list", async () => {
  const { state, load, reads } = open();
  const loaded = load();
  reads[0]!({ status: 200, ok: true, data: { wallet: { balances: [] } } });
  await loaded;
  expect(state.get()).toEqual({ wallet: { balances: {} }, failed: false });
});

test("signing out clears the wallet at once, even during a read", async () => {
  const { state, load, reads, setToken } = open();
  const first = load();
  reads[0]!(answer(30));
  await first;
  const late = load();
  setToken(null);
  expect(state.get().wallet).toBeNull();
  // This answer belongs to the session that was signed out, and must not bring the wallet back.
  reads[1]!(answer(30));
  await late;
  expect(state.get().wallet).toBeNull();
});

test.each([
  [20, 20, true],
  [19, 20, false],
  [-1, 0, false],
])("a balance of %i and a price of %i", (gem, paid, affordable) => {
  expect(canAfford({ balances: { gem } }, { currency: "gem", paid })).toBe(affordable);
});

// The step is limited to 1 through 7: seven claimed and none today would give 8, which becomes 7,
// while none claimed but today claimed gives 0, which becomes 1.
test.each([
  [7, false, 7],
  [0, true, 1],
  [2, false, 3],
  [2, true, 2],
])("with %i claimed and today claimed %s, today is step %i", (claimed, claimedToday, step) => {
  // Only the number of rewards matters here, so they can be empty objects.
  const week = { claimed, rewards: Array(7).fill({}) };
  expect(dailyStep({ week, claimedToday })).toEqual({ step, total: 7 });
});

test("formats a loss with the typographic minus", () => {
  // The formatter gets 5 rather than -5, so the sign comes only from `signedAmount` and the digit
  // from the locale.
  expect(signedAmount(new Intl.NumberFormat("fa-IR"), -5)).toBe("−۵");
});
