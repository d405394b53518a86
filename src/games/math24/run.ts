import {
  fields,
  isAnything,
  isFlag,
  listOf,
  maybe,
  nullOr,
  oneOf,
  recordOf,
  where,
  whole,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { type Hand, isAnswerCode, isSolution } from "./arithmetic";
import { type DraftStep, readDraftSteps } from "./draft";
import { isHand, MATH24_HANDS } from "./hands";
import type { Math24Round } from "./rules";

/** Over all runs on this device. */
export interface Math24Records {
  /** Solved without help. */
  unassisted: number;
  /** Skipped, and the solution seen. */
  assisted: number;
  /** Solved in a row up to now. */
  streak: number;
  bestStreak: number;
}

/** A run as it is saved. */
export interface Math24Run {
  numbers: Hand;
  /** The puzzle's number, from 1. */
  round: number;
  solved: number;
  /** The puzzle is solved or skipped, and the next one not begun. */
  submitted: boolean;
  /** Puzzles ended and begun so far. */
  seq: number;
  /** The latest puzzles that are over, oldest first. */
  rounds: Math24Round[];
  steps: DraftStep[];
  records: Math24Records;
}

/** The player of a run alone. */
export const ME = 1;
export const SOLO_HISTORY = 20;

/** A copy of a saved run, or null for what no play could have led to. */
export function readRun(value: unknown): Math24Run | null {
  if (!isRun(value)) return null;
  const { numbers, round, solved, submitted, seq, rounds } = value;
  const steps = readDraftSteps(value.steps, numbers);
  const finished = submitted ? round : round - 1;
  if (!steps || !areLatest(rounds, finished)) return null;
  if (seq !== 2 * (round - 1) + Number(submitted)) return null;
  // The puzzles before the kept ones may have been solved or not.
  const kept = rounds.filter(isSolved).length;
  if (solved < kept || solved > finished - rounds.length + kept) return null;
  if (submitted && rounds.at(-1)!.numbers.join() !== numbers.join()) return null;

  const skipped = finished - solved;
  const records = value.records ?? recordsOf(rounds, solved, skipped);
  if (records.unassisted < solved || records.assisted < skipped) return null;
  return structuredClone({ numbers, round, solved, submitted, seq, rounds, steps, records });
}

/** The latest puzzles, without a gap up to the last one that is over. */
function areLatest(rounds: readonly Math24Round[], finished: number): boolean {
  const before = finished - rounds.length;
  return (
    rounds.length === Math.min(finished, SOLO_HISTORY) &&
    rounds.every(({ round }, index) => round === before + index + 1)
  );
}

/** One of the hands that are dealt, in any order. */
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
  round: whole(1),
  solved: isCount,
  submitted: isFlag,
  seq: isCount,
  rounds: listOf(isRound),
  steps: isAnything,
  records: maybe(
    where(
      fields({ unassisted: isCount, assisted: isCount, streak: isCount, bestStreak: isCount }),
      ({ unassisted, streak, bestStreak }) => streak <= bestStreak && bestStreak <= unassisted,
    ),
  ),
});

/** For a run that was saved before there were records. */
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
