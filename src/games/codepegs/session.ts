/*
 * Runs one game of guessing a code, from a new secret or a saved state. The session keeps a single
 * state object that `applyIntent` changes in place. Phase and clues are never stored but computed
 * from the secret and the guesses, so they can't disagree with them. Views and snapshots are
 * copies, so changing one leaves the game untouched.
 */
import { fields, listOf } from "@/core/checks";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  type Clue,
  CODE_LENGTH,
  drawSecret,
  isShape,
  MAX_GUESSES,
  type PegShape,
  scoreGuess,
} from "./pegs";

/** Saved as it is. */
export interface CodePegsState {
  secret: PegShape[];
  /** Oldest first. */
  guesses: PegShape[][];
  /** The row being filled. */
  draft: PegShape[];
}

export type CodePegsPhase = "guessing" | "won" | "lost";

/** What the player may see. */
export interface CodePegsView {
  phase: CodePegsPhase;
  guesses: { row: PegShape[]; clue: Clue }[];
  draft: PegShape[];
  /** Null until the game is over. */
  answer: PegShape[] | null;
}

/** Restores `snapshot`, or starts a new game without one. Null for an invalid snapshot. */
export function CodePegsSession(snapshot?: unknown): SoloSession | null {
  // Only undefined starts a new game. Null is treated as a snapshot and refused.
  const state =
    snapshot === undefined
      ? { secret: drawSecret(), guesses: [], draft: [] }
      : readCodePegsState(snapshot);
  if (!state) return null;
  const phase = () => codePegsPhase(state);
  return {
    state: () => viewOf(state),
    dispatch(intent) {
      // Once the game is over, intents are dropped, so neither the guesses nor the draft can
      // change.
      if (phase() === "guessing") applyIntent(state, intent);
    },
    snapshot: () => structuredClone(state),
    score: () => state.guesses.length,
    completed: () => phase() === "won",
    runEnded: () => phase() !== "guessing",
    canResume: () => phase() === "guessing",
  };
}

/**
 * The win is tested before the count, so a correct sixth guess wins. Only the last guess matters,
 * because play stops at the first correct one.
 */
export function codePegsPhase({ secret, guesses }: CodePegsState): CodePegsPhase {
  const last = guesses.at(-1);
  if (last && scoreGuess(secret, last).exact === CODE_LENGTH) return "won";
  return guesses.length >= MAX_GUESSES ? "lost" : "guessing";
}

/**
 * Checks only shapes and lengths; whether the guesses could follow each other is left to
 * `readCodePegsState`.
 */
const isRun = fields({
  secret: listOf(isShape, CODE_LENGTH),
  guesses: listOf(listOf(isShape, CODE_LENGTH), 0, MAX_GUESSES),
  draft: listOf(isShape, 0, CODE_LENGTH),
});

/** Returns a copy, or null for a state that can't result from play. */
export function readCodePegsState(value: unknown): CodePegsState | null {
  if (!isRun(value)) return null;
  const { secret, guesses, draft } = structuredClone(value);
  const wasOverAfter = (turns: number) =>
    codePegsPhase({ secret, guesses: guesses.slice(0, turns), draft }) !== "guessing";
  // `turn` is the number of guesses made before this one, and the game must still have been open
  // then. With a correct first guess and a second one after it, the check for turn 1 finds a won
  // game and refuses the save.
  if (guesses.some((_, turn) => wasOverAfter(turn))) return null;
  // Submitting empties the draft and a finished game accepts no pegs, so a finished game with a
  // draft can't be genuine.
  return wasOverAfter(guesses.length) && draft.length > 0 ? null : { secret, guesses, draft };
}

/**
 * Unknown types, unknown shapes, pegs beyond the fourth and incomplete rows are ignored without an
 * error.
 */
function applyIntent(state: CodePegsState, { type, shape }: GameMove): void {
  const { draft } = state;
  const isFull = draft.length === CODE_LENGTH;
  if (type === "place" && isShape(shape) && !isFull) {
    draft.push(shape);
  } else if (type === "undo") {
    draft.pop();
  } else if (type === "submit" && isFull) {
    state.guesses.push(draft);
    // The submitted array now belongs to `guesses`. Without a new one, the next peg would be added
    // to that guess.
    state.draft = [];
  }
}

/**
 * The secret is copied into the view only after the game has ended.
 */
function viewOf(state: CodePegsState): CodePegsView {
  const { secret, guesses, draft } = state;
  const phase = codePegsPhase(state);
  return {
    phase,
    guesses: guesses.map((row) => ({ row: [...row], clue: scoreGuess(secret, row) })),
    draft: [...draft],
    answer: phase === "guessing" ? null : [...secret],
  };
}
