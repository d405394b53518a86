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
  /** A request is running, or its result is still being determined. */
  busy: boolean;
  /**
   * Sends the request. Returns null if nothing was sent, or if another session has started meanwhile.
   * If the response is lost, the data is reloaded. `recall` then returns what the response must have
   * contained, or a falsy value if the request wasn't processed. `late` is called if this is found out
   * only after `write` has returned.
   */
  write(
    send: () => Promise<ApiResult>,
    recall?: () => unknown,
    late?: () => void,
  ): Promise<ApiResult | null>;
}

/**
 * Sends requests that spend or earn gems, one at a time. After each, `reread` reloads the changed data
 * and returns whether it succeeded. After a lost response, `reread` is retried until it succeeds,
 * because the request may have been processed.
 *
 *     const { busy, write } = useEconomyWrite(() => readWalletAnd(inventory.reload));
 *     const result = await write(() => economyApi.consume(id));
 */
export function useEconomyWrite(reread: () => Promise<boolean>): EconomyWrite {
  const owner = useSessionToken();
  const offline = useOffline();
  const [busy, setBusy] = useState(false);
  const [isLost, setLost] = useState(false);
  /** A ref, because a second press can come before the next render. */
  const taken = useRef(false);
  const findOut = useRef(async () => {});

  function hold(held: boolean): void {
    taken.current = held;
    setBusy(held);
  }

  const readAgain = useEffectEvent(reread);
  const settle = useEffectEvent(() => {
    hold(false);
    setLost(false);
    void findOut.current();
  });

  useEffect(() => {
    if (!isLost || offline) return;
    const recovery = createReadRecovery({
      read: async () =>
        (await readAgain()) ? { ok: true, value: null } : { ok: false, status: NO_ANSWER },
      receive: ({ ok }) => ok && settle(),
      changed() {},
      retryWhileFailed: true,
    });
    recovery.retry();
    return recovery.dispose;
  }, [isLost, offline]);

  async function write(
    send: () => Promise<ApiResult>,
    recall: () => unknown = () => null,
    late = () => {},
  ): Promise<ApiResult | null> {
    const isOwn = () => owner !== null && owner === sessionToken.get();
    if (taken.current || offline || isBrowserOffline() || !isOwn()) return null;
    hold(true);
    const result = await send();
    if (!isOwn()) {
      hold(false);
      return null;
    }
    if (!isUnanswered(result)) {
      if (result.ok) void reread().finally(() => hold(false));
      else hold(false);
      return result;
    }
    const isKnown = await within(PATIENCE_MS, reread());
    const data = isKnown ? await recall() : null;
    if (isKnown) hold(false);
    else setLost(true);
    findOut.current = async () => {
      if (await recall()) late();
    };
    return data ? { status: 200, ok: true, data } : result;
  }

  return { busy, write };
}

const NO_ANSWER = 0;
/** A lost answer is reported only after this time, because the result may be known by then. */
const PATIENCE_MS = 3000;

function within(ms: number, read: Promise<boolean>): Promise<boolean> {
  const tooLate = new Promise<boolean>((resolve) => systemClock.after(ms, () => resolve(false)));
  return Promise.race([read, tooLate]);
}

/** Reloads the balance together with other data that a write has changed. */
export async function readWalletAnd(reread: () => Promise<boolean>): Promise<boolean> {
  const [wallet, isRead] = await Promise.all([loadWallet(), reread()]);
  return wallet.ok && isRead;
}
