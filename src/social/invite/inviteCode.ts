import { foldDigits } from "@/core/numbers";

/** The code as it is written: pasted ones may hold spaces, dashes and other digits. */
export function normalizeInviteCode(text: string): string {
  return foldDigits(text)
    .replace(/[\s\p{Cf}-]/gu, "")
    .replace(/[a-z]/g, (letter) => letter.toUpperCase());
}

export function isInviteCode(code: string): boolean {
  return /^[A-Z0-9]{6}$/.test(code);
}
