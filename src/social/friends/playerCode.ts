import { foldDigits } from "@/core/numbers";

/** The code by which a player is known, however it was typed, also with marks of direction around it; null when it cannot be one. */
export function readPlayerCode(text: string): string | null {
  const code = foldDigits(text)
    .replace(/[\s\p{Cf}-]/gu, "")
    .toLowerCase();
  return /^[a-z0-9]{6}$/.test(code) ? code : null;
}
