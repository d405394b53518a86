import type { Clock } from "../clock";

const SOON_MS = 2000;
const MAX_MS = 15_000;
/** On a lost connection, a socket neither opens nor fails. */
const OPENING_LIMIT_MS = 30_000;

/** Events of the sockets that one connection opens. */
export interface Attempts {
  began(): void;
  closed(): void;
  connected(): void;
}

/**
 * Reconnects soon after a socket failed to open. The library itself would wait 15 seconds, and
 * longer after each further failure, up to minutes.
 */
export function watchAttempts(reconnect: () => void, clock: Clock): Attempts {
  let openSockets = 0;
  let waitMs = SOON_MS;
  let cancel = () => {};
  function reconnectAfter(ms: number): void {
    cancel();
    cancel = clock.after(ms, reconnect);
  }
  return {
    began() {
      openSockets += 1;
      reconnectAfter(OPENING_LIMIT_MS);
    },
    closed() {
      openSockets -= 1;
      if (openSockets > 0) return;
      reconnectAfter(waitMs);
      waitMs = Math.min(2 * waitMs, MAX_MS);
    },
    connected() {
      cancel();
      waitMs = SOON_MS;
    },
  };
}
