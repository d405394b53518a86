import { type Clock, systemClock } from "@/core/clock";
import type {
  IntentAnswer,
  SoloLifecycle,
  SoloSimulation,
  StateMeta,
  Unsubscribe,
} from "../contract";
import type { GameMove } from "../rules/state";
import type { SoloSession } from "./soloGame";

/** Runs one solo session: handles intents, time and pauses, and decides when to save. */
export interface SoloHost {
  lifecycle: SoloLifecycle;
  /** Only for continuous sessions. */
  simulation?: SoloSimulation;
  /** The resulting state is delivered shortly after this call, never during it. */
  sendIntent(intent: GameMove, commandSeq: number): IntentAnswer;
  onState(listener: StateListener): Unsubscribe;
  /** Stops the run for good, because the saved run is no longer this one. */
  block(): void;
  dispose(): void;
}

type StateListener = (state: unknown, meta: StateMeta) => void;

const FRAME_MS = 20;
const STEP_SECONDS = 1 / 120;
const MAX_STEPS = 12;
/** Limits the time for catching up, so that one slow frame doesn't make the next one slow too. */
const CATCH_UP_MS = 5;
/** Time beyond this is dropped: after a slow frame, the game slows down instead of jumping. */
const MAX_BACKLOG_SECONDS = 0.1;
const SAVE_SECONDS = 2;
const PUSH_SECONDS = 0.25;
/** The sum of many steps is never exact. */
const ROUNDING = 1e-9;

/** Reports play time from before the pause, so it is also accepted during a pause. */
const TIME_INTENT = "time";

export function createSoloHost(
  session: SoloSession,
  save: () => void,
  onPaused: (paused: boolean) => void,
  clock: Clock = systemClock,
): SoloHost {
  if (session.advance && !session.cancelInput) {
    throw new Error("Continuous Solo requires input cancellation");
  }
  const continuous = session.advance !== undefined;
  const stateListeners = new Set<StateListener>();
  const pauseListeners = new Set<(paused: boolean) => void>();
  let alive = true;
  let blocked = false;
  let paused = continuous;
  let seq = 0;
  let backlog = 0;
  let sinceSave = 0;
  let sincePush = 0;
  let completed = isCompleted();
  /** Cancels the save that is scheduled for after this frame. */
  let cancelSave: (() => void) | null = null;

  function isCompleted(): boolean {
    return session.completed?.() === true;
  }

  /** False in menus and after the end of a run. */
  function isUnderWay(): boolean {
    return session.canResume?.() ?? !isCompleted();
  }

  /** True if the run was completed, or started again, since the last call. */
  function completionChanged(): boolean {
    const before = completed;
    completed = isCompleted();
    return completed !== before;
  }

  function push(answers?: number): void {
    const state = session.state();
    const meta = { ...metaOf(seq), ...(answers !== undefined && { answers }) };
    queueMicrotask(() => {
      if (!alive) return;
      for (const listener of stateListeners) listener(state, meta);
    });
  }

  function checkpoint(): void {
    cancelSave?.();
    cancelSave = null;
    if (!alive || blocked) return;
    sinceSave = 0;
    save();
  }

  /** Saving takes longer than a frame, so it is postponed. `dispose` saves at once. */
  function checkpointAfterFrame(waitMs = 0): void {
    sinceSave = 0;
    cancelSave ??= clock.after(waitMs, checkpoint);
  }

  function halt(next: boolean): void {
    session.cancelInput?.();
    backlog = 0;
    paused = next;
  }

  function notifyPaused(): void {
    onPaused(paused);
    for (const listener of pauseListeners) listener(paused);
    push();
  }

  const lifecycle: SoloLifecycle = {
    paused: () => paused || blocked || !alive,
    pause() {
      if (!alive || blocked) return;
      halt(true);
      checkpoint();
      // If saving failed, `block` has already told the listeners.
      if (!blocked) notifyPaused();
    },
    resume() {
      if (!alive || blocked) return;
      halt(false);
      notifyPaused();
    },
    checkpoint,
    onPause(listener) {
      pauseListeners.add(listener);
      listener(lifecycle.paused());
      return () => void pauseListeners.delete(listener);
    },
  };

  function advance(elapsedMs: number): unknown {
    const isTime = elapsedMs >= 0 && elapsedMs < Infinity;
    if (lifecycle.paused() || !isTime || !isUnderWay()) return session.state();
    backlog = Math.min(backlog + elapsedMs / 1000, MAX_BACKLOG_SECONDS);
    const latest = clock.now() + CATCH_UP_MS;
    let hasEnded = false;
    for (let steps = 0; steps < MAX_STEPS && backlog + ROUNDING >= STEP_SECONDS; steps++) {
      if (hasEnded || (steps > 0 && clock.now() >= latest)) break;
      session.advance?.(STEP_SECONDS);
      backlog -= STEP_SECONDS;
      sinceSave += STEP_SECONDS;
      sincePush += STEP_SECONDS;
      hasEnded = !isUnderWay();
    }
    if (hasEnded) backlog = 0;
    completed = isCompleted();
    if (hasEnded || sinceSave + ROUNDING >= SAVE_SECONDS) checkpointAfterFrame();
    if (hasEnded || sincePush + ROUNDING >= PUSH_SECONDS) {
      sincePush = Math.max(0, sincePush - PUSH_SECONDS);
      seq += 1;
      push();
    }
    return session.state();
  }

  const simulation: SoloSimulation = {
    ...lifecycle,
    advance,
    ahead: () => Math.min(Math.max(backlog, 0), STEP_SECONDS),
    isRunning: () => !lifecycle.paused() && isUnderWay(),
    control(intent) {
      if (lifecycle.paused()) return false;
      session.dispatch(intent);
      return true;
    },
  };

  return {
    lifecycle,
    ...(continuous && { simulation }),
    sendIntent(intent, commandSeq) {
      if (!alive || blocked || (paused && intent.type !== TIME_INTENT)) return "refused";
      session.dispatch(intent);
      seq += 1;
      // A hidden page may never become visible again.
      if (completionChanged() || globalThis.document?.hidden) checkpoint();
      else if (!continuous) checkpointAfterFrame(FRAME_MS);
      push(commandSeq);
      return "accepted";
    },
    onState(listener) {
      stateListeners.add(listener);
      queueMicrotask(() => {
        if (alive && stateListeners.has(listener)) listener(session.state(), metaOf(seq));
      });
      return () => void stateListeners.delete(listener);
    },
    block() {
      if (!alive || blocked) return;
      blocked = true;
      halt(true);
      notifyPaused();
    },
    dispose() {
      if (!alive) return;
      session.cancelInput?.();
      if (session.cancelInput || cancelSave) checkpoint();
      alive = false;
      stateListeners.clear();
      pauseListeners.clear();
    },
  };
}

function metaOf(seq: number): StateMeta {
  return { seq, deadline: null, turnSeconds: 0 };
}
