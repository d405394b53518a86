import { expect, test } from "vitest";
import { joinPages } from "./useCursorList";

test("lists an entry once if it has moved to the next page meanwhile", () => {
  const held = { entries: [{ key: 3 }, { key: 2 }], nextCursor: "a", total: 3 };
  const next = { entries: [{ key: 2 }, { key: 1 }], nextCursor: null, total: 4 };
  expect(
    joinPages<{ key: number }, typeof held | typeof next>(held, next, ({ key }) => key),
  ).toEqual({ entries: [{ key: 3 }, { key: 2 }, { key: 1 }], nextCursor: null, total: 4 });
});
