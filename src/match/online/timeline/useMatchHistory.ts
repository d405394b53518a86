import { useCallback, useEffect, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { fetchMatchHistory, type HeldHistory, withNewest } from "./matchHistory";

export interface MatchHistory {
  /** Null until the first response. */
  held: HeldHistory | null;
  failed: boolean;
  loadingEarlier: boolean;
  reload(): void;
  loadEarlier(): Promise<void>;
}

/** The history of a match. While `open`, it's read again with each new state. */
export function useMatchHistory(matchId: string, seq: number, open: boolean): MatchHistory {
  const [held, setHeld] = useState<HeldHistory | null>(null);
  const [failed, setFailed] = useState(false);
  const [loadingEarlier, setLoadingEarlier] = useState(false);
  const [reads] = useState(createAnswerOrder);

  const reload = useCallback(async () => {
    const isUsable = reads.begin();
    const answer = await fetchMatchHistory(matchId);
    if (!isUsable(answer.ok)) return;
    const page = answer.ok ? answer.data : null;
    setFailed(page === null);
    if (page) setHeld((before) => withNewest(before, page));
  }, [matchId, reads]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: reloads with each new state of the match.
  useEffect(() => {
    if (open) void reload();
  }, [open, seq, reload]);

  async function loadEarlier(): Promise<void> {
    const cursor = held?.cursor ?? null;
    if (cursor === null || loadingEarlier) return;
    setLoadingEarlier(true);
    const answer = await fetchMatchHistory(matchId, { before: cursor });
    setLoadingEarlier(false);
    const page = answer.ok ? answer.data : null;
    if (!page) return setFailed(true);
    setHeld((now) =>
      // Ignore this page if the list has been replaced by a newer one meanwhile.
      now?.cursor === cursor
        ? { ...now, events: [...page.events, ...now.events], cursor: page.cursor }
        : now,
    );
  }

  return { held, failed, loadingEarlier, reload: () => void reload(), loadEarlier };
}
