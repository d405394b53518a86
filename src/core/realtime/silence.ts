import { unlessHidden } from "../appActivity";
import type { Clock } from "../clock";
import { createStore, type Store } from "../store";

const QUIET_MS = 8000;
const ANSWER_MS = 5000;

/**
 * A connection can die without a word, which its own limits notice after half a minute. So one that
 * has been quiet for a while is asked, and what it fails to tell is read long before it is replaced.
 */
export interface SilenceWatch {
  /** It was asked, and nothing came. */
  silent: Pick<Store<boolean>, "get" | "subscribe">;
  /** The connection is open, or said something. */
  heard(): void;
  stop(): void;
}

export function watchSilence(ask: () => void, clock: Clock): SilenceWatch {
  const silent = createStore(false);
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
    silent,
    heard() {
      stop();
      wait();
    },
    stop,
  };
}
