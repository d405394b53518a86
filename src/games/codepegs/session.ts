import { fields, listOf } from "@/core/checks";
import type { GameMove } from "@/runtime/rules/state";
import type { SoloSession } from "@/runtime/solo/soloGame";
import {
  type Clue,
  CODE_LENGTH,
  drawSecret,
  isShape,
  MOST_GUESSES,
  type PegShape,
  scoreGuess,
} from "./pegs";

/** The run as it is saved. */
export interface CodePegsState {
  secret: PegShape[];
  /** Oldest first. */
  guesses: PegShape[][];
  /** The row that is being entered. */
  draft: PegShape[];
}

export type CodePegsPhase = "guessing" | "won" | "lost";

/** The run as the player may see it. */
export interface CodePegsView {
  phase: CodePegsPhase;
  guesses: { row: PegShape[]; clue: Clue }[];
  draft: PegShape[];
  /** The code, once the run is over. */
  answer: PegShape[] | null;
}

/** A new run, or the saved one; null when that cannot be a run of this game. */
export function CodePegsSession(snapshot?: unknown): SoloSession | null {
  const state =
    snapshot === undefined
      ? { secret: drawSecret(), guesses: [], draft: [] }
      : readCodePegsState(snapshot);
  if (!state) return null;
  const phase = () => codePegsPhase(state);
  return {
    state: () => viewOf(state),
    dispatch(intent) {
      if (phase() === "guessing") applyIntent(state, intent);
    },
    snapshot: () => structuredClone(state),
    score: () => state.guesses.length,
    completed: () => phase() === "won",
    runEnded: () => phase() !== "guessing",
    canResume: () => phase() === "guessing",
  };
}

export function codePegsPhase({ secret, guesses }: CodePegsState): CodePegsPhase {
  const last = guesses.at(-1);
  if (last && scoreGuess(secret, last).exact === CODE_LENGTH) return "won";
  return guesses.length >= MOST_GUESSES ? "lost" : "guessing";
}

const isRun = fields({
  secret: listOf(isShape, CODE_LENGTH),
  guesses: listOf(listOf(isShape, CODE_LENGTH), 0, MOST_GUESSES),
  draft: listOf(isShape, 0, CODE_LENGTH),
});

/** A copy of a saved run, or null for what no play could have led to. */
export function readCodePegsState(value: unknown): CodePegsState | null {
  if (!isRun(value)) return null;
  const { secret, guesses, draft } = structuredClone(value);
  const wasOverAfter = (turns: number) =>
    codePegsPhase({ secret, guesses: guesses.slice(0, turns), draft }) !== "guessing";
  if (guesses.some((_, turn) => wasOverAfter(turn))) return null;
  return wasOverAfter(guesses.length) && draft.length > 0 ? null : { secret, guesses, draft };
}

function applyIntent(state: CodePegsState, { type, shape }: GameMove): void {
  const { draft } = state;
  const isFull = draft.length === CODE_LENGTH;
  if (type === "place" && isShape(shape) && !isFull) {
    draft.push(shape);
  } else if (type === "undo") {
    draft.pop();
  } else if (type === "submit" && isFull) {
    state.guesses.push(draft);
    state.draft = [];
  }
}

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
