/*
 * Builds predicates that test unknown values without throwing or converting them. The small ones
 * cover numbers and fixed values, and the list and record builders take other checks and run them
 * on their contents, so nested shapes come from nesting calls.
 */
import { isRecord } from "@/core/isRecord";

/** Small checks of values from outside, to be put together: `listOf(whole(1, 6), 2)`. */
export type Check = (value: unknown) => boolean;

/**
 * Fractions, `NaN` and numeric strings fail; both bounds are included, so `whole(1, 6)` accepts 1
 * and 6.
 */
export function whole(low = Number.MIN_SAFE_INTEGER, high = Number.MAX_SAFE_INTEGER): Check {
  return (value) =>
    Number.isSafeInteger(value) && (value as number) >= low && (value as number) <= high;
}

export function oneOf(...values: readonly unknown[]): Check {
  return (value) => values.includes(value);
}

export const isFlag = oneOf(true, false);

export function nullOr(check: Check): Check {
  return (value) => value === null || check(value);
}

/**
 * The length is tested before the elements, so an overlong list is rejected without running
 * `check`. An empty list passes unless `least` is raised.
 */
export function listOf(check: Check, most: number, least = 0): Check {
  return (value) =>
    Array.isArray(value) && value.length >= least && value.length <= most && value.every(check);
}

/** A list without repetition. */
export function setOf(check: Check, most: number, least = 0): Check {
  const isList = listOf(check, most, least);
  return (value) => isList(value) && new Set(value as unknown[]).size === (value as []).length;
}

/** Exactly these fields. */
export function fields(checks: Readonly<Record<string, Check>>): Check {
  const names = Object.keys(checks);
  // Equal key counts plus the presence of every name rule out extra fields.
  return (value) =>
    isRecord(value) &&
    Object.keys(value).length === names.length &&
    names.every((name) => Object.hasOwn(value, name) && checks[name]!(value[name]));
}

/** Any number of entries with such keys and values. */
export function entriesOf(isKey: (key: string) => boolean, check: Check): Check {
  return (value) =>
    isRecord(value) && Object.entries(value).every(([key, entry]) => isKey(key) && check(entry));
}
