import { oneOf, whole } from "@/core/checks";
/** Four numbers in the order in which they were dealt; answers name them by their place. */
export type Hand = readonly number[];

/** In lowest terms; the sign stands above. */
export type Fraction = readonly [numerator: number, denominator: number];

/** Their order is part of every answer's code. */
export const MATH24_OPERATORS = ["+", "-", "*", "/"] as const;
export type Operator = (typeof MATH24_OPERATORS)[number];

/** A place in the hand, or what to do with the last two values. */
export type ProgramToken = number | Operator;

/** A card on the table: dealt, or made of others. */
export interface DraftPiece {
  /** A combined piece keeps the id of the piece that was chosen first. */
  id: number;
  value: Fraction;
  /** How it came about, in postfix order. */
  tokens: readonly ProgramToken[];
}

/** So many answers there are to a hand, each with its own number from 0. */
export const PROGRAM_COUNT = 7680;
export const TARGET = 24;

/** Where three operations stand among four numbers. */
const EXPRESSION_SHAPES = ["nn+n+n+", "nnn++n+", "nn+nn++", "nnn+n++", "nnnn+++"];
const OPERAND_ORDERS: readonly (readonly number[])[] = ordersOf([0, 1, 2, 3]);
const OPERATIONS = 4 ** 3;

function ordersOf(places: readonly number[]): number[][] {
  if (places.length === 0) return [[]];
  return places.flatMap((first) =>
    ordersOf(places.filter((place) => place !== first)).map((rest) => [first, ...rest]),
  );
}

export const isOperator = oneOf(...MATH24_OPERATORS);

export const isAnswerCode = whole(0, PROGRAM_COUNT - 1);

/** The answer of that code in postfix order; empty when there is none. */
export function decodeProgram(code: number): ProgramToken[] {
  if (!isAnswerCode(code)) return [];
  const form = Math.floor(code / OPERATIONS);
  const shape = EXPRESSION_SHAPES[form % EXPRESSION_SHAPES.length]!;
  const order = OPERAND_ORDERS[Math.floor(form / EXPRESSION_SHAPES.length)]!;
  let operand = 0;
  let weight = OPERATIONS;
  return [...shape].map((slot) => {
    if (slot === "n") return order[operand++]!;
    weight /= 4;
    return MATH24_OPERATORS[Math.floor(code / weight) % 4]!;
  });
}

/** The answer's code; null for anything that does not use each number once. */
export function encodeProgram(tokens: readonly ProgramToken[]): number | null {
  const pattern = tokens.map((token) => (typeof token === "number" ? "n" : "+")).join("");
  const shape = EXPRESSION_SHAPES.indexOf(pattern);
  const operands = tokens.filter((token) => typeof token === "number").join();
  const order = OPERAND_ORDERS.findIndex((places) => places.join() === operands);
  if (shape < 0 || order < 0) return null;
  const operations = tokens
    .filter((token) => typeof token !== "number")
    .reduce((code, operator) => 4 * code + MATH24_OPERATORS.indexOf(operator), 0);
  return (order * EXPRESSION_SHAPES.length + shape) * OPERATIONS + operations;
}

/** Null for a division by zero. */
export function combineFractions(
  [a, b]: Fraction,
  [c, d]: Fraction,
  operator: Operator,
): Fraction | null {
  switch (operator) {
    case "+":
      return reduced(a * d + c * b, b * d);
    case "-":
      return reduced(a * d - c * b, b * d);
    case "*":
      return reduced(a * c, b * d);
    case "/":
      return c === 0 ? null : reduced(a * d, b * c);
  }
}

function reduced(numerator: number, denominator: number): Fraction {
  if (numerator === 0) return [0, 1];
  let [divisor, rest] = [Math.abs(numerator), Math.abs(denominator)];
  while (rest > 0) [divisor, rest] = [rest, divisor % rest];
  const sign = Math.sign(denominator);
  return [(sign * numerator) / divisor, (sign * denominator) / divisor];
}

/** Sees a step of an answer; false ends it there. */
type StepVisitor = (
  left: Fraction,
  operator: Operator,
  right: Fraction,
  result: Fraction,
) => boolean;

