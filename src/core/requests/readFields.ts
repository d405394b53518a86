import { isRecord } from "../isRecord";

/* For reading what comes from outside, field by field: each answers a value of the right kind. */

export type Fields = Readonly<Record<string, unknown>>;

export function fieldsOf(value: unknown): Fields {
  return isRecord(value) ? value : {};
}

export function textOf<Otherwise extends string | null>(
  value: unknown,
  otherwise: Otherwise,
): string | Otherwise {
  return typeof value === "string" ? value : otherwise;
}

export function numberOf<Otherwise>(value: unknown, otherwise: Otherwise): number | Otherwise {
  return typeof value === "number" ? value : otherwise;
}

export function numbersOf(value: unknown): number[] {
  return Array.isArray(value) ? value.filter((item) => typeof item === "number") : [];
}

/** The records of a list. */
export function recordsOf(value: unknown): Fields[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

/** Those of a list's words that this client knows, in the order of the list. */
export function knownOf<Word extends string>(words: readonly Word[], value: unknown): Word[] {
  return Array.isArray(value) ? value.filter((item) => words.includes(item)) : [];
}
