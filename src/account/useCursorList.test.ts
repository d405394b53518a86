/*
 * Checks how a held list is combined with a page that was read later, for both the next page and a
 * renewed first page.
 */
import { expect, test } from "vitest";
import { joinPages, renewFirstPage } from "./useCursorList";

test("lists an entry once if it has moved to the next page meanwhile", () => {
  const held = { entries: [{ key: 3 }, { key: 2 }], nextCursor: "a", total: 3 };
  // The new page's `total` and cursor win, so 4 replaces 3.
  const next = { entries: [{ key: 2 }, { key: 1 }], nextCursor: null, total: 4 };
  expect(
    joinPages<{ key: number }, typeof held | typeof next>(held, next, ({ key }) => key),
  ).toEqual({ entries: [{ key: 3 }, { key: 2 }, { key: 1 }], nextCursor: null, total: 4 });
});

// With [6, 5], the last entry 5 is found in the held list, so 4, 3, 2 and the held cursor stay.
// With [9, 8], 8 isn't found and the page replaces everything.
test.each([
  ["the same entries", [5, 4], "4", [5, 4, 3, 2], "2"],
  ["a new entry", [6, 5], "5", [6, 5, 4, 3, 2], "2"],
  ["only unknown entries", [9, 8], "8", [9, 8], "8"],
  ["the whole list", [5, 4], null, [5, 4], null],
  ["no entries", [], null, [], null],
])(
  "when the first page is read again, only entries that follow it stay: it has %s",
  (_, first, cursor, kept, nextCursor) => {
    const held = { entries: [5, 4, 3, 2], nextCursor: "2" };
    const page = { entries: first, nextCursor: cursor };
    expect(renewFirstPage(held, page, (entry) => entry)).toEqual({ entries: kept, nextCursor });
  },
);
