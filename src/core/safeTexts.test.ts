/*
 * Runs `withSafeTexts` and `readName` on direction marks, separators, stacked accents and
 * invisible characters, checking both what goes and what must stay.
 */
import { expect, it } from "vitest";
import { readName, withSafeTexts } from "./safeTexts";

it("removes characters from responses that would break the surrounding text", () => {
  // U+2069 and U+202E are deleted, but the separator U+2028 becomes a space, so the words around
  // it stay apart.
  const player = { name: "Sara\u2069\u202e", rank: 3, tags: ["a\u2028b", null] };
  expect(withSafeTexts({ player })).toEqual({
    player: { name: "Sara", rank: 3, tags: ["a b", null] },
  });
  // Characters that Persian and joined emoji need are kept.
  const needed = "می\u200cروم 👩\u200d🚀 C++\u200e";
  expect(withSafeTexts(needed)).toBe(needed);
});

it("limits the accents per letter, but keeps those that languages need", () => {
  const heap = `a${"\u0301".repeat(300)}b`;
  // A joiner after each accent doesn't restart the count: four pairs stay and the other 296 go.
  const parted = `a${"\u0301\u200d".repeat(300)}b`;
  expect(withSafeTexts([heap, parted])).toEqual([
    `a${"\u0301".repeat(4)}b`,
    `a${"\u0301\u200d".repeat(4)}b`,
  ]);
  const needed = "مُحَمَّدٌ Việt កម្ពុជា ทั้งที่ ❤️‍🔥 👨‍👩‍👧";
  expect(withSafeTexts(needed)).toBe(needed);
});

it.each([
  ["  سارا ", "سارا"],
  ["\ufff9\ufffa\ufffb\ufffc", ""],
  ["👩\u200d🚀", "👩\u200d🚀"],
  ["\u2067Sara\u2069", "Sara"],
  ["\u200c\u200f\u200b", ""],
  ["\u3164\u2800 \u00ad", ""],
])("reads the typed name %j as %j", (typed, name) => {
  expect(readName(typed)).toBe(name);
});
