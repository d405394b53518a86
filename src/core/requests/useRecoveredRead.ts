import { useEffect } from "react";
import { useSessionToken } from "../session/useSession";
import { createReadRecovery, type ReadOutcome } from "./readRecovery";

/**
 * Reads data of the signed-in player into a shared store, and retries until it succeeds. `read`
 * must be the same function in every render.
 */
export function useRecoveredRead(read: () => Promise<ReadOutcome<unknown>>): void {
  const token = useSessionToken();
  useEffect(() => {
    if (token === null) return;
    const recovery = createReadRecovery({
      read,
      receive() {},
      changed() {},
      retryWhileFailed: true,
    });
    recovery.retry();
    return recovery.dispose;
  }, [token, read]);
}
