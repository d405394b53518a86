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
   * Null when nothing was sent, or when another session has begun meanwhile. `recall` answers what the
   * server must have said, from what was read since, when the write has happened and its answer got lost.
   * If finding out takes long, `late` hears of it.
   */
  write(
    send: () => Promise<ApiResult>,
    recall?: () => unknown,
    late?: () => void,
  ): Promise<ApiResult | null>;
}

/**
 * Writes that move gems or what they buy, one at a time. `reread` reads what they change, and answers
 * whether that came; the next write waits for it. One whose answer got lost may have happened all the
 * same: then it is read as often as it takes.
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
