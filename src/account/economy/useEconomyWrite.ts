import { useEffect, useEffectEvent, useRef, useState } from "react";
import { systemClock } from "@/core/clock";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { createReadRecovery } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { isUnanswered } from "./economyApi";
import { loadWallet } from "./wallet";

export interface EconomyWrite {
  /** Keys of the requests that are running, or whose result is still being determined. */
  busy: readonly string[];
  /** Does nothing while a request with the same key is busy, and without a connection. */
  write(order: EconomyOrder): Promise<void>;
}

export interface EconomyOrder {
  key?: string;
  send(): Promise<ApiResult>;
  /**
   * Called after the data was reloaded because the response got lost. Returns what the response
   * must have contained, false if the request wasn't processed, or null if that isn't known yet.
   */
  recall(): unknown;
  /**
   * Called with the result. If a lost request turns out to have been processed only after its
   * failure was reported, it is called again.
   */
  receive(result: ApiResult): void;
}

/**
 * Sends requests that spend or earn gems. After each, `reread` reloads the changed data and returns
 * whether it succeeded. After a lost response, `reread` is retried until it succeeds, because the
 * request may have been processed. For that, the component must outlive what the request changes:
 * the page, not the button.
 */
export function useEconomyWrite(reread: () => Promise<boolean>): EconomyWrite {
  const owner = useSessionToken();
  const offline = useOffline();
  const [busy, setBusy] = useState<readonly string[]>([]);
  const [lost, setLost] = useState<readonly LostWrite[]>([]);
  /** A ref, because a second press can come before the next render. */
  const taken = useRef(busy);

  function hold(keys: readonly string[]): void {
    taken.current = keys;
    setBusy(keys);
  }
  const release = (key: string) => hold(taken.current.filter((each) => each !== key));

  const readAgain = useEffectEvent(reread);
  const settle = useEffectEvent((found: readonly unknown[]) => {
    setLost([]);
    for (const [index, { key, receive }] of lost.entries()) {
      release(key);
      if (found[index]) receive(processed(found[index]));
    }
  });

  useEffect(() => {
    if (lost.length === 0 || offline) return;
    const recovery = createReadRecovery({
      async read() {
        const found = (await readAgain())
          ? await Promise.all(lost.map(({ recall }) => recall()))
          : [null];
        return found.includes(null) ? { ok: false, status: NO_ANSWER } : { ok: true, value: found };
      },
      receive: (outcome) => outcome.ok && settle(outcome.value),
      changed() {},
      retryWhileFailed: true,
    });
    recovery.retry();
    return recovery.dispose;
  }, [lost, offline]);

  async function write({ key = "", send, recall, receive }: EconomyOrder): Promise<void> {
    const isOwn = () => owner !== null && owner === sessionToken.get();
    const receiveOwn = (result: ApiResult) => isOwn() && receive(result);
    if (taken.current.includes(key) || offline || isBrowserOffline() || !isOwn()) return;
    hold([...taken.current, key]);
    const result = await send();
    if (!isOwn()) {
      release(key);
      return;
    }
    if (!isUnanswered(result)) {
      if (result.ok) void reread().finally(() => release(key));
      else release(key);
      receive(result);
      return;
    }
    const find = async () => ((await reread()) ? recall() : null);
    const found = await within(PATIENCE_MS, find());
    if (found === null) setLost((others) => [...others, { key, recall, receive: receiveOwn }]);
    else release(key);
    receiveOwn(found ? processed(found) : result);
  }

  return { busy, write };
}

interface LostWrite extends Pick<EconomyOrder, "recall"> {
  key: string;
  receive(result: ApiResult): void;
}

const NO_ANSWER = 0;
/** A lost response is reported only after this time, because the result may be known by then. */
const PATIENCE_MS = 3000;

const processed = (data: unknown): ApiResult => ({ status: 200, ok: true, data });

function within(ms: number, search: Promise<unknown>): Promise<unknown> {
  const tooLate = new Promise((resolve) => systemClock.after(ms, () => resolve(null)));
  return Promise.race([search, tooLate]);
}

/** Reloads the balance together with other data that a write has changed. */
export async function readWalletAnd(reread: () => Promise<boolean>): Promise<boolean> {
  const [wallet, isRead] = await Promise.all([loadWallet(), reread()]);
  return wallet.ok && isRead;
}
