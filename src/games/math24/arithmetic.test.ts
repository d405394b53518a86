/*
 * Checks the numbering, the exact fraction arithmetic and the card combining of the game. Answers
 * are tried in three forms that must agree: a code, its postfix tokens, and text or steps built
 * from those tokens. Most cases go from code to tokens and on to a value or text, and the card
 * test goes the other way, from moves on the table back to a code.
 */
import { expect, it } from "vitest";
import {
  combinePieces,
  decodeProgram,
  encodeProgram,
  evaluateProgram,
  firstSolution,
  initialPieces,
  isSolution,
  PROGRAM_COUNT,
  type ProgramToken,
  programSteps,
  programText,
} from "./arithmetic";
import { MATH24_HANDS } from "./hands";

const codes = Array.from({ length: PROGRAM_COUNT }, (_, code) => code);
const persian = (value: number) => new Intl.NumberFormat("fa").format(value);

// Equal token lists give equal strings, so the set size shows that no two codes share an answer.
// Encoding then has to restore each code. An invalid code decodes to no tokens, which leaves no
// value to return.
it("encodes every answer as a unique number", () => {
  const programs = codes.map(decodeProgram);
  expect(new Set(programs.map(String)).size).toBe(PROGRAM_COUNT);
  expect(programs.map(encodeProgram)).toEqual(codes);
  for (const code of [-1, PROGRAM_COUNT, 1.5]) {
    expect([decodeProgram(code), evaluateProgram([1, 2, 3, 4], code)]).toEqual([[], null]);
  }
});

it.each<[number, string]>([
  [0, "((۲ + ۳) + ۵) + ۷"],
  [35, "((۲ × ۳) + ۵) ÷ ۷"],
  [64, "(۲ + (۳ + ۵)) + ۷"],
  [320, "((۲ + ۳) + ۷) + ۵"],
  [6071, "۷ ÷ (۲ − (۳ ÷ ۵))"],
  [7679, "۷ ÷ (۵ ÷ (۳ ÷ ۲))"],
])("writes answer %i as %s", (code, text) => {
  expect(programText([2, 3, 5, 7], decodeProgram(code), persian)).toBe(text);
});

// A repeated number still has a valid shape and fails on the operand order 0,0,1,2. The other
// three fail on the shape.
it.each<[string, ProgramToken[]]>([
  ["an operator too early", [0, "+", 1, 2, "+", 3, "+"]],
  ["a number used twice", [0, 0, "+", 1, "+", 2, "+"]],
  ["eight steps", [0, 1, "+", 2, "+", 3, "+", "+"]],
  ["two operators", [0, 1, "+", 2, "+", 3]],
])("refuses an answer with %s", (_name, tokens) => {
  expect(encodeProgram(tokens)).toBeNull();
});

it("finds a solution that needs fractions", () => {
  expect(codes.filter((code) => isSolution([1, 3, 4, 6], code))).toEqual([6071]);
  expect(programSteps([1, 3, 4, 6], decodeProgram(6071), String)).toEqual([
    "3 ÷ 4 = 3/4",
    "1 − 3/4 = 1/4",
    "6 ÷ 1/4 = 24",
  ]);
});

// Hands are compared digit by digit, so a repeat is noticed only because each one is listed in
// ascending order.
it("every hand has a solution, and no hand is listed twice", () => {
  expect(new Set(MATH24_HANDS.map(String)).size).toBe(120);
  expect(MATH24_HANDS.filter((hand) => firstSolution(hand) === null)).toEqual([]);
});

it("never divides by zero, but can divide zero", () => {
  const tokens: ProgramToken[] = [2, 0, 1, "-", "/", 3, "+"];
  expect(evaluateProgram([1, 1, 4, 7], encodeProgram(tokens)!)).toBeNull();
  // The step 1 − 1 = 0 succeeds before the division fails, yet no partial list is returned.
  expect(programSteps([1, 1, 4, 7], tokens, String)).toEqual([]);
  expect(evaluateProgram([1, 1, 4, 7], encodeProgram([0, 1, "-", 2, "/", 3, "*"])!)).toEqual([
    0, 1,
  ]);
});

it("formats negative numbers with one sign in every language", () => {
  const steps = programSteps([3, 5, 9, 1], [2, 0, 1, "-", "-", 3, "*"], persian);
  expect(steps).toEqual(["۳ − ۵ = −۲", "۹ − (−۲) = ۱۱", "۱۱ × ۱ = ۱۱"]);
});

it("combines cards step by step into an answer", () => {
  const dealt = initialPieces([1, 3, 4, 6]);
  const less = combinePieces(dealt, 1, 2, "/")!;
  expect(less.map(({ id, value }) => [id, value])).toEqual([
    [0, [1, 1]],
    [1, [3, 4]],
    [3, [6, 1]],
  ]);
  // Here 1 − 3/4 leaves 1/4 on card 0, then 6 ÷ 1/4 leaves 24 on card 3.
  const [left] = combinePieces(combinePieces(less, 0, 1, "-")!, 3, 0, "/")!;
  expect(left).toMatchObject({ id: 3, value: [24, 1] });
  expect(encodeProgram(left!.tokens)).toBe(6071);
  // The refused pairs are a card with itself, a card already used up, and a division by the card
  // that is now 0.
  const zero = combinePieces(initialPieces([4, 4, 2, 3]), 0, 1, "-")!;
  for (const [first, second] of [
    [0, 0],
    [2, 1],
    [2, 0],
  ] as const) {
    expect(combinePieces(zero, first, second, "/")).toBeNull();
  }
});