/** Works out an answer step by step; null when it divides by zero or lacks a part. */
export function evaluateTokens(
  hand: Hand,
  tokens: readonly ProgramToken[],
  onStep?: StepVisitor,
): Fraction | null {
  const values: Fraction[] = [];
  for (const token of tokens) {
    if (typeof token === "number") {
      const number = hand[token];
      if (number === undefined) return null;
      values.push([number, 1]);
      continue;
    }
    const right = values.pop();
    const left = values.pop();
    const result = left && right && combineFractions(left, right, token);
    if (!result || onStep?.(left, token, right, result) === false) return null;
    values.push(result);
  }
  return values.length === 1 ? values[0]! : null;
}

export function evaluateProgram(hand: Hand, code: number): Fraction | null {
  return evaluateTokens(hand, decodeProgram(code));
}

export function isTwentyFour(value: Fraction | null): boolean {
  return value?.[0] === TARGET && value[1] === 1;
}

export function isSolution(hand: Hand, code: number): boolean {
  return isTwentyFour(evaluateProgram(hand, code));
}

/** The example that is shown after a round; null for numbers that cannot make 24. */
export function firstSolution(hand: Hand): number | null {
  for (let code = 0; code < PROGRAM_COUNT; code++) if (isSolution(hand, code)) return code;
  return null;
}

// On the table.

export function initialPieces(hand: Hand): DraftPiece[] {
  return hand.map((number, id) => ({ id, value: [number, 1], tokens: [id] }));
}

/** The cards after one of them took in another; null when that cannot be done. */
export function combinePieces(
  pieces: readonly DraftPiece[],
  firstId: number,
  secondId: number,
  operator: Operator,
): DraftPiece[] | null {
  const first = pieces.find(({ id }) => id === firstId);
  const second = pieces.find(({ id }) => id === secondId);
  if (!first || !second || first === second) return null;
  const value = combineFractions(first.value, second.value, operator);
  if (!value) return null;
  const tokens = [...first.tokens, ...second.tokens, operator];
  return pieces
    .filter((piece) => piece !== second)
    .map((piece) => (piece === first ? { id: firstId, value, tokens } : piece));
}

/** The one card that is left, when it is worth exactly 24. */
export function finishedPiece(pieces: readonly DraftPiece[]): DraftPiece | null {
  const [piece] = pieces;
  return pieces.length === 1 && isTwentyFour(piece!.value) ? piece! : null;
}

// In words and signs.

type NumberFormat = (value: number) => string;

const GLYPHS: Record<Operator, string> = { "+": "+", "-": "−", "*": "×", "/": "÷" };

export const operatorGlyph = (operator: Operator): string => GLYPHS[operator];

export function formatFraction([numerator, denominator]: Fraction, format: NumberFormat): string {
  // Each language's own format has another minus, and marks of direction around it.
  const text = `${numerator < 0 ? GLYPHS["-"] : ""}${format(Math.abs(numerator))}`;
  return denominator === 1 ? text : `${text}/${format(denominator)}`;
}

/** The answer as it is written on paper. */
export function programText(
  hand: Hand,
  tokens: readonly ProgramToken[],
  format: NumberFormat,
): string {
  const texts: string[] = [];
  for (const token of tokens) {
    if (typeof token === "number") {
      texts.push(format(hand[token] ?? 0));
      continue;
    }
    const right = texts.pop();
    const left = texts.pop();
    texts.push(`(${left} ${operatorGlyph(token)} ${right})`);
  }
  const [text = ""] = texts;
  return text.startsWith("(") ? text.slice(1, -1) : text;
}

/** A right answer with what it comes to. */
export function solutionText(hand: Hand, code: number, format: NumberFormat): string {
  return `${programText(hand, decodeProgram(code), format)} = ${format(TARGET)}`;
}

/** One line for each operation; none for an answer that cannot be worked out. */
export function programSteps(
  hand: Hand,
  tokens: readonly ProgramToken[],
  format: NumberFormat,
): string[] {
  const lines: string[] = [];
  const result = evaluateTokens(hand, tokens, (left, operator, right, value) => {
    const second = formatFraction(right, format);
    const operation = `${formatFraction(left, format)} ${operatorGlyph(operator)}`;
    // Two signs never stand side by side.
    const taken = right[0] < 0 ? `(${second})` : second;
    lines.push(`${operation} ${taken} = ${formatFraction(value, format)}`);
    return true;
  });
  return result ? lines : [];
}
