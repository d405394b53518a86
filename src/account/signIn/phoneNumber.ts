import { foldDigits } from "@/core/numbers";

/** Removes everything but digits and returns them as 0–9. */
export function digitsOnly(text: string, max = Number.POSITIVE_INFINITY): string {
  return foldDigits(text).replace(/\D/g, "").slice(0, max);
}

/** Returns the number as 09…, whatever its prefix, or null if it isn't a mobile number. */
export function normalizeMobile(text: string): string | null {
  const rest = digitsOnly(text).replace(/^(0098|98)?0?/, "");
  return /^9\d{9}$/.test(rest) ? `0${rest}` : null;
}

const MAX_TYPED_DIGITS = 14;

/** Returns the digits to keep from the field's text. */
export function phoneFieldValue(text: string): string {
  return normalizeMobile(text) ?? digitsOnly(text, MAX_TYPED_DIGITS);
}

/** For example `0912 345 6789`. */
export function groupPhone(digits: string): string {
  const groups = [digits.slice(0, 4), digits.slice(4, 7), digits.slice(7, 11), digits.slice(11)];
  return groups.filter(Boolean).join(" ");
}

/** Returns the digits after the field's text has changed; `digits` are those before. */
export function editPhone(digits: string, text: string): string {
  const next = phoneFieldValue(text);
  // Deleting a space means deleting the digit before it.
  const gapDeleted = next === digits && text.length === groupPhone(digits).length - 1;
  return gapDeleted ? digits.slice(0, -1) : next;
}
