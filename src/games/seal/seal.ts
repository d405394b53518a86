import type { RulesRandom } from "@/runtime/random";

/**
 * A race on hidden material publishes a digest of it before the first move, and the material itself
 * at the end: whoever kept the digest can see that nothing was changed on the way. The salt keeps
 * anybody from finding the material by trying all there is.
 *
 *   const salt = drawSalt(random, 32);
 *   const commitment = sha256Hex(`${salt}|${mines}`);
 */
export function drawSalt({ below }: RulesRandom, bytes: number): string {
  return Array.from({ length: bytes }, () => below(256).toString(16).padStart(2, "0")).join("");
}

/** How many digits a digest has. */
export const DIGEST_LENGTH = 64;

/** Whether a saved value is a digest, or a salt of so many digits. */
export function isHex(value: unknown, length = DIGEST_LENGTH): value is string {
  return typeof value === "string" && value.length === length && /^[\da-f]*$/.test(value);
}
