/*
 * Plays solo sessions through their public methods: intents go in by `dispatch`, and the tests
 * read the result from `state` and `snapshot`. Most tests open the puzzle of one fixed day, so
 * counts such as 51 empty cells hold on each run. The helpers solve the current board to find
 * right and wrong digits, which keeps the tests free of hard-coded answers.
 */
import { expect, it } from "vitest";
import type { SoloSession } from "@/runtime/solo/soloGame";
import { candidatesAt, emptyCells } from "./board";
import {
  createDailySudoku,
  createSudokuSoloSession,
  dailySeed,
  restartSudokuSolo,
  type SudokuSoloSnapshot,
  seededPuzzle,
} from "./session";
import { solveGrid } from "./solver";
import type { SudokuState } from "./state";

const stateOf = (session: SoloSession) => session.state() as SudokuState;
const savedOf = (session: SoloSession) => session.snapshot() as SudokuSoloSnapshot;
const DAY = 20_453;
const open = () => createDailySudoku(DAY)!;

/** Returns the missing digits as intents. */
function answersOf(session: SoloSession) {
  const { board } = stateOf(session);
  const solution = solveGrid(board)!;
  return emptyCells(board).map(({ row, col }) => ({
    type: "fill",
    row,
    col,
    digit: solution[row]![col]!,
  }));
}

/** Returns a wrong digit that doesn't visibly conflict with others. */
function wrongAnswer(session: SoloSession) {
  const { board } = stateOf(session);
  for (const answer of answersOf(session)) {
    // What remains passes the session's check for visible conflicts but differs from the solution,
    // so it is entered and counted as a mistake. A cell whose only candidate is the answer leaves
    // nothing, and the loop goes on.
    const others = candidatesAt(board, answer.row, answer.col).filter((d) => d !== answer.digit);
    if (others[0]) return { ...answer, digit: others[0] };
  }
  throw new Error("No cell is in doubt");
}

it("gives everybody the same daily puzzle", () => {
  expect(dailySeed(0)).toBe(1);
  // Repeats the formula with exact integers. The product is far above 32 bits, so this checks that
  // `Math.imul` and `>>> 0` wrap as modulo 2 ** 32 does.
  expect(dailySeed(DAY)).toBe(Number((BigInt(DAY) * 2654435761n + 1n) % 2n ** 32n));
  expect(stateOf(open()).board).toEqual(seededPuzzle(dailySeed(DAY)));
  // Daily puzzles of past days must not change.
  const textOf = (seed: number) =>
    seededPuzzle(seed)
      .flat()
      .map((digit) => digit ?? ".")
      .join("");
  // Fixed text catches changes to the generator or to the dealing, which comparing two fresh deals
  // would miss.
  expect([1, 2].map(textOf)).toEqual([
    "...5674....9.......45.132......9..1.5......2.93...47..4..85..39.....165.1...3.8.2",
    "....71....9124....8..3.6.514.......5......7.27.2.59....7..24.395..9...84....6..2.",
  ]);
});

it("can be solved digit by digit, counts mistakes, and keeps the best time", () => {
  const session = open();
  const wrong = wrongAnswer(session);
  session.dispatch({ ...wrong, spent: 500_000 });
  // The wrong digit counts as a move but isn't stored, so all 51 cells are still empty.
  expect(stateOf(session)).toMatchObject({ mistakes: { 1: 1 }, moveSeq: 1, emptyCount: 51 });
  expect(stateOf(session).lastMove).toMatchObject({ correct: false, units: [] });
  for (const answer of answersOf(session)) session.dispatch({ ...answer, spent: 1000 });
  session.dispatch({ type: "time", spent: 1000 });
  // The 500,000 ms sent with the wrong digit are capped at 120,000. Each of the 51 answers adds
  // 1000, including the last, because time is added before the digit is entered. The "time" intent
  // comes after the solution and adds nothing: 171,000 in total.
  const activeMs = 120_000 + 51_000;
  expect(stateOf(session)).toMatchObject({
    phase: "finished",
    winner: 1,
    endReason: "filled",
    scores: { 1: 51 + 27 },
    soloTime: { activeMs, bestActiveMs: activeMs },
    soloDailyDay: DAY,
  });
  expect([session.completed!(), session.score()]).toEqual([true, 1]);
  const next = restartSudokuSolo(session.snapshot())!;
  expect(savedOf(next)).toMatchObject({ seq: 0, activeMs: 0, bestActiveMs: activeMs });
});

