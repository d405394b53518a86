import { expect, it } from "vitest";
import { mixSeed } from "./seeds";

it("seeds a table by its key as saved tables expect", () => {
  expect(mixSeed(1, 2, 0, 1)).toBe(653238696);
});
