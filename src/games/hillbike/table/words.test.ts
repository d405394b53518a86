/*
 * Checks that clockText cuts off hundredths instead of rounding, and writes Persian digits and
 * separators.
 */
import { expect, it } from "vitest";
import { clockText } from "./words";

it.each([
  [65.47, "en", "1:05.4"],
  [9.99, "en", "0:09.9"],
  [60.3, "en", "1:00.3"],
  [65.47, "fa", "۱:۰۵٫۴"],
] as const)("formats %s s in %s as %s", (seconds, locale, text) => {
  expect(clockText(seconds, locale)).toBe(text);
});
