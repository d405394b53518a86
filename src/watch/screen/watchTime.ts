import type { subscribeAppActive } from "@/core/appActivity";
import type { Clock } from "@/core/clock";

const STAY_MS = 15_000;

interface WatchTimeNews {
  /** Called when the visitor has watched long enough to count as a spectator. */
  stayed(): void;
  /** Called at the end, with the total time. */
  total(ms: number): void;
}

/** Measures how long the match was visible. Returns a function that stops. */
export function countWatchTime(
  { stayed, total }: WatchTimeNews,
  { clock, watchActivity }: { clock: Clock; watchActivity: typeof subscribeAppActive },
): () => void {
  let counted = 0;
  let since: number | null = null;
  let isReported = false;
  let cancel = () => {};

  const time = () => counted + (since === null ? 0 : clock.now() - since);
  function wait(): void {
    cancel = clock.after(STAY_MS - time(), () => {
      if (time() < STAY_MS) return wait();
      isReported = true;
      stayed();
    });
  }
  const stop = watchActivity((active) => {
    cancel();
    counted = time();
    since = active ? clock.now() : null;
    if (active && !isReported) wait();
  });

  return () => {
    stop();
    cancel();
    total(time());
  };
}
