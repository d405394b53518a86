/*
 * Checks each encoded id alone and inside a parsed URL.
 */
import { expect, test } from "vitest";
import { pathSegment } from "./pathSegment";

test.each([
  ["AB12CD", "AB12CD"],
  [7, "7"],
  ["x/../../user?a#b", "x%2F..%2F..%2Fuser%3Fa%23b"],
  [".", "_"],
  ["..", "_"],
  ["", "_"],
  ["\ud800", "_"],
])("an id can't leave its segment of the path: %j", (id, segment) => {
  expect(pathSegment(id)).toBe(segment);
  // Parsing resolves dot segments, so a `..` that got through would shorten this path.
  expect(new URL(`/api/dm/${pathSegment(id)}/read`, "http://localhost").pathname).toBe(
    `/api/dm/${segment}/read`,
  );
});
