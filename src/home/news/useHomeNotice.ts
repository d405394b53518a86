import { useEffect, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import { serverNow } from "@/core/connection/serverTime";
import { isRecord } from "@/core/isRecord";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { CACHE_FRESH_MS, getCached, getFresh } from "@/core/requests/readCache";
import type { ApiResult } from "@/core/requests/request";
import {
  type HomeNoticeRecord,
  hasEnded,
  parseHomeNotice,
  storedNotice,
  storeNotice,
} from "./homeNotice";

const NEWS_PATH = "/news";
const READ_EVERY_MS = 60_000;
/** Longer timers fire immediately. */
const MAX_TIMER_MS = 2_147_483_647;

/** Returns the current announcement, or null. */
export function useHomeNotice(): HomeNoticeRecord | null {
  const offline = useOffline();
  const [notice, setNotice] = useState(() => storedNotice());

  useEffect(() => {
    if (offline) return;
    const reads = createAnswerOrder();
    let readAt = systemClock.now();

    async function read(answer: Promise<ApiResult>): Promise<void> {
      const isUsable = reads.begin();
      readAt = systemClock.now();
      const { ok, data } = await answer;
      if (!isUsable(ok) || !ok || !isRecord(data)) return;
      const latest = parseHomeNotice(data.home);
      storeNotice(latest);
      setNotice(latest && !hasEnded(latest) ? latest : null);
    }

    void read(getCached(NEWS_PATH, { auth: false, freshMs: CACHE_FRESH_MS }));
    const stop = onBecomeVisible(() => {
      if (systemClock.now() - readAt >= READ_EVERY_MS)
        void read(getFresh(NEWS_PATH, { auth: false }));
    });
    return () => {
      reads.outdateAll();
      stop();
    };
  }, [offline]);

  useEffect(() => {
    if (!notice?.endsAt) return;
    const left = Math.max(0, Date.parse(notice.endsAt) - serverNow());
    if (left > MAX_TIMER_MS) return;
    const timer = setTimeout(() => setNotice(null), left);
    return () => clearTimeout(timer);
  }, [notice]);

  return notice;
}
