/*
 * Turns the player's intents into changes of one shared state object and passes running time on to
 * the traffic simulation. `dispatch` decides by the current phase whether an intent counts and
 * silently ignores the others. Levels are opened through `prepare`, which resets the run and sets
 * the phase to briefing, so any other phase must be set after it.
 */
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { LEVELS, railLevel } from "./levels";
import {
  firstOpenLevel,
  initialRailState,
  type RailState,
  switchLocked,
  totalStars,
} from "./state";
import { createTraffic } from "./traffic";

/** Changes `state` in place. */
export function RailSession(state: RailState = initialRailState()): SoloSession {
  let traffic = createTraffic(state, railLevel(state.level));

  /** Opens a level without starting it. Keeps the records. */
  function prepare(level: number): void {
    const { records, tutorialDone, eventSeq } = state;
    const fresh = initialRailState(level, records, tutorialDone);
    // The state object itself is kept because callers hold on to it. `eventSeq` continues, so a
    // new run doesn't repeat earlier numbers.
    Object.assign(state, fresh, { phase: "briefing", eventSeq });
    // The old traffic belongs to the previous level's tracks.
    traffic = createTraffic(state, railLevel(level));
  }

  function run(): void {
    state.phase = "running";
    traffic.recordEvent("dispatch");
  }

  function toggle(id: unknown): void {
    // Inherited names such as "toString" are not switches.
    if (typeof id !== "string" || !Object.hasOwn(state.switches, id)) return;
    if (switchLocked(state, id)) {
      traffic.recordEvent("locked");
      return;
    }
    state.switches[id] = 1 - state.switches[id]!;
    state.tutorialToggled ||= state.tutorial;
    traffic.recordEvent("switch");
  }

  function dispatch({ type, ...intent }: GameMove): void {
    const { phase, level, records, tutorial } = state;
    const isOver = phase === "success" || phase === "failure";
    const open = firstOpenLevel(records);
    if (type === "skip") {
      if (!tutorial) return;
      prepare(open);
      // Must follow `prepare`, which puts the old value back.
      state.tutorialDone = true;
    } else if (phase === "running") {
      if (type === "toggle") toggle(intent.switch);
    } else if (type === "dispatch") {
      if (phase === "briefing") run();
    } else if (type === "play") {
      const isNew = !state.tutorialDone && totalStars(records) === 0;
      if (phase === "menu" || phase === "select") prepare(isNew ? 0 : open);
    } else if (type === "choose") {
      const chosen = intent.level as number;
      // The cast above checks nothing, so other types and fractions are rejected here.
      const isOpen = Number.isInteger(chosen) && chosen >= 1 && chosen <= open;
      if (phase === "select" && isOpen) prepare(chosen);
    } else if (type === "select") {
      if (phase === "select") return;
      // The tutorial is level 0 and can't be chosen from the list, so level 1 takes its place.
      prepare(level || 1);
      state.phase = "select";
    } else if (type === "tutorial") {
      if (phase === "menu") prepare(0);
    } else if (type === "retry") {
      if (!isOver) return;
      prepare(level);
      run();
    } else if (type === "next") {
      if (phase === "success") prepare(tutorial ? open : Math.min(LEVELS, level + 1));
    } else if (type === "menu" && phase !== "menu") {
      prepare(open);
      state.phase = "menu";
    }
  }

  return {
    state: () => state,
    // A copy, unlike `state`, so a save doesn't change as the game goes on.
    snapshot: () => structuredClone(state),
    score: () => totalStars(state.records),
    completed: () => state.phase === "success" || state.phase === "failure",
    canResume: () => state.phase === "running",
    cancelInput() {},
    dispatch,
    advance: (seconds) => traffic.advance(seconds),
  };
}
