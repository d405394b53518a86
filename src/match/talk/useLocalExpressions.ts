import { useCallback, useEffect, useRef, useState } from "react";
import { systemClock } from "@/core/clock";
import {
  appendNotice,
  type ExpressionNotice,
  type ExpressionSender,
  type TableExpression,
} from "./expressions";
import { useWhenHidden } from "./useWhenHidden";

export const EXPRESSION_COOLDOWN_MS = 2000;

/** Messages at a table without a server: shown on this device and not stored. */
export function useLocalExpressions(resetKey: unknown) {
  const [notices, setNotices] = useState<readonly ExpressionNotice[]>([]);
  const count = useRef(0);
  const sentAt = useRef(Number.NEGATIVE_INFINITY);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another game starts without messages.
  useEffect(() => {
    setNotices([]);
    sentAt.current = Number.NEGATIVE_INFINITY;
  }, [resetKey]);
  useWhenHidden(() => setNotices([]));

  return {
    notices,
    /**
     * Returns false if the message was not sent: too soon after the last one, or the page is
     * hidden.
     */
    send({ kind, body }: TableExpression, from: ExpressionSender): boolean {
      const at = systemClock.now();
      if (document.hidden || at - sentAt.current < EXPRESSION_COOLDOWN_MS) return false;
      sentAt.current = at;
      count.current += 1;
      const id = `local-${count.current}`;
      setNotices((held) => appendNotice(held, { id, at, kind, body, from }));
      return true;
    },
    dismiss: useCallback(
      (noticeId: string) => setNotices((held) => held.filter(({ id }) => id !== noticeId)),
      [],
    ),
  };
}
