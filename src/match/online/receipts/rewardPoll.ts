import type { Clock } from "@/core/clock";
import { createStore, patchStore, type Store } from "@/core/store";

export interface RewardFetch<T> {
  kind: "pending" | "ready" | "none" | "unavailable" | "failed";
  value: T | null;
}

export interface RewardPollState<T> {
  result: T | null;
  pending: boolean;
  busy: boolean;
  failed: boolean;
  unavailable: boolean;
  /** Polling has ended without a final response. */
  exhausted: boolean;
}

export interface RewardPoll<T> {
  view: Store<RewardPollState<T>>;
  /** Polls at once and for another minute, unless there is a final response. */
  wake(): void;
  /** Pauses polling until `wake` is called. */
  rest(): void;
  stop(): void;
}

export const NOT_ASKED = {
  result: null,
  pending: false,
  busy: false,
  failed: false,
  unavailable: false,
  exhausted: false,
} as const satisfies RewardPollState<never>;

export const NOT_ANSWERED = { ...NOT_ASKED, pending: true } as const;

const WINDOW_MS = 60_000;
const FIRST_WAIT_MS = 1000;
const MAX_WAIT_MS = 5000;

/**
 * Polls for something that the server is still calculating: for one minute, at growing intervals.
 */
export function startRewardPoll<T>(world: {
  read(): Promise<RewardFetch<T>>;
  /** False while the page is hidden or offline. */
  mayRead(): boolean;
  clock: Clock;
}): RewardPoll<T> {
  const { clock } = world;
  const view = createStore<RewardPollState<T>>(NOT_ANSWERED);
  let deadline = 0;
  let attempt = 0;
  let stopped = false;
  let cancel = () => {};

  async function read(): Promise<void> {
    const { pending, busy } = view.get();
    if (stopped || busy || !pending || !world.mayRead()) return;
    patchStore(view, { busy: true, exhausted: false });
    const { kind, value } = await world.read();
    if (stopped) return;
    const left = deadline - clock.now();
    const again = kind === "pending" && left > 0;
    view.set({
      result: value,
      pending: kind === "pending" || kind === "failed",
      busy: false,
      failed: kind === "failed",
      unavailable: kind === "unavailable",
      exhausted: kind === "pending" && !again,
    });
    if (!again) return;
    cancel();
    const wait = Math.min(MAX_WAIT_MS, FIRST_WAIT_MS * 2 ** attempt, left);
    attempt += 1;
    cancel = clock.after(wait, () => void read());
  }

  function wake(): void {
    if (!view.get().pending) return;
    cancel();
    deadline = clock.now() + WINDOW_MS;
    attempt = 0;
    void read();
  }

  wake();
  return {
    view,
    wake,
    rest: () => cancel(),
    stop() {
      stopped = true;
      cancel();
    },
  };
}
