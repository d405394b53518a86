import type { Clock } from "@/core/clock";
import { newHexKey } from "@/core/hexKey";
import type { ApiResult } from "@/core/requests/request";
import type { JourneyAudience, JourneyBatch, JourneyState, JourneyStep } from "./journeyStore";

const MAX_QUEUED = 120;
const MAX_BATCHES = 12;
const BATCH_STEPS = 30;
const MAX_TOLD_LOST = 1000;
const MAX_ATTEMPTS = 3;
const KEPT_MS = 90 * 60_000;

/** Steps that don't fit into the queue are only counted. */
export function queueStep(state: JourneyState, audience: JourneyAudience, step: JourneyStep): void {
  if (state.queue.length < MAX_QUEUED) state.queue.push({ audience, step });
  else state.dropped += 1;
}

/**
 * Packs the queued steps into batches. Drops steps of the other audience, and batches that are too
 * old.
 */
export function packSteps(
  state: JourneyState,
  audience: JourneyAudience,
  now: number,
  isSending: (batch: JourneyBatch) => boolean,
): void {
  const isKept = (batch: JourneyBatch) =>
    isSending(batch) || (batch.audience === audience && now - batch.at <= KEPT_MS);
  lose(
    state,
    state.outbox.filter((batch) => !isKept(batch)),
  );
  state.outbox = state.outbox.filter(isKept);

  const steps = state.queue.filter((entry) => entry.audience === audience).map(({ step }) => step);
  state.dropped += state.queue.length - steps.length;
  state.queue = [];
  if (state.dropped > 0) {
    steps.push({ e: "dropped", n: Math.min(MAX_TOLD_LOST, state.dropped) });
    state.dropped = 0;
  }
  for (let at = 0; at < steps.length; at += BATCH_STEPS) {
    const events = steps.slice(at, at + BATCH_STEPS);
    state.outbox.push({ batch: newHexKey(), audience, events, attempts: 0, at: now });
  }
  lose(state, state.outbox.splice(0, Math.max(0, state.outbox.length - MAX_BATCHES)));
}

/** Removes a batch after its response, unless it may be sent again. */
export function settleBatch(
  state: JourneyState,
  id: string,
  { ok, status }: Pick<ApiResult, "ok" | "status">,
  audience: JourneyAudience,
): void {
  const batch = state.outbox.find((each) => each.batch === id);
  if (!batch) return;
  batch.attempts += 1;
  const isRefused = status >= 400 && status < 500 && status !== 429;
  const again = !ok && !isRefused && batch.attempts < MAX_ATTEMPTS && batch.audience === audience;
  if (again) return;
  state.outbox = state.outbox.filter((each) => each !== batch);
  if (!ok) lose(state, [batch]);
}

function lose(state: JourneyState, batches: readonly JourneyBatch[]): void {
  for (const { events } of batches) state.dropped += events.length;
}

const MAX_STEP_S = 900;

/** Measures how long the player spends in each phase while the application is visible. */
export function createPhaseTimes(clock: Clock) {
  const spent = new Map<string, number>();
  let phase = "browse";
  let mode: string | undefined;
  let since: number | null = clock.now();

  function mark(): void {
    const now = clock.now();
    const key = `${phase}|${mode ?? ""}`;
    if (since !== null) spent.set(key, (spent.get(key) ?? 0) + now - since);
    if (since !== null) since = now;
  }

  return {
    get phase() {
      return phase;
    },
    enter(next: string, nextMode?: string): void {
      mark();
      [phase, mode] = [next, nextMode];
    },
    setActive(active: boolean): void {
      mark();
      since = active ? clock.now() : null;
    },
    /** The longest time that hasn't been taken yet, in milliseconds. */
    longest(): number {
      mark();
      return Math.max(0, ...spent.values());
    },
    /** Returns the whole seconds as steps, and keeps the rest. */
    take(): JourneyStep[] {
      mark();
      const steps: JourneyStep[] = [];
      for (const [key, ms] of spent) {
        const [p = "", m] = key.split("|");
        let seconds = Math.floor(ms / 1000);
        spent.set(key, ms - seconds * 1000);
        for (; seconds > 0; seconds -= MAX_STEP_S) {
          const n = Math.min(MAX_STEP_S, seconds);
          steps.push({ e: "time", p, ...(m && { m }), n });
        }
      }
      return steps;
    },
  };
}
