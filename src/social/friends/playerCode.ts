import { foldDigits } from "@/core/numbers";

/** Returns a player's code in its canonical form, or null if the text can't be one. */
export function readPlayerCode(text: string): string | null {
  const code = foldDigits(text)
    .replace(/[\s\p{Cf}-]/gu, "")
    .toLowerCase();
  return /^[a-z0-9]{6}$/.test(code) ? code : null;
}
