import type { Clock } from "../clock";

const SOON_MS = 2000;
const LONGEST_MS = 15_000;

/** Events of the sockets that one connection opens. */
export interface Attempts {
  began(): void;
  closed(): void;
  connected(): void;
}

/**
 * Reconnects soon after a socket failed to open. The library itself would wait 15 seconds, and
 * twice as long after each further failure.
 */
export function watchAttempts(connectAnew: () => void, clock: Clock): Attempts {
  let underWay = 0;
  let waitMs = SOON_MS;
  let cancel = () => {};
  return {
    began() {
      underWay += 1;
      cancel();
    },
    closed() {
      underWay -= 1;
      if (underWay > 0) return;
      cancel = clock.after(waitMs, connectAnew);
      waitMs = Math.min(2 * waitMs, LONGEST_MS);
    },
    connected() {
      waitMs = SOON_MS;
    },
  };
}
