import { expect, it } from "vitest";
import { mixSeed } from "./seeds";

it("derives a table's seed from its key in the same way as existing saves", () => {
  expect(mixSeed(1, 2, 0, 1)).toBe(653238696);
});
