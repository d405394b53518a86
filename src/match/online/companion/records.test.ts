/*
 * Tests how response bodies become predictions and cheer summaries, and which defects are merely
 * dropped while others make the whole result null. The prediction cases are variations of one
 * shared body.
 */
import { expect, it } from "vitest";
import { parseCheerSummary, parsePrediction } from "./records";

/**
 * Partly invalid on purpose: the seats "3" and -1, the share 40.5 and the null share must
 * disappear, while the rest is kept.
 */
const BODY = {
  open: true,
  closesAt: 1_800_000_000,
  closesAtSeq: null,
  sides: [
    { side: 0, seats: [0, 2] },
    { side: 1, seats: [1, "3", -1] },
  ],
  choice: 1,
  split: [{ side: 1, percent: 60 }, { side: 0, percent: 40.5 }, null],
  outcome: "right",
};

it("reads a prediction, and skips invalid seats and shares", () => {
  expect(parsePrediction(BODY)).toEqual({
    ...BODY,
    sides: [
      { side: 0, seats: [0, 2] },
      { side: 1, seats: [1] },
    ],
    split: [{ side: 1, percent: 60 }],
  });
});

it("hides the others' predictions until the spectator has made one", () => {
  // The body still contains a split, so this shows that the parser itself removes it.
  expect(parsePrediction({ ...BODY, choice: null })).toMatchObject({ choice: null, split: null });
});

// Each of these breaks a required field, so nothing is left to show.
it.each([
  ["no body", null],
  ["no word on whether it is open", { ...BODY, open: 1 }],
  ["no sides", { ...BODY, sides: {} }],
  ["a side without seats", { ...BODY, sides: [{ side: 0, seats: [] }] }],
  ["a side without a number", { ...BODY, sides: [{ seats: [0] }] }],
])("reads no prediction from %s", (_, body) => {
  expect(parsePrediction(body)).toBeNull();
});

it("counts only known cheers", () => {
  const kinds = { bravo: 2, great: 0, boo: 5, champion: "1" };
  // Only `bravo` survives: 0 is below the minimum of 1, `boo` is not a known kind, and "1" is a
  // string.
  expect(parseCheerSummary({ total: 2, fans: 1, kinds, peak: 0 })).toEqual({
    total: 2,
    fans: 1,
    peak: null,
    kinds: { bravo: 2 },
  });
  // `fans` is required here, and below, an array doesn't pass as the record of kinds.
  expect(parseCheerSummary({ total: 2, kinds })).toBeNull();
  expect(parseCheerSummary({ total: 2, fans: 1, kinds: [] })).toBeNull();
});
