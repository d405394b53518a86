import type { Clock } from "../clock";

const SOON_MS = 2000;
const LONGEST_MS = 15_000;

/** What becomes of the sockets that a connection is tried with. */
export interface Attempts {
  began(): void;
  closed(): void;
  connected(): void;
}

/**
 * Has the connection tried again soon after a socket could not be opened. The library itself waits for 15
 * seconds then, and twice as long after each further one.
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
