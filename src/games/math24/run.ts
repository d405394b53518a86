import {
  fields,
  integer,
  isAnything,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { type Hand, isAnswerCode, isSolution } from "./arithmetic";
import { type DraftStep, readDraftSteps } from "./draft";
import { isHand, MATH24_HANDS } from "./hands";
import type { Math24Round } from "./rules";

/** Totals over all solo runs on this device. */
export interface Math24Records {
  /** Puzzles solved. */
  unassisted: number;
  /** Puzzles skipped, after which the solution is shown. */
  assisted: number;
  /** The current streak of solved puzzles. */
  streak: number;
  bestStreak: number;
}

/** A solo run as it is saved. */
export interface Math24Run {
  numbers: Hand;
  /** The puzzle's number, from 1. */
  round: number;
  solved: number;
  /** The current puzzle is solved or skipped, but the next one hasn't started. */
  submitted: boolean;
  /** Counts puzzles started and ended. */
  seq: number;
  /** The latest finished puzzles, oldest first; at most `SOLO_HISTORY`. */
  rounds: Math24Round[];
  steps: DraftStep[];
  records: Math24Records;
}

/** The player's id in solo play. */
export const ME = 1;
export const SOLO_HISTORY = 20;

/** Returns a copy of the saved run, or null if it is inconsistent. */
export function readRun(value: unknown): Math24Run | null {
  if (!isRun(value)) return null;
  const { numbers, round, solved, submitted, seq, rounds } = value;
  const steps = readDraftSteps(value.steps, numbers);
  const finished = submitted ? round : round - 1;
  if (!steps || !areLatest(rounds, finished)) return null;
  if (seq !== 2 * (round - 1) + Number(submitted)) return null;
  // Puzzles older than the kept history may have been solved or skipped.
  const kept = rounds.filter(isSolved).length;
  if (solved < kept || solved > finished - rounds.length + kept) return null;
  if (submitted && rounds.at(-1)!.numbers.join() !== numbers.join()) return null;

  const skipped = finished - solved;
  const records = value.records ?? recordsOf(rounds, solved, skipped);
  if (records.unassisted < solved || records.assisted < skipped) return null;
  return structuredClone({ numbers, round, solved, submitted, seq, rounds, steps, records });
}

/** Checks that the list holds the latest finished puzzles without gaps. */
function areLatest(rounds: readonly Math24Round[], finished: number): boolean {
  const before = finished - rounds.length;
  return (
    rounds.length === Math.min(finished, SOLO_HISTORY) &&
    rounds.every(({ round }, index) => round === before + index + 1)
  );
}

/** Matches a hand from the list, in any order. */
const isDealt = where(isHand, (numbers) => {
  const sorted = numbers.toSorted().join();
  return MATH24_HANDS.some((hand) => hand.join() === sorted);
});

const isRound = where(
  fields({
    round: isCount,
    numbers: isDealt,
    answers: recordOf([ME], nullOr(isAnswerCode)),
    points: recordOf([ME], oneOf(0, 1)),
    firstCorrect: oneOf(null, ME),
    solution: isAnswerCode,
  }),
  ({ numbers, answers, points, firstCorrect, solution }) => {
    const answer = answers[ME];
    const isRight = answer !== null;
    return (
      isSolution(numbers, solution) &&
      (!isRight || isSolution(numbers, answer)) &&
      points[ME] === Number(isRight) &&
      (firstCorrect === ME) === isRight
    );
  },
);

const isRun = fields({
  numbers: isDealt,
  round: integer(1),
  solved: isCount,
  submitted: isFlag,
  seq: isCount,
  rounds: listOf(isRound),
  steps: isAnything,
  records: optional(
    where(
      fields({ unassisted: isCount, assisted: isCount, streak: isCount, bestStreak: isCount }),
      ({ unassisted, streak, bestStreak }) => streak <= bestStreak && bestStreak <= unassisted,
    ),
  ),
});

/** Older saves have no records: compute them from the history. */
function recordsOf(rounds: readonly Math24Round[], solved: number, skipped: number): Math24Records {
  let streak = 0;
  let bestStreak = 0;
  for (const round of rounds) {
    streak = isSolved(round) ? streak + 1 : 0;
    bestStreak = Math.max(bestStreak, streak);
  }
  return { unassisted: solved, assisted: skipped, streak, bestStreak };
}

const isSolved = ({ firstCorrect }: Math24Round) => firstCorrect !== null;