it("accepts notes only for possible digits, and removes them when a digit excludes them", () => {
  const session = open();
  const [answer] = answersOf(session) as [ReturnType<typeof wrongAnswer>];
  const { row, col, digit } = answer;
  const { candidates } = stateOf(session);
  // The other columns in this row where the digit is still possible; entering it must clear their
  // notes as well.
  const peers = candidates[row]!.flatMap((digits, other) =>
    other !== col && digits.includes(digit) ? [other] : [],
  );
  for (const other of [col, ...peers]) session.dispatch({ type: "note", row, col: other, digit });
  const marks = () => stateOf(session).soloNotes!.filter((mark) => mark !== 0).length;
  expect(marks()).toBe(1 + peers.length);
  const unfit = [1, 2, 3, 4, 5, 6, 7, 8, 9].find((d) => !candidates[row]![col]!.includes(d))!;
  session.dispatch({ type: "note", row, col, digit: unfit });
  session.dispatch({ type: "fill", row, col, digit: unfit });
  // Both intents were ignored: the notes are unchanged, and the impossible digit didn't even count
  // as a mistake.
  expect([marks(), stateOf(session).moveSeq]).toEqual([1 + peers.length, 0]);
  session.dispatch(answer);
  expect(marks()).toBe(0);
});

it("shows one hint until its cell is filled", () => {
  const session = open();
  session.dispatch({ type: "hint" });
  // Has no effect while a hint is on display, so the count stays at 1.
  session.dispatch({ type: "hint" });
  const { soloHint, soloHints } = stateOf(session);
  expect(soloHints).toBe(1);
  const { row, col, digit } = soloHint!;
  expect(solveGrid(stateOf(session).board)![row]![col]).toBe(digit);
  session.dispatch({ type: "fill", row, col, digit });
  expect(stateOf(session)).toMatchObject({ soloHint: null, soloHints: 1, filled: { 1: 1 } });
});

it("refuses impossible saves, and replaces yesterday's puzzle by today's", () => {
  const session = open();
  session.dispatch(answersOf(session)[0]!);
  const saved = savedOf(session);
  expect(createDailySudoku(DAY, saved)!.snapshot()).toEqual(saved);
  // A valid save from an earlier day isn't an error; it gives way to a new puzzle.
  expect(savedOf(createDailySudoku(DAY + 1, saved)!)).toMatchObject({ seq: 0, dailyDay: DAY + 1 });
  const given = saved.cells.findIndex(
    (cell, index) => cell === seededPuzzle(saved.seed).flat()[index],
  );
  // `with` returns a copy, so `saved` stays intact for the other cases.
  const changed = saved.cells.with(given, saved.cells[given] === 1 ? 2 : 1);
  // Each entry breaks one rule. For example, one correct digit and no mistakes require `seq` 1, so
  // 2 is refused, and a seed raised by 1 no longer matches its day.
  for (const damage of [
    { seq: 2 },
    { cells: changed },
    { notes: [] },
    { activeMs: -1 },
    { seed: saved.seed + 1 },
    { dailyVersion: 2 },
    { dailyDay: DAY + 1 },
  ]) {
    expect(createDailySudoku(DAY, { ...saved, ...damage }), JSON.stringify(damage)).toBeNull();
  }
  expect(createSudokuSoloSession({ ...saved, hint: { row: 0 } })).toBeNull();
});
