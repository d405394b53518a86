import { useEffect, useEffectEvent, useRef, useState } from "react";
import { isBrowserOffline, useOffline } from "@/core/connection/connectivityContext";
import { createReadRecovery, isRetryable, type ReadOutcome } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { isUnanswered } from "./economyApi";
import { loadWallet } from "./wallet";

export interface EconomyWrite {
  /** A write runs, or it is still to be found out what became of it. */
  busy: boolean;
  /** Null when nothing was sent, or when another session has begun meanwhile. */
  write(send: () => Promise<ApiResult>): Promise<ApiResult | null>;
}

/**
 * Writes that move gems or what they buy, one at a time. One whose answer got lost may have happened
 * all the same: the wallet and what `reread` reads are read anew, as often as it takes, before the next
 * write can begin. Then `known` is called.
 *
 *     const { busy, write } = useEconomyWrite(inventory.reload);
 *     const result = await write(() => economyApi.consume(id));
 */
export function useEconomyWrite(
  reread: () => Promise<boolean>,
  known: () => void = () => {},
): EconomyWrite {
  const owner = useSessionToken();
  const offline = useOffline();
  const [busy, setBusy] = useState(false);
  const [unknown, setUnknown] = useState(false);
  /** Two presses may come before the first one shows. */
  const taken = useRef(false);

  function release(): void {
    taken.current = false;
    setBusy(false);
    setUnknown(false);
  }

  const readAll = useEffectEvent(async (): Promise<ReadOutcome<null>> => {
    const [wallet, isRead] = await Promise.all([loadWallet(), reread()]);
    if (!wallet.ok) return wallet;
    return isRead ? { ok: true, value: null } : { ok: false, status: 0 };
  });
  const settle = useEffectEvent((outcome: ReadOutcome<null>) => {
    if (!outcome.ok && isRetryable(outcome.status)) return;
    release();
    if (outcome.ok) known();
  });

  useEffect(() => {
    if (!unknown || offline) return;
    const recovery = createReadRecovery({
      read: () => readAll(),
      receive: (outcome) => settle(outcome),
      changed() {},
      retryWhileFailed: true,
    });
    recovery.retry();
    return recovery.dispose;
  }, [unknown, offline]);

  async function write(send: () => Promise<ApiResult>): Promise<ApiResult | null> {
    const isOwn = () => owner !== null && owner === sessionToken.get();
    if (taken.current || offline || isBrowserOffline() || !isOwn()) return null;
    taken.current = true;
    setBusy(true);
    const result = await send();
    if (!isOwn()) {
      release();
      return null;
    }
    if (isUnanswered(result)) setUnknown(true);
    else release();
    return result;
  }

  return { busy, write };
}
