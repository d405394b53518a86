import { foldDigits } from "@/core/numbers";

/** The code by which a player is known, however it was typed; null when it cannot be one. */
export function readPlayerCode(text: string): string | null {
  const code = foldDigits(text).trim().toLowerCase();
  return /^[a-z0-9]{6}$/.test(code) ? code : null;
}
