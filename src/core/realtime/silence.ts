import { unlessHidden } from "../appActivity";
import type { Clock } from "../clock";
import type { Store } from "../store";

const QUIET_MS = 6000;
const ANSWER_MS = 5000;

/**
 * A connection can die without a word, which its own limits notice after half a minute. So one that
 * has been quiet for a while is asked, and what it fails to tell is read long before it is replaced.
 */
export interface SilenceWatch {
  /** The connection is open, or said something. */
  heard(): void;
  stop(): void;
}

/** `silent` learns that it was asked, and nothing came. */
export function watchSilence(
  silent: Pick<Store<boolean>, "set">,
  ask: () => void,
  clock: Clock,
): SilenceWatch {
  let cancel = () => {};

  const askNow = unlessHidden(() => {
    cancel();
    cancel = clock.after(ANSWER_MS, () => silent.set(true));
    ask();
  });
  function wait(): void {
    cancel = clock.after(QUIET_MS, () => {
      wait();
      askNow();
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
