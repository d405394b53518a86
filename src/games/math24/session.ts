/*
 * Runs the solo game around one mutable `Math24Run`, which `dispatch` changes in place. An open
 * puzzle accepts drafts until an answer or a skip closes it, and then only `next` deals another
 * hand. `state()` presents the run in the shape of a match with one player, while `snapshot()`
 * returns a copy that can later restore the session.
 */
import { makeRulesRandom } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { firstSolution, type Hand, isAnswerCode, isSolution } from "./arithmetic";
import { type DraftStep, readDraftSteps } from "./draft";
import { MATH24_HANDS } from "./hands";
import type { Math24Round, Math24State } from "./rules";
import { type Math24Records, type Math24Run, ME, readRun, SOLO_HISTORY } from "./run";

/** Solo play uses the match state with one player, plus these fields. */
export interface Math24SoloState extends Math24State {
  /**
   * The draft lives in the run, so a restored session still has the steps taken so far.
   */
  soloSteps: DraftStep[];
  soloRecords: Math24Records;
}

/** Returns a number in [0, 1). Solo hands don't need the secure random source of matches. */
export type Chance = () => number;

/** Starts a new run or restores a saved one. Returns null for an invalid snapshot. */
export function Math24Session(
  snapshot?: unknown,
  chance: Chance = Math.random,
): SoloSession | null {
  // Created anew on each call, because `submit` changes the records object in place.
  const records = { unassisted: 0, assisted: 0, streak: 0, bestStreak: 0 };
  const run = snapshot === undefined ? newRun(records, chance) : readRun(snapshot);
  return run && sessionOf(run, chance);
}

/** Starts a new run that keeps the records but resets the streak. */
export function restartMath24(snapshot: unknown, chance: Chance = Math.random): SoloSession | null {
  const run = readRun(snapshot);
  // The spread copies the records, so the new game counts in an object of its own.
  return run && sessionOf(newRun({ ...run.records, streak: 0 }, chance), chance);
}

function newRun(records: Math24Records, chance: Chance): Math24Run {
  return {
    numbers: drawHand(chance),
    round: 1,
    solved: 0,
    submitted: false,
    seq: 0,
    rounds: [],
    steps: [],
    records,
  };
}

function drawHand(chance: Chance): Hand {
  // Turns a chance in [0, 1) into an index from 0 to n - 1: 0.99 with n = 4 gives 3. A chance of
  // exactly 1 would give 4, which is out of range.
  const { oneOf, shuffled } = makeRulesRandom((n) => Math.floor(chance() * n));
  return shuffled(oneOf(MATH24_HANDS));
}

function sessionOf(run: Math24Run, chance: Chance): SoloSession {
  // Closes the puzzle, with null for a skip. It doesn't check the answer, so `dispatch` must do
  // that first.
  function submit(answer: number | null): void {
    const { round, numbers, records } = run;
    const isSolved = answer !== null;
    const record: Math24Round = {
      round,
      numbers: [...numbers],
      answers: { [ME]: answer },
      points: { [ME]: isSolved ? 1 : 0 },
      firstCorrect: isSolved ? ME : null,
      solution: firstSolution(numbers),
    };
    // Appends before cutting, so the newest record stays and the oldest ones drop out.
    run.rounds = [...run.rounds, record].slice(-SOLO_HISTORY);
    run.submitted = true;
    // Closing and moving on each add one. An open puzzle in round 3 therefore has `seq` 4, and 5
    // once it is closed.
    run.seq += 1;
    if (isSolved) {
      run.solved += 1;
      records.unassisted += 1;
      records.streak += 1;
      records.bestStreak = Math.max(records.bestStreak, records.streak);
    } else {
      records.assisted += 1;
      records.streak = 0;
    }
  }

  function startNextPuzzle(): void {
    const { round, seq } = run;
    const next = { numbers: drawHand(chance), round: round + 1, seq: seq + 1 };
    Object.assign(run, next, { submitted: false, steps: [] });
  }

  return {
    state: () => stateOf(run),
    dispatch({ type, round, program, steps }: GameMove) {
      // Ignores intents for another round. A repeated `next` does nothing, because the first one
      // has already raised the round.
      if (round !== run.round) return;
      if (run.submitted) {
        if (type === "next") startNextPuzzle();
      } else if (type === "draft") {
        // An impossible draft reads as null and leaves the previous steps in place.
        run.steps = readDraftSteps(steps, run.numbers) ?? run.steps;
      } else if (type === "pass") {
        submit(null);
      } else if (type === "answer" && isAnswerCode(program) && isSolution(run.numbers, program)) {
        submit(program);
      }
    },
    // A copy, so that later moves don't change a snapshot that was already taken.
    snapshot: () => cloneState(run),
    score: () => run.solved,
  };
}

function stateOf(run: Math24Run): Math24SoloState {
  const { numbers, round, solved, submitted, seq, rounds, steps, records } = cloneState(run);
  // `totalRounds` is 0 because a solo run has no last round. `moveNumber` counts the rounds before
  // the current one.
  return {
    players: [ME],
    turn: ME,
    phase: "solve",
    round,
    totalRounds: 0,
    numbers,
    deck: [],
    secret: {},
    submitted: { [ME]: submitted },
    scores: { [ME]: solved },
    rounds,
    lastRound: cloneState(rounds.at(-1) ?? null),
    moveSeq: seq,
    moveNumber: round - 1,
    winner: null,
    endReason: null,
    options: [],
    soloSteps: steps,
    soloRecords: records,
  };
}
