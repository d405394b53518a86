/*
 * Checks, with the clock fixed at 0, that halves round away from zero and that rounding can lift a
 * time into the next unit.
 */
import { expect, test } from "vitest";
import { relativeTimeFormat } from "@/core/format";
import { relativeTime } from "./useFormats";

const MINUTE = 60;
const HOUR = 60 * MINUTE;

test.each([
  [-90, "2 minutes ago"],
  [90, "in 2 minutes"],
  [-59 * MINUTE, "59 minutes ago"],
  [-59.5 * MINUTE, "1 hour ago"],
  [23.6 * HOUR, "tomorrow"],
])("%d seconds from now reads %s", (seconds, text) => {
  expect(relativeTime(seconds, relativeTimeFormat("en"), 0)).toBe(text);
});
