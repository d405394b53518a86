import { useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { resumeUpdateDecision } from "@/core/update/updateState";

const RELOAD_MS = 15_000;

/** Opens a table again. If its files failed to load, a waiting update is installed first. */
export function useBoardRetry(onRetry: () => void) {
  const [busy, setBusy] = useState(false);
  const [offline, setOffline] = useState(false);

  async function retry(isLost: boolean): Promise<void> {
    if (busy) return;
    lateJourney.use((journey) => journey.retry("table"));
    if (!isLost) return onRetry();
    setBusy(true);
    const decision = await resumeUpdateDecision();
    if (decision === "reloading") {
      setTimeout(setBusy, RELOAD_MS, false);
      return;
    }
    setBusy(false);
    setOffline(decision === "offline");
    onRetry();
  }
  return { retry, busy, offline };
}
