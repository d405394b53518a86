import type { Check } from "../checks";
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

/** Those of a list that pass. */
export function itemsOf<Item>(check: Check<Item>, value: unknown): Item[] {
  return Array.isArray(value) ? value.filter(check) : [];
}

/** The records of a list. */
export function recordsOf(value: unknown): Fields[] {
  return itemsOf(isRecord, value);
}
