import type { Clock } from "../clock";

const SOON_MS = 2000;
const MAX_MS = 15_000;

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
export function watchAttempts(reconnect: () => void, clock: Clock): Attempts {
  let openSockets = 0;
  let waitMs = SOON_MS;
  let cancel = () => {};
  return {
    began() {
      openSockets += 1;
      cancel();
    },
    closed() {
      openSockets -= 1;
      if (openSockets > 0) return;
      cancel = clock.after(waitMs, reconnect);
      waitMs = Math.min(2 * waitMs, MAX_MS);
    },
    connected() {
      waitMs = SOON_MS;
    },
  };
}
