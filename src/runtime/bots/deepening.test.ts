/*
 * Checks iterative deepening against a table of made-up scores. The fake search logs each call as
 * candidate, plies and floor, and the length of that log also serves as the budget.
 */
import { expect, it } from "vitest";
import { deepenRoot, type RootSearch } from "./deepening";

/** `worth` holds each candidate's score per depth. The budget runs out after `looks` scores. */
function searchOf(worth: Record<string, number[]>, looks: number) {
  const seen: string[] = [];
  const search: RootSearch<string> = {
    scoreOf(candidate, plies, floor) {
      seen.push(`${candidate}${plies}>${floor}`);
      return worth[candidate]![plies - 1]!;
    },
    margin: 10,
    // The score that exceeds the limit is itself lost. With 3 looks, `a2` is the fourth call, so
    // the second pass is incomplete and the scores of the first are returned.
    isSpent: () => seen.length > looks,
  };
  return { search, seen };
}
const depths = { from: 1, to: 3, mayBegin: () => true };
const WORTH = { a: [5, 50, 0], b: [30, 20, 0] };

it("searches the best candidate first, and passes the score below which others don't matter", () => {
  const { search, seen } = searchOf(WORTH, 4);
  deepenRoot(["a", "b"], search, depths);
  // After depth 1, b leads with 30 to 5 and goes first. Its 20 at depth 2, less the margin of 10,
  // gives a the floor 10.
  expect(seen.slice(0, 4)).toEqual(["a1>-Infinity", "b1>-5", "b2>-Infinity", "a2>10"]);
});

it.each([
  ["the deepest look that reached everyone", 5, { a: 50, b: 20 }],
  ["an earlier one when the next was cut short", 3, { a: 5, b: 30 }],
  ["whatever the first one reached", 1, { a: 5 }],
])("returns %s", (_name, looks, expected) => {
  const scored = deepenRoot(["a", "b"], searchOf(WORTH, looks).search, depths);
  const found = scored.map(({ candidate, score }) => [candidate, score]);
  expect(Object.fromEntries(found)).toEqual(expected);
});
