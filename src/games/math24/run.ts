import { isRecord } from "@/core/isRecord";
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
  if (!isRecord(value)) return null;
  const { numbers, round, solved, submitted, seq } = value;
  if (!isDealt(numbers) || typeof submitted !== "boolean") return null;
  if (!isCount(round) || round < 1 || !isCount(solved)) return null;
  if (seq !== 2 * (round - 1) + Number(submitted)) return null;

  const finished = submitted ? round : round - 1;
  const rounds = readRounds(value.rounds, finished);
  const steps = readDraftSteps(value.steps, numbers);
  if (!rounds || !steps) return null;
  // The puzzles before the kept ones may have been solved or not.
  const kept = rounds.filter(isSolved).length;
  if (solved < kept || solved > finished - rounds.length + kept) return null;
  if (submitted && rounds.at(-1)!.numbers.join() !== numbers.join()) return null;

  const skipped = finished - solved;
  const records =
    value.records === undefined
      ? recordsOf(rounds, solved, skipped)
      : readRecords(value.records, solved, skipped);
  return (
    records && { numbers: [...numbers], round, solved, submitted, seq, rounds, steps, records }
  );
}

/** The latest puzzles, without a gap up to the last one that is over. */
function readRounds(value: unknown, finished: number): Math24Round[] | null {
  const length = Math.min(finished, SOLO_HISTORY);
  if (!Array.isArray(value) || value.length !== length) return null;
  const rounds: Math24Round[] = [];
  for (const [index, entry] of value.entries()) {
    const record = readRound(entry);
    if (record?.round !== finished - length + index + 1) return null;
    rounds.push(record);
  }
  return rounds;
}

function readRound(value: unknown): Math24Round | null {
  if (!isRecord(value)) return null;
  const { round, numbers, answers, points, firstCorrect, solution } = value;
  if (!isCount(round) || !isDealt(numbers) || !isRecord(answers) || !isRecord(points)) return null;
  const solves = (code: unknown): code is number => isAnswerCode(code) && isSolution(numbers, code);
  const answer = answers[ME];
  if (!solves(solution) || !(answer === null || solves(answer))) return null;
  if (points[ME] !== (answer === null ? 0 : 1)) return null;
  if (firstCorrect !== (answer === null ? null : ME)) return null;
  return {
    round,
    numbers: [...numbers],
    answers: { [ME]: answer },
    points: { [ME]: points[ME] as number },
    firstCorrect: firstCorrect as number | null,
    solution,
  };
}

function readRecords(value: unknown, solved: number, skipped: number): Math24Records | null {
  if (!isRecord(value)) return null;
  const { unassisted, assisted, streak, bestStreak } = value;
  const records = { unassisted, assisted, streak, bestStreak } as Math24Records;
  const valid =
    Object.values(records).every(isCount) &&
    records.unassisted >= solved &&
    records.assisted >= skipped &&
    records.streak <= records.bestStreak &&
    records.bestStreak <= records.unassisted;
  return valid ? records : null;
}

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

/** One of the hands that are dealt, in any order. */
function isDealt(value: unknown): value is number[] {
  if (!isHand(value)) return false;
  const sorted = value.toSorted().join();
  return MATH24_HANDS.some((hand) => hand.join() === sorted);
}

function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0;
}
