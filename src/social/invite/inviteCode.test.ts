/*
 * Checks that spaces, dashes and Persian digits are normalized, while accented letters and
 * underscores stay and make a code invalid.
 */
import { expect, test } from "vitest";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";

test.each([
  ["ab ۷2-cd", "AB72CD", true],
  ["abc-12", "ABC12", false],
  ["éabcde", "éABCDE", false],
  ["AB_123", "AB_123", false],
])("%s is read as %s", (typed, code, valid) => {
  expect(normalizeInviteCode(typed)).toBe(code);
  expect(isInviteCode(code)).toBe(valid);
});
