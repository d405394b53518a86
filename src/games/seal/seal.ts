import type { RulesRandom } from "@/runtime/random";

/**
 * For matches with hidden data: a hash of the data is published before the first move, and the data
 * itself at the end, so that anybody can check that it wasn't changed. The salt prevents players from
 * finding the data by trying all possibilities.
 *
 *   const salt = drawSalt(random, 32);
 *   const commitment = sha256Hex(`${salt}|${mines}`);
 */
export function drawSalt({ below }: RulesRandom, bytes: number): string {
  return Array.from({ length: bytes }, () => below(256).toString(16).padStart(2, "0")).join("");
}

export const DIGEST_LENGTH = 64;

/** Checks for a lower-case hexadecimal text of this length. */
export function isHex(value: unknown, length = DIGEST_LENGTH): value is string {
  return typeof value === "string" && value.length === length && /^[\da-f]*$/.test(value);
}
