import { useEffect, useEffectEvent, useRef, useState } from "react";
import { systemClock } from "@/core/clock";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { createReadRecovery } from "@/core/requests/readRecovery";
import { type ApiResult, NO_ANSWER } from "@/core/requests/request";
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
  const isOffline = useRef(offline);
  useEffect(() => {
    isOffline.current = offline;
  }, [offline]);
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
  useEffect(() => {
    if (lost.length === 0 || offline) return;
    const recovery = createReadRecovery({
      async read() {
        const found = (await readAgain())
          ? await Promise.all(lost.map(({ recall }) => recall()))
          : [null];
        return found.includes(null) ? NO_ANSWER : { ok: true, value: found };
      },
      receive(outcome) {
        if (!outcome.ok) return;
        setLost((all) => all.filter((each) => !lost.includes(each)));
        for (const [index, { settle }] of lost.entries()) settle(outcome.value[index]);
      },
      changed() {},
      retryWhileFailed: true,
    });
    recovery.retry();
    return recovery.dispose;
  }, [lost, offline]);

  async function write({ key = "", send, recall, receive }: EconomyOrder): Promise<void> {
    const isOwn = () => owner !== null && owner === sessionToken.get();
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

    let isReported = false;
    const report = () => {
      isReported = true;
      if (isOwn()) receive(result);
    };
    const cancelReport = systemClock.after(PATIENCE_MS, () => {
      // When the connection returns, `settle` reports what has happened.
      if (!isOffline.current) report();
    });
    function settle(found: unknown): void {
      cancelReport();
      release(key);
      if (found && isOwn()) receive({ status: 200, ok: true, data: found });
      else if (!isReported) report();
    }
    const found = (await reread()) ? await recall() : null;
    if (found === null) setLost((others) => [...others, { recall, settle }]);
    else settle(found);
  }

  return { busy, write };
}

interface LostWrite extends Pick<EconomyOrder, "recall"> {
  /** Called when it is known what `recall` returns. */
  settle(found: unknown): void;
}

/** A lost response is reported only after the quick retries, which may have found the result. */
const PATIENCE_MS = 5000;

/** Reloads the balance together with other data that a write has changed. */
export async function readWalletAnd(reread: () => Promise<boolean>): Promise<boolean> {
  const [wallet, isRead] = await Promise.all([loadWallet(), reread()]);
  return wallet.ok && isRead;
}
