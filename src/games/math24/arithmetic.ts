import { integer, oneOf } from "@/core/checks";
/** The four numbers in dealt order; answers refer to them by index. */
export type Hand = readonly number[];

/** In lowest terms; only the numerator can be negative. */
export type Fraction = readonly [numerator: number, denominator: number];

/** The order is part of the answer codes: don't change it. */
export const MATH24_OPERATORS = ["+", "-", "*", "/"] as const;
export type Operator = (typeof MATH24_OPERATORS)[number];

/** A postfix token: an index into the hand, or an operator. */
export type ProgramToken = number | Operator;

/** A card on the table: a dealt number, or the result of combining cards. */
export interface DraftPiece {
  /** A combined card keeps the id of the card that was chosen first. */
  id: number;
  value: Fraction;
  /** The expression behind the value, in postfix order. */
  tokens: readonly ProgramToken[];
}

/** Number of possible answers to a hand. Each has a code from 0 to `PROGRAM_COUNT` - 1. */
export const PROGRAM_COUNT = 7680;
export const TARGET = 24;

/** All postfix shapes of four numbers (n) and three operators (+). */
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

export const isAnswerCode = integer(0, PROGRAM_COUNT - 1);

/** Returns the answer's postfix tokens, or an empty list for an invalid code. */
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

/** Returns null unless the tokens use each number exactly once. */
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

/** Returns null for a division by zero. */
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

/** Called after each operation; returning false aborts the evaluation. */
type StepVisitor = (
  left: Fraction,
  operator: Operator,
  right: Fraction,
  result: Fraction,
) => boolean;

/** Returns null for a division by zero, an incomplete expression, or an abort by `onStep`. */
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

/** Returns the code of the example solution shown after a round, or null if there is none. */
export function firstSolution(hand: Hand): number | null {
  for (let code = 0; code < PROGRAM_COUNT; code++) if (isSolution(hand, code)) return code;
  return null;
}

export function initialPieces(hand: Hand): DraftPiece[] {
  return hand.map((number, id) => ({ id, value: [number, 1], tokens: [id] }));
}

/** Combines two cards into one. Returns null if a card is missing or for a division by zero. */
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

/** Returns the last remaining card if its value is exactly 24. */
export function finishedPiece(pieces: readonly DraftPiece[]): DraftPiece | null {
  const [piece] = pieces;
  return pieces.length === 1 && isTwentyFour(piece!.value) ? piece! : null;
}

type NumberFormat = (value: number) => string;

const GLYPHS: Record<Operator, string> = { "+": "+", "-": "−", "*": "×", "/": "÷" };

export const operatorGlyph = (operator: Operator): string => GLYPHS[operator];

export function formatFraction([numerator, denominator]: Fraction, format: NumberFormat): string {
  // Localized formats use other minus signs and add direction marks, so the sign is added here.
  const text = `${numerator < 0 ? GLYPHS["-"] : ""}${format(Math.abs(numerator))}`;
  return denominator === 1 ? text : `${text}/${format(denominator)}`;
}

/** Formats the expression in infix notation. */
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

export function solutionText(hand: Hand, code: number, format: NumberFormat): string {
  return `${programText(hand, decodeProgram(code), format)} = ${format(TARGET)}`;
}

/** Returns one line per operation, or an empty list if the answer can't be evaluated. */
export function programSteps(
  hand: Hand,
  tokens: readonly ProgramToken[],
  format: NumberFormat,
): string[] {
  const lines: string[] = [];
  const result = evaluateTokens(hand, tokens, (left, operator, right, value) => {
    const second = formatFraction(right, format);
    const operation = `${formatFraction(left, format)} ${operatorGlyph(operator)}`;
    // Brackets avoid two adjacent signs.
    const taken = right[0] < 0 ? `(${second})` : second;
    lines.push(`${operation} ${taken} = ${formatFraction(value, format)}`);
    return true;
  });
  return result ? lines : [];
}
