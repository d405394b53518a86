/*
 * Tests how the room handles answers that fail, arrive late or arrive in another order. The helper
 * holds back each page request until the test answers it, so a test first starts its reads and
 * then decides which one finishes first.
 */
import { expect, it } from "vitest";
import { settle } from "@/core/manualClock";
import type { AllianceLine } from "./allianceLines";
import { openAllianceRoom } from "./allianceRoom";

/**
 * `lines(1, 2)` gives messages with the ids "1" and "2". Their authors are empty, as these tests
 * only look at ids and order.
 */
const lines = (...seqs: number[]) =>
  seqs.map((seq) => ({ id: `${seq}`, seq, user: {} }) as AllianceLine);

/** A room for which the test gives the server's answers in any order; null is a failure. */
async function open(first: AllianceLine[] | null, more = false) {
  // The requests still waiting, oldest first.
  const asked: ((result: object) => void)[] = [];
  const news: number[] = [];
  const room = openAllianceRoom(
    "a",
    ({ seq }) => news.push(seq),
    () => new Promise((answer) => asked.push(answer as never)),
  );
  async function answer(messages: AllianceLine[] | null, hasMore = false, which = 0) {
    // Removes the answered request, so the ones after it move up by one.
    const [give] = asked.splice(which, 1);
    const data = messages && { messages, more: hasMore };
    give!({ ok: data !== null, status: data ? 200 : 500, data });
    await settle();
  }
  // The room starts its first read by itself, so this answers that one before the test begins.
  await answer(first, more);
  return { room, answer, news, shown: () => room.lines.get().map(({ seq }) => seq) };
}

it("stays open for writing when an empty room can't be read again", async () => {
  const { room, answer } = await open([]);
  void room.refresh();
  await answer(null);
  expect(room.view.get().status).toBe("ready");
});

it("a message that arrives after a failure loads the others", async () => {
  const { room, answer, shown } = await open(null);
  expect(room.view.get().status).toBe("failed");
  // Hearing a message in the failed state starts a new read, which the next line answers.
  room.hear(lines(2)[0]!);
  await answer(lines(1, 2));
  expect(room.view.get().status).toBe("ready");
  expect(shown()).toEqual([1, 2]);
});

it("reports only messages that arrive after the first page", async () => {
  const { room, answer, news } = await open(null);
  // The first successful page follows a failure, so 1 and 2 count as history although news was
  // asked for. Only 3 is new later.
  void room.refresh(true);
  await answer(lines(1, 2));
  void room.refresh(true);
  await answer(lines(1, 2, 3));
  expect(news).toEqual([3]);
});

it("leaves no gap if older messages are requested while it catches up", async () => {
  const { room, answer, shown } = await open(lines(8, 9), true);
  void room.refresh();
  void room.loadOlder();
  // Index 1 is the older page, answered before the newest one. The newest page then shares message
  // 9 with the list, so both parts join.
  await answer(lines(6, 7), true, 1);
  await answer(lines(9, 10), true);
  expect(shown()).toEqual([6, 7, 8, 9, 10]);

  void room.refresh();
  void room.loadOlder();
  // This page shares nothing with the list, which ended at 10, so the list starts again at 18. The
  // older page belongs to the former list and must be dropped, or 4 and 5 would stand directly
  // before 18.
  await answer(lines(18, 19), true);
  await answer(lines(4, 5));
  expect([shown(), room.view.get().hasMore]).toEqual([[18, 19], true]);
});
