import type { Clock } from "../clock";
import { createStore, patchStore, type Store } from "../store";

/** The purpose of a probe, which is sent to the server. */
export type ProbeMode = "suspect" | "confirm" | "recover";

export interface Reachability {
  offline: boolean;
  probing: boolean;
}

export interface ProbeWorld {
  clock: Clock;
  /** Resolves on any HTTP response, and rejects if there is none. */
  reach(mode: ProbeMode, signal: AbortSignal): Promise<unknown>;
  browserOnline(): boolean;
  visible(): boolean;
  raiseReachable(): void;
}

/** Finds out whether the server can be reached. The browser only knows about the local network. */
export interface ConnectivityProbe {
  state: Pick<Store<Reachability>, "get" | "subscribe">;
  /** Probes now and restarts the retry schedule. */
  retry(): void;
  /** Call these when the event happens. */
  browserCameOnline(): void;
  browserWentOffline(): void;
  serverAnswered(): void;
  requestFailed(): void;
  becameVisible(): void;
  /** Cancels the running probe and the next one. A later event starts probing again. */
  stop(): void;
}

const PROBE_TIMEOUT_MS = 8000;
const SETTLE_MS = 600;
const FAILURES_UNTIL_OFFLINE = 2;
const CONFIRM_MS = 3000;
const RECOVER_DELAYS_MS = [1000, 3000, 5000, 10_000, 20_000];
const RECOVER_LAST_MS = 30_000;

export function createConnectivityProbe(world: ProbeWorld): ConnectivityProbe {
  const { clock, browserOnline, visible } = world;
  const state = createStore<Reachability>({ offline: !browserOnline(), probing: false });
  let failures = 0;
  let step = 0;
  let running: AbortController | null = null;
  let cancelNext = () => {};

  const show = (change: Partial<Reachability>) => patchStore(state, change);

  /** Discards the running probe, because newer information has arrived. */
  function startOver(): void {
    running?.abort();
    running = null;
    cancelNext();
    failures = 0;
    step = 0;
    show({ probing: false });
  }

  async function probe(): Promise<void> {
    if (running) return;
    cancelNext();
    const mine = new AbortController();
    running = mine;
    const { offline } = state.get();
    show({ probing: true });

    const reached = await answers(offline ? "recover" : failures > 0 ? "confirm" : "suspect", mine);
    if (running === mine && !reached)
      await new Promise<void>((done) => clock.after(SETTLE_MS, done));
    if (running !== mine) return;
    running = null;

    failures = reached ? 0 : failures + 1;
    const lost = !reached && (offline || failures >= FAILURES_UNTIL_OFFLINE);
    if (lost) failures = 0;
    show({ probing: false, offline: lost });
    if (reached) world.raiseReachable();
    planNext();
  }

  async function answers(mode: ProbeMode, probe: AbortController): Promise<boolean> {
    const disarm = clock.after(PROBE_TIMEOUT_MS, () => probe.abort());
    try {
      await world.reach(mode, probe.signal);
      return true;
    } catch {
      return false;
    } finally {
      disarm();
    }
  }

  function planNext(): void {
    cancelNext();
    if (running) return;
    if (state.get().offline) planRecovery();
    else if (failures > 0) cancelNext = clock.after(CONFIRM_MS, confirm);
  }

  function planRecovery(): void {
    if (!browserOnline() || !visible()) return;
    cancelNext = clock.after(RECOVER_DELAYS_MS[step] ?? RECOVER_LAST_MS, () => {
      if (!browserOnline() || !visible()) return;
      step += 1;
      void probe();
    });
  }

  function confirm(): void {
    // A request can fail because the phone suspends the network of a hidden page, so it doesn't
    // count.
    if (visible()) void probe();
    else failures = 0;
  }

  return {
    state,
    retry() {
      step = 0;
      void probe();
    },
    browserCameOnline() {
      startOver();
      void probe();
    },
    browserWentOffline() {
      startOver();
      show({ offline: true });
    },
    serverAnswered() {
      if (!browserOnline()) return;
      startOver();
      if (!state.get().offline) return;
      // Tells the server that this client is back. The response isn't needed.
      world.reach("recover", new AbortController().signal).catch(() => {});
      show({ offline: false });
    },
    requestFailed() {
      if (!state.get().offline && failures === 0 && visible()) void probe();
    },
    becameVisible() {
      if (!state.get().offline) return;
      step = 0;
      planNext();
    },
    stop: startOver,
  };
}
