import { expect, it } from "vitest";
import { fnv1a } from "./fnv1a";

it("returns the same hashes as in existing saves", () => {
  expect([fnv1a(""), fnv1a("a")]).toEqual([2166136261, 0xe40c292c]);
});
