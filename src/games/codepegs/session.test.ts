/*
 * Tests scoring, drawing a secret, the course of a session, saved games and tips. Rows are written
 * as strings of shape initials, and `resume` turns them into a snapshot, so each test can start in
 * the middle of a game. `play` then enters a whole row through the same intents the buttons use.
 */
import { expect, it } from "vitest";
import { drawSecret, PEG_SHAPES, type PegShape, scoreGuess } from "./pegs";
import { CodePegsSession, type CodePegsView } from "./session";
import { tipFor } from "./table/words";

/** A row from the initials of its shapes. */
const row = (letters: string) =>
  [...letters].map((letter) => PEG_SHAPES.find((shape) => shape[0] === letter) as PegShape);

/**
 * Must equal the default secret in `resume`, because tests compare the revealed answer with it.
 */
const SECRET = row("ctsd");

/**
 * Null when the session refuses the snapshot, so callers with valid rows assert that it isn't.
 */
function resume(letters: { guesses?: string[]; draft?: string; secret?: string } = {}) {
  const { guesses = [], draft = "", secret = "ctsd" } = letters;
  return CodePegsSession({ secret: row(secret), guesses: guesses.map(row), draft: row(draft) });
}

/**
 * Expects an empty draft; pegs already there would take up places and the last letters would be
 * ignored.
 */
function play(session: NonNullable<ReturnType<typeof resume>>, letters: string): CodePegsView {
  for (const shape of row(letters)) session.dispatch({ type: "place", shape });
  session.dispatch({ type: "submit" });
  return session.state() as CodePegsView;
}

// In the first case the leading c is exact, which leaves c, t and s of the code. The guessed t and
// the next c each use up one of them, and the last c finds none: 1 and 2.
it.each([
  ["ccts", "ctcc", 1, 2],
  ["ssss", "scsc", 2, 0],
  ["ctsd", "dstc", 0, 4],
  ["ctsd", "ctsd", 4, 0],
  ["ctsd", "cccc", 1, 0],
])("against %s, %s earns %i in place and %i elsewhere", (secret, guess, exact, misplaced) => {
  expect(scoreGuess(row(secret), row(guess))).toEqual({ exact, misplaced });
});

it("creates each of the 256 codes from one random byte", () => {
  const codes = Array.from({ length: 256 }, (_, byte) => drawSecret([byte]).join());
  expect(new Set(codes).size).toBe(256);
  // 27 is 00011011 in binary. Read in pairs from the lowest bits it gives 3, 2, 1, 0: diamond,
  // square, triangle, circle.
  expect(drawSecret([27])).toEqual(row("dstc"));
});

// The early submit and the unknown shape change nothing, the circle fills the fourth place, and
// the square no longer fits.
it("accepts only pegs that fit in the current row", () => {
  const session = resume({ draft: "cts" })!;
  session.dispatch({ type: "submit" });
  session.dispatch({ type: "place", shape: "star" });
  session.dispatch({ type: "place", shape: "circle" });
  session.dispatch({ type: "place", shape: "square" });
  expect(session.state()).toMatchObject({ guesses: [], draft: row("ctsc"), answer: null });
  // One undo more than there are pegs, to show that undoing an empty row does no harm.
  for (let undone = 0; undone < 5; undone++) session.dispatch({ type: "undo" });
  expect(session.state()).toMatchObject({ draft: [] });
});

it("ends with a cracked code, also at the sixth guess, or with six wrong ones", () => {
  // None of these guesses cracks the code, so exactly one guess is left.
  const five = Array.from({ length: 5 }, () => "cccc");
  const winner = resume({ guesses: five })!;
  expect(winner.canResume?.()).toBe(true);
  expect(play(winner, "ctsd")).toMatchObject({ phase: "won", answer: SECRET });
  expect([winner.score(), winner.completed?.(), winner.runEnded?.()]).toEqual([6, true, true]);

  const loser = resume({ guesses: five })!;
  expect(play(loser, "dddd")).toMatchObject({ phase: "lost", answer: SECRET });
  expect([loser.completed?.(), loser.runEnded?.(), loser.canResume?.()]).toEqual([
    false,
    true,
    false,
  ]);
  // The game is over, so a correct row entered now isn't added.
  expect(play(loser, "ctsd").guesses).toHaveLength(6);
});

it("restores its save, and refuses impossible ones", () => {
  const session = resume({ guesses: ["cccc"], draft: "ct" })!;
  // The trip through JSON shows that a save survives being stored as text.
  const saved = JSON.parse(JSON.stringify(session.snapshot()));
  expect(CodePegsSession(saved)!.state()).toEqual(session.state());
  // In order: a secret that is too short, an unknown shape, too many guesses, a guess after the
  // winning one, a won game with pegs still in the draft, and no object at all.
  const damaged = [
    { ...saved, secret: row("cts") },
    { ...saved, draft: ["star"] },
    { ...saved, guesses: Array.from({ length: 7 }, () => row("cccc")), draft: [] },
    { ...saved, guesses: [SECRET, row("cccc")], draft: [] },
    { ...saved, guesses: [SECRET] },
    null,
  ];
  expect(damaged.map((snapshot) => CodePegsSession(snapshot))).toEqual(damaged.map(() => null));
});

// Against the default secret, `dstc` has all four shapes misplaced. The last three cases share
// that guess and differ only in the draft: empty, another full row, or the same row again.
it.each([
  ["start", [], ""],
  ["marks", ["cccc"], "c"],
  ["reorder", ["dstc"], ""],
  ["check", ["dstc"], "cccc"],
  ["repeat", ["dstc"], "dstc"],
])("says %s when it helps", (tip, guesses, draft) => {
  expect(tipFor(resume({ guesses, draft })!.state() as CodePegsView)).toBe(tip);
});
