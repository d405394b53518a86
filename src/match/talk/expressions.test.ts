/*
 * Checks how expressions are worded, how the notice queue overflows and which way a swipe sends a
 * notice.
 */
import { expect, it, test } from "vitest";
import { appendNotice, type ExpressionNotice, expressionText } from "./expressions";
import { swipeEnd } from "./useNoticeSwipe";

// Emoji are compared exactly, so the heart without its variation selector is unknown and is shown
// as it is, like an unknown quick key.
test.each([
  ["reaction", "❤️", "match.reactionLabels.love"],
  ["reaction", "❤", "❤"],
  ["quick", "hi", "quickchat.hi"],
  ["quick", "toString", "toString"],
  ["text", "hi", "hi"],
])("a %s of %s reads %s", (kind, body, text) => {
  expect(expressionText({ kind, body }, (key) => key)).toBe(text);
});

it("keeps the visible notice if more arrive than can be queued", () => {
  const notice = (id: number): ExpressionNotice => ({
    id: `${id}`,
    kind: "text",
    body: "",
    from: { publicId: null, name: "" },
  });
  let notices: readonly ExpressionNotice[] = [];
  // Twelve fit. The 13th pushes out 2 and the 14th pushes out 3, while 1 stays in front.
  for (let id = 1; id <= 14; id += 1) notices = appendNotice(notices, notice(id));
  const ids = notices.map(({ id }) => Number(id));
  expect(ids).toEqual([1, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14]);
});

test.each([
  [30, 0, null],
  [-50, 10, "left"],
  [45, 40, null],
  [10, -30, "up"],
  [0, 60, null],
])("a notice pushed by %i, %i goes %s", (x, y, end) => {
  expect(swipeEnd(x, y)).toBe(end);
});
