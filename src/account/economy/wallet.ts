/*
 * Keeps the signed-in player's balances in one store and loads them from the server. `load`
 * requests the wallet, checks its shape, and changes the store only if the answer order still
 * accepts the answer; the caller gets the outcome in either case. A change of the session token
 * outdates running requests and empties the store, so one player's balances don't appear under the
 * next.
 */
import { either, fields, isAnything, isNumber, listOf } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { fieldsOf, lenientReader, or, type Reader, strictReader } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { getCached, getFresh } from "@/core/requests/readCache";
import type { ReadOutcome } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore } from "@/core/store";
import type { Wallet } from "./economyFigures";

export interface WalletState {
  wallet: Wallet | null;
  /** The last request failed; earlier balances are kept. */
  failed: boolean;
}

const WALLET_PATH = "/economy/wallet";

const store = createWalletStore({
  token: sessionToken,
  read: (share) => (share ? getCached(WALLET_PATH) : getFresh(WALLET_PATH)),
});

/** The signed-in player's balances, shared by all screens. */
export const walletStore = store.state;

/** Reloads the balances. With `share`, joins a running request. */
export const loadWallet = store.load;

export function createWalletStore(world: {
  token: Pick<typeof sessionToken, "get" | "subscribe">;
  read(share: boolean): Promise<ApiResult>;
}) {
  const empty: WalletState = { wallet: null, failed: false };
  const state = createStore(empty);
  const reads = createAnswerOrder();

  world.token.subscribe(() => {
    reads.outdateAll();
    state.set(empty);
  });

  return {
    state,
    async load({ share = false } = {}): Promise<ReadOutcome<Wallet>> {
      if (world.token.get() === null) return { ok: false, status: 401 };
      // Registered before the request starts, so that an answer overtaken by a newer one can be
      // recognised when it arrives.
      const isUsable = reads.begin();
      const result = await world.read(share);
      const wallet = result.ok ? readWallet(result.data) : null;
      if (isUsable(wallet !== null)) {
        patchStore(state, wallet ? { wallet, failed: false } : { failed: true });
      }
      if (wallet) return { ok: true, value: wallet };
      // An ok answer whose wallet can't be read is a failure too, with status 0: a 200 becomes 0,
      // while a 403 stays 403.
      return { ...result, ok: false, status: result.ok ? 0 : result.status };
    },
  };
}

/** Some servers encode an empty record as an empty list. */
const isEmptyList = listOf(isAnything, 0);

/**
 * Without usable `balances` the whole wallet reads as null, but a missing `gem` or `weekly`
 * doesn't spoil the rest.
 */
const readRecord: Reader<Wallet | null> = strictReader(
  { balances: either(isRecord, isEmptyList) },
  {
    balances: lenientReader({ gem: or(isNumber, undefined) }),
    weekly: or(fields({ remaining: isNumber, cap: isNumber }), undefined),
  },
);
const readWallet = (data: unknown) => readRecord(fieldsOf(data).wallet);
