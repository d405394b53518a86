/*
 * Turns named moves into changes of one football state, which it shares with its caller. The
 * current phase decides whether a move has an effect; others are silently ignored. Starting a mode
 * resets the score and kick-off within the same object, and `advance` then steps the physics with
 * the computer rival. `state` hands out the live object, `snapshot` a deep copy.
 */
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { countCue } from "./ball";
import { RIVAL_PROFILES } from "./brain";
import { type FootballControl, restingBall } from "./field";
import { clearInputs, placeDrillBall, resetForKickoff, setControl, stepFootball } from "./physics";
import { computerRival } from "./rival";
import { FOOTBALL_DRILLS, type FootballDrill, type FootballState } from "./state";

/**
 * Typed as unknown so that `includes` accepts any key from a move, while `satisfies` still checks
 * the names.
 */
const CONTROLS: readonly unknown[] = ["left", "right", "jump", "kick"] satisfies FootballControl[];

export function beginFootballMode(
  state: FootballState,
  mode: "match" | "practice" | "tutorial",
  drill: FootballDrill | null = null,
): void {
  clearInputs(state);
  state.scoreline = drill === "comeback" ? [0, 2] : [0, 0];
  state.resultCommitted = false;
  state.scorer = null;
  state.phaseTime = 0;
  // The number also selects the rival's profile. With three profiles, 4 recorded matches give 4 %
  // 3 = 1, and drills change nothing as they aren't recorded.
  state.arena = state.records.matches % RIVAL_PROFILES.length;
  state.profile = RIVAL_PROFILES[state.arena]!;
  state.drill = drill;
  resetForKickoff(state);
  // Reason and phase are set after the reset, so these values are the ones that remain.
  state.kickoffReason = "start";
  state.phase = mode === "match" ? "kickoff" : mode;
  countCue(state, "start");
  placeDrillBall(state);
  if (mode !== "tutorial") return;
  state.tutorialStep = 0;
  // Read after the reset, as the tutorial measures from where the player starts.
  state.tutorialOrigin = state.players[0].x;
  state.ball = restingBall(160, 305);
}

export function FootballSession(state: FootballState): SoloSession {
  // An unknown name counts as no drill, so "start" then behaves as if none was given.
  const drillOf = (name: unknown) => FOOTBALL_DRILLS.find((drill) => drill === name) ?? null;

  function start(drill: FootballDrill | null, practice: boolean): void {
    // The comeback is played as a match, even if practice was requested.
    if (drill === "comeback") beginFootballMode(state, "match", drill);
    else if (drill || practice) beginFootballMode(state, "practice", drill);
    else beginFootballMode(state, state.tutorialDone ? "match" : "tutorial");
  }

  function dispatch({ type, ...intent }: GameMove): void {
    const { phase } = state;
    const isResting = phase === "ready" || phase === "result";
    const isPractice = phase === "practice";
    if (type === "control") {
      const { key, active } = intent;
      if (CONTROLS.includes(key) && typeof active === "boolean") {
        setControl(state, 0, key as FootballControl, active);
      }
    } else if (type === "cancel") clearInputs(state, true);
    else if (type === "start" && isResting) start(drillOf(intent.drill), intent.practice === true);
    else if (
      (type === "skip" && phase === "tutorial") ||
      (type === "match" && (isPractice || phase === "tutorial"))
    ) {
      // Leaving the tutorial early counts as finishing it, so the next "start" goes straight to a
      // match.
      state.tutorialDone = true;
      beginFootballMode(state, "match");
    } else if (type === "practice-reset" && isPractice) {
      state.ball = restingBall();
      placeDrillBall(state);
      clearInputs(state, true);
    } else if (type === "ready" && (phase === "result" || isPractice)) {
      clearInputs(state);
      state.phase = "ready";
      state.resultCommitted = false;
      state.scorer = null;
      state.scoreline = [0, 0];
      state.drill = null;
    }
  }

  return {
    state: () => state,
    snapshot: () => structuredClone(state),
    score: () => state.records.bestMargin,
    completed: () => state.phase === "result" && state.drill !== "comeback",
    runEnded: () => state.phase === "result",
    canResume: () => state.phase !== "ready" && state.phase !== "result",
    cancelInput: () => clearInputs(state, true),
    advance: (seconds) => stepFootball(state, seconds, computerRival),
    dispatch,
  };
}
