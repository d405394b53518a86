import { unlessHidden } from "../appActivity";
import type { Clock } from "../clock";
import type { Store } from "../store";

const QUIET_MS = 6000;
const ANSWER_MS = 5000;

/**
 * A connection can die without being closed, and the library notices that only after half a minute.
 * So after a few quiet seconds a ping is sent. Without an answer, screens start polling long before
 * the connection is replaced.
 */
export interface SilenceWatch {
  /** Call this when the connection opens, and on every message. */
  heard(): void;
  stop(): void;
}

/** Sets `silent` to true if `ping` gets no answer. */
export function watchSilence(
  silent: Pick<Store<boolean>, "set">,
  ping: () => void,
  clock: Clock,
): SilenceWatch {
  let cancel = () => {};

  const pingNow = unlessHidden(() => {
    cancel();
    cancel = clock.after(ANSWER_MS, () => silent.set(true));
    ping();
  });
  function wait(): void {
    cancel = clock.after(QUIET_MS, () => {
      wait();
      pingNow();
    });
  }
  function stop(): void {
    cancel();
    silent.set(false);
  }

  return {
    heard() {
      stop();
      wait();
    },
    stop,
  };
}
