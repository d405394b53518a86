/*
 * Checks which text key reportErrorKey picks for a status and a body.
 */
import { expect, it } from "vitest";
import { reportErrorKey } from "./reports";

// The row with "reporter.name" shows that a similar beginning isn't enough: the dot must follow
// "report" or "reports".
it.each([
  [429, { message: "report.errors.tooMany" }, "report.errors.tooMany"],
  [429, null, "report.errors.tooMany"],
  [422, { message: "reports.errors.self" }, "reports.errors.self"],
  [422, { message: "reporter.name" }, "report.errors.generic"],
  [0, null, "report.errors.generic"],
])("shows why a report was refused: %s %o", (status, data, key) => {
  expect(reportErrorKey(status, data)).toBe(key);
});
