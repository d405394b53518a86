import { foldDigits } from "@/core/numbers";

/** Iranian mobile numbers, as people type them and as the server takes them. */

export function digitsOnly(text: string, max = Number.POSITIVE_INFINITY): string {
  return foldDigits(text).replace(/\D/g, "").slice(0, max);
}

/** The number as 09…, however its beginning was written; null when it is no mobile number. */
export function normalizeMobile(text: string): string | null {
  const rest = digitsOnly(text).replace(/^(0098|98)?0?/, "");
  return /^9\d{9}$/.test(rest) ? `0${rest}` : null;
}

const MAX_TYPED_DIGITS = 14;

/** The digits to keep of what stands in the field. */
export function phoneFieldValue(text: string): string {
  return normalizeMobile(text) ?? digitsOnly(text, MAX_TYPED_DIGITS);
}

/** 0912 345 6789 */
export function groupPhone(digits: string): string {
  const groups = [digits.slice(0, 4), digits.slice(4, 7), digits.slice(7, 11), digits.slice(11)];
  return groups.filter(Boolean).join(" ");
}

/** The digits after a change of the field, which showed these digits in groups. */
export function editPhone(digits: string, text: string): string {
  const next = phoneFieldValue(text);
  // Whoever deletes a gap means the digit before it.
  const gapDeleted = next === digits && text.length === groupPhone(digits).length - 1;
  return gapDeleted ? digits.slice(0, -1) : next;
}
