import { useEffect, useRef, useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { resumeUpdateDecision } from "@/core/update/updateState";

const RELOAD_MS = 15_000;

/** Tries a table again whose files did not arrive; a newer build that waits goes first. */
export function useBoardRetry(onRetry: () => void) {
  const [busy, setBusy] = useState(false);
  const [offline, setOffline] = useState(false);
  const latest = useRef<(() => void) | null>(null);
  useEffect(() => {
    latest.current = onRetry;
    return () => {
      latest.current = null;
    };
  });

  async function retry(): Promise<void> {
    if (busy) return;
    setBusy(true);
    lateJourney.use((journey) => journey.retry("table"));
    const decision = await resumeUpdateDecision();
    if (decision === "reloading") {
      setTimeout(() => latest.current && setBusy(false), RELOAD_MS);
      return;
    }
    if (!latest.current) return;
    setBusy(false);
    setOffline(decision === "offline");
    latest.current();
  }
  return { retry, busy, offline };
}
