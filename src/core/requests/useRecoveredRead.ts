import { useEffect } from "react";
import { useSessionToken } from "../session/useSession";
import { createReadRecovery, type ReadOutcome } from "./readRecovery";

/** Reads something of the signed-in player's that stores share, again and again until it is there. */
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
