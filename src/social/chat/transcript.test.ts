/*
 * Tests the pure merge functions with small lists first, then the stateful transcript, where each
 * call depends on the lines and limits left by the calls before it. Expected values are mostly ids
 * or a pair of first `seq` and length, so a wrong order, a lost line or a trim at the wrong end
 * shows at once. Identity checks with `toBe` matter as much as the contents, because an unchanged
 * result must be the existing object.
 */
import { expect, it, test } from "vitest";
import { chatErrorKey, withFreshAppearance } from "./chatMessages";
import { createTranscript, mergeTranscript, type TranscriptLine } from "./transcript";

const line = (seq: number, id: string | number = seq): TranscriptLine => ({ id, seq });
const idsOf = ({ lines }: { lines: readonly TranscriptLine[] }) => lines.map(({ id }) => id);

it("sorts messages and removes duplicates, in whatever order they arrive", () => {
  const held = [line(1), line(2), line(6)];
  // Duplicates are found by id, so the line with `seq` 9 is dropped because id 2 is already held.
  // "late" has a new id and shares `seq` 2, which places it behind the held line with that number.
  const merged = mergeTranscript(held, [line(5), line(3), line(4), line(9, 2), line(2, "late")]);
  expect(idsOf(merged)).toEqual([1, 2, "late", 3, 4, 5, 6]);
  expect(merged.added.map(({ id }) => id)).toEqual([5, 3, 4, "late"]);
});

it("removes the oldest messages above the limit, and returns the same list if nothing is new", () => {
  const held = [line(1), line(2), line(3)];
  expect(mergeTranscript(held, [line(4)], 3)).toMatchObject({
    lines: [line(2), line(3), line(4)],
    trimmed: 1,
  });
  // An `update` that returns the current line counts as no change, so not even the array is
  // copied.
  expect(mergeTranscript(held, [line(2)], 3, (current) => current).lines).toBe(held);
  expect(mergeTranscript(held, [line(0), line(2)], 3).lines).toBe(held);
});

it("removes old messages, except those being read or requested", () => {
  let trims = 0;
  const transcript = createTranscript<TranscriptLine>(() => {
    trims += 1;
  });
  // Excludes `to`: `span(1000, 1400)` gives 400 lines, of which following keeps the last 250, from
  // 1150. That is one trim, however many lines go.
  const span = (from: number, to: number) =>
    Array.from({ length: to - from }, (_, index) => line(from + index));
  const held = () => [transcript.get()[0]!.seq, transcript.get().length];
  transcript.merge(span(1000, 1400));
  expect([held(), trims]).toEqual([[1150, 250], 1]);

  let reader = "1160";
  transcript.setFollowing(false, () => reader);
  transcript.merge(span(1400, 1700));
  expect(held()).toEqual([1200 - 40, 540]);
  reader = "1500";
  transcript.merge([line(1700)]);
  // From 1500 only 201 lines are needed, so the cap falls back to 500 and 41 of 541 lines go.
  expect(held()).toEqual([1201, 500]);

  transcript.prepend(span(1100, 1201));
  transcript.merge([line(1701)]);
  expect(held()).toEqual([1101, 601]);
  transcript.setFollowing(true);
  expect(held()).toEqual([1452, 250]);
});

it("updates only the author's appearance in an existing message", () => {
  const held = { body: "a", user: { name: "Sara", appearance: { nameColor: "jade" } } };
  const renamed = { ...held, user: { ...held.user, name: "Mina" } };
  // A changed name alone must not yield a new object.
  expect(withFreshAppearance(held, renamed)).toBe(held);
  const dressed = { body: "b", user: { name: "Mina", appearance: { nameColor: "ruby" } } };
  expect(withFreshAppearance(held, dressed)).toEqual({
    body: "a",
    user: { name: "Sara", appearance: { nameColor: "ruby" } },
  });
});

test.each([
  [{ message: "chat.errors.gone" }, "chat.errors.gone"],
  [{ message: "party.x", errors: { body: ["chat.errors.empty"] } }, "chat.errors.empty"],
  [{ message: "party.x", errors: { body: [] } }, "chat.errors.generic"],
  [null, "chat.errors.generic"],
])("a refusal with %j shows %s", (body, key) => {
  // The first entry of `errors.body` wins over `message`; an empty list with a message outside
  // `chat.errors` gives the generic key.
  expect(chatErrorKey(body)).toBe(key);
});

it("leaves no gap between the existing messages and the newest page", () => {
  let offersOlder = false;
  const line = (seq: number) => ({ id: seq, seq });
  // Includes `to`, unlike `span` above.
  const range = (from: number, to: number) =>
    Array.from({ length: to - from + 1 }, (_, index) => line(from + index));
  const held = createTranscript<{ id: number; seq: number }>(() => {
    offersOlder = true;
  });
  held.mergeNewest(range(1, 30), false);
  held.mergeNewest(range(20, 49), true);
  expect([held.get().length, offersOlder]).toEqual([49, false]);
  // A live message can arrive before the page with earlier ones.
  held.merge([line(141)]);
  held.mergeNewest(range(92, 141), true);
  expect(held.get()).toEqual(range(92, 141));
  expect(offersOlder).toBe(true);
  held.prepend(range(42, 91));
  expect(held.get()).toEqual(range(42, 141));
});
