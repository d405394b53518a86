/*
 * Plays a run in real time. Frames add time to a remainder, and each full interval is paid for
 * with one step, which takes at most one turn from the queue. The rules return new states, which
 * are merged into a single object, so the view from state() stays current. Saved runs enter
 * through the snapshot check and give null if it fails.
 */
import { type Direction, isDirection } from "@/runtime/grid/directions";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { isArena } from "./arena";
import { freshRun, queueTurn, type SnakeState, stepMs, stepSnake } from "./run";
import { checkSnakeSnapshot } from "./savedState";

export interface SnakeView extends SnakeState {
  /** Turns that wait for the next steps. */
  queued: Direction[];
  /** Increases with every accepted turn. */
  inputSeq: number;
  /** Steps since the run started. */
  moves: number;
}

/** Limits the time that one slow frame can add. */
const MAX_SECONDS = 0.1;
/** Tolerance for the rounding errors of summed frame times. */
const ROUNDING = 1e-10;

export function SnakeSession(saved: SnakeState = freshRun()): SoloSession {
  // Works on a copy, so the caller's state stays unchanged. The queue and both counters start
  // anew, since they aren't saved.
  const run: SnakeView = { ...structuredClone(saved), queued: [], inputSeq: 0, moves: 0 };

  function begin(phase: "menu" | "running"): void {
    // The sequence number of the input isn't reset, so it keeps increasing across runs.
    Object.assign(run, freshRun(run, phase), { queued: [], moves: 0 });
  }

  function step(): void {
    const [turn = run.heading, ...waiting] = run.queued;
    Object.assign(run, stepSnake(run, turn));
    // The step that ends a run counts too, although the body doesn't move.
    run.moves += 1;
    run.queued = run.phase === "running" ? waiting : [];
  }

  function dispatch({ type, value, direction, repeat }: GameMove): void {
    const { phase } = run;
    const isOver = phase === "lost" || phase === "cleared";
    if (type === "tutorial") {
      run.tutorialSeen = true;
    } else if (type === "appearance" && phase !== "running") {
      if (value === "retro" || value === "color") run.appearance = value;
    } else if (type === "arena" && phase === "menu" && isArena(value)) {
      run.arena = value;
      // A new start is needed to place the apple again: the old one could lie in a wall of the new
      // arena.
      begin("menu");
    } else if (type === "start" && phase !== "running") {
      begin("running");
    } else if (type === "menu" && isOver) {
      begin("menu");
    } else if (type === "direction" && phase === "running") {
      if (isDirection(direction) && repeat !== true) turn(direction);
    }
  }

  function turn(direction: Direction): void {
    const queued = queueTurn(run.queued, run.heading, direction);
    // A refused turn gives a queue of the same length.
    if (queued.length > run.queued.length) run.inputSeq += 1;
    run.queued = queued;
  }

  return {
    state: () => run,
    dispatch,
    snapshot() {
      // The saved state must not contain these fields, because the check refuses unknown ones.
      const { queued, inputSeq, moves, ...state } = run;
      return structuredClone(state);
    },
    score: () => run.points,
    completed: () => run.phase === "lost" || run.phase === "cleared",
    canResume: () => run.phase === "running",
    advance(seconds) {
      // Written so that NaN fails as well, which would otherwise spoil the remainder for good.
      if (run.phase !== "running" || !(seconds > 0 && seconds < Infinity)) return;
      run.remainder += Math.min(seconds, MAX_SECONDS);
      // One frame can cause two steps: at 90 ms per step, 0.085 left over plus 0.1 is 0.185
      // seconds. The interval is read each time, because an apple can shorten it.
      while (run.phase === "running") {
        const interval = stepMs(run.foods) / 1000;
        if (run.remainder + ROUNDING < interval) return;
        // The tolerance can start a step slightly early, which would leave a tiny negative
        // remainder.
        run.remainder = Math.max(0, run.remainder - interval);
        step();
      }
    },
    cancelInput() {
      if (run.queued.length > 0) run.queued = [];
    },
  };
}

/** Opens the saved run, or a new one without a snapshot; null if the snapshot is invalid. */
export function openSnakeSession(snapshot?: unknown): SoloSession | null {
  if (snapshot === undefined) return SnakeSession();
  const saved = checkSnakeSnapshot(snapshot);
  return saved && SnakeSession(saved);
}

/** Opens the menu with the records of the saved run. */
export function restartSnakeSession(snapshot: unknown): SoloSession | null {
  const saved = checkSnakeSnapshot(snapshot);
  return saved && SnakeSession(freshRun(saved));
}
