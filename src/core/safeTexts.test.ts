import { expect, it } from "vitest";
import { readName, withSafeTexts } from "./safeTexts";

it("takes out of an answer what would turn or break the texts around a name", () => {
  const player = { name: "Sara\u2069\u202e", rank: 3, tags: ["a\u2028b", null] };
  expect(withSafeTexts({ player })).toEqual({
    player: { name: "Sara", rank: 3, tags: ["a b", null] },
  });
  // What Persian writing and joined emoji need stays.
  const needed = "می\u200cروم 👩\u200d🚀 C++\u200e";
  expect(withSafeTexts(needed)).toBe(needed);
});

it.each([
  ["  سارا ", "سارا"],
  ["👩\u200d🚀", "👩\u200d🚀"],
  ["\u2067Sara\u2069", "Sara"],
  ["\u200c\u200f\u200b", ""],
  ["\u3164\u2800 \u00ad", ""],
])("reads the typed name %j as %j", (typed, name) => {
  expect(readName(typed)).toBe(name);
});
