import { foldDigits } from "@/core/numbers";

/** Returns the code without spaces and dashes, with Latin digits. */
export function normalizeInviteCode(text: string): string {
  return foldDigits(text)
    .replace(/[\s\p{Cf}-]/gu, "")
    .replace(/[a-z]/g, (letter) => letter.toUpperCase());
}

export function isInviteCode(code: string): boolean {
  return /^[A-Z0-9]{6}$/.test(code);
}
