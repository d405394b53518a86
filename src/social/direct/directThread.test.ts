/*
 * Checks how a thread merges overlapping reads, and how `threadRows` groups messages. `open`
 * injects a page reader whose promises stay pending until the test answers them, so each test
 * decides in which order requests finish. Ids and bodies are derived from `seq`, which lets most
 * expectations be plain lists of numbers.
 */
import { expect, it } from "vitest";
import { settle } from "@/core/manualClock";
import type { ChatMessage } from "../chat/chatMessages";
import type { DirectPage } from "./directMessages";
import { openDirectThread } from "./directThread";
import { threadRows } from "./threadRows";

const line = (seq: number, publicId: string | null = "sara", at = seq): ChatMessage => ({
  id: `${seq}`,
  seq,
  kind: "text",
  body: `${seq}`,
  at,
  user: { publicId, name: "" },
});
const lines = (...seqs: number[]) => seqs.map((seq) => line(seq));

/** A conversation with Sara, in which the test gives the server's answers in any order. */
async function open(first: DirectPage) {
  const asked: { before?: number; answer: (result: object) => void }[] = [];
  // Opening a thread starts a read at once, so the first request is already queued when `answer`
  // is called below.
  const thread = openDirectThread(
    "sara",
    (_, before) => new Promise((answer) => asked.push({ before, answer: answer as never })),
  );
  // Takes a request out of the queue, so `which` counts only those still pending. Null stands for
  // a failed request. Returns the request's `before`, and waits first so that any follow-up
  // request is queued by then.
  async function answer(page: DirectPage | null, which = 0) {
    const [{ before, answer: give }] = asked.splice(which, 1) as [(typeof asked)[number]];
    give(page ? { ok: true, status: 200, data: page } : { ok: false, status: 0, data: null });
    await settle();
    return before;
  }
  await answer({ canSend: true, ...first });
  return { thread, answer, asked, shown: () => thread.lines.get().map(({ seq }) => seq) };
}

it("keeps its messages when a read fails, and reports that only if nothing was ever loaded", async () => {
  const { thread, answer } = await open({ messages: lines(5), more: false });
  void thread.refresh();
  await answer(null);
  expect(thread.view.get()).toMatchObject({ failed: false, hasMore: false, canSend: true });
  // Leaves the conversation empty. A failed read must still not count as a failed load, because
  // `loading` decides that and not the number of messages.
  thread.remove("5");
  void thread.refresh();
  await answer(null);
  expect(thread.view.get()).toMatchObject({ failed: false, canSend: true });
  const unread = openDirectThread("sara", async () => ({ ok: false, status: 0, data: null }));
  await settle();
  expect(unread.view.get().failed).toBe(true);
});

it("hides messages that the server no longer returns, until it does again", async () => {
  const { thread, answer, shown } = await open({ messages: lines(3, 4, 5), more: true });
  thread.adopt(line(6));
  void thread.refresh();
  thread.adopt(line(7));
  // The page covers everything from 4 on, so the missing 5 is withheld. Only messages held when
  // the request began are compared, which spares 7.
  await answer({ canSend: true, messages: lines(4, 6), more: true });
  // The seventh message was sent after the request, and the third is older than the page.
  expect(shown()).toEqual([3, 4, 6, 7]);
  // A withheld message can't return through the live channel, only through a later page, as below.
  thread.adopt(line(5));
  expect(shown()).toEqual([3, 4, 6, 7]);
  void thread.refresh();
  await answer({ canSend: true, messages: lines(5, 6, 7), more: true });
  expect(shown()).toEqual([3, 4, 5, 6, 7]);

  // Unlike a withheld message, a removed one stays away even if a page contains it. A null author
  // isn't in `hidden`, so 9 is shown.
  thread.remove("6");
  void thread.refresh();
  await answer({ canSend: true, messages: lines(6, 7), more: true, hidden: ["omid"] });
  thread.adopt(line(8, "omid"));
  thread.adopt(line(9, null));
  expect(shown()).toEqual([3, 4, 5, 7, 9]);
});

// `close` only stops the search through older pages after a friendship has ended; other answers
// are still merged.
it("still finds out whether a message has arrived when the player has left", async () => {
  const { thread, answer, shown } = await open({ messages: lines(1), more: false });
  thread.close();
  void thread.refresh();
  await answer({ canSend: true, messages: [line(1), line(2, "me")], more: false });
  expect(shown()).toEqual([1, 2]);
});

it("requests older messages again if a newer response was faster", async () => {
  const { thread, answer, asked, shown } = await open({ messages: lines(8, 9), more: true });
  void thread.loadOlder();
  void thread.refresh();
  await answer({ canSend: true, messages: lines(8, 9), more: true }, 1);
  // The refresh was requested later but answered first, so this older page is discarded and
  // requested again from 8.
  expect(await answer({ canSend: true, messages: lines(1), more: false })).toBe(8);
  expect(await answer({ canSend: true, messages: lines(6, 7), more: false })).toBe(8);
  expect([shown(), thread.view.get().hasMore, asked.length]).toEqual([[6, 7, 8, 9], false, 0]);
});

it("leaves no gap if older messages are requested while it catches up", async () => {
  const { thread, answer, shown } = await open({ messages: lines(8, 9), more: true });
  void thread.refresh();
  void thread.loadOlder();
  await answer({ canSend: true, messages: lines(6, 7), more: true }, 1);
  await answer({ canSend: true, messages: lines(9, 10), more: true });
  expect(shown()).toEqual([6, 7, 8, 9, 10]);

  // The newest page, 18 and 19, doesn't touch 10, so the transcript restarts there. Messages 4 and
  // 5 would leave a gap, so older ones are requested again, now before 18.
  void thread.refresh();
  void thread.loadOlder();
  await answer({ canSend: true, messages: lines(18, 19), more: true });
  await answer({ canSend: true, messages: lines(4, 5), more: false });
  expect(await answer({ canSend: true, messages: lines(16, 17), more: true })).toBe(18);
  expect([shown(), thread.view.get().hasMore]).toEqual([[16, 17, 18, 19], true]);
});

it("removes older messages after the friendship has ended", async () => {
  const { thread, answer, asked, shown } = await open({ messages: lines(7, 8, 9), more: true });
  void thread.loadOlder();
  await answer({ canSend: true, messages: [line(2, "me"), ...lines(3, 4, 5, 6)], more: true });
  void thread.refresh();
  // Withholds 9 and reaches back to 8, while the partner's oldest held message is 3. Hence one
  // more request before 8, whose answer reaches 0 and withholds 2, 3, 4, 6 and 7. Message 0 isn't
  // added, since this search only removes.
  await answer({ canSend: false, messages: lines(8), more: true });
  expect(await answer({ canSend: false, messages: lines(0, 5), more: true })).toBe(8);
  expect([shown(), asked.length]).toEqual([[5, 8], 0]);
});

it("groups messages of one author within five minutes, on the same day in Tehran", () => {
  // 20:30 UTC is midnight in Tehran. Messages 1 and 2 are exactly 300 seconds apart and still
  // grouped, 5 and 6 are 301 apart and not, and 4 and 5 are split by the day despite a gap of one
  // second.
  const midnight = Date.UTC(2025, 0, 1, 20, 30) / 1000;
  const rows = threadRows(
    [
      line(1, "sara", midnight - 600),
      line(2, "sara", midnight - 300),
      line(3, "me", midnight - 200),
      line(4, "me", midnight - 1),
      line(5, "me", midnight),
      line(6, "me", midnight + 301),
      line(7, null, midnight + 302),
    ],
    "sara",
  );
  const marks = ({ mine, opensDay, continues, goesOn }: (typeof rows)[number]) =>
    [mine && "mine", opensDay && "day", continues && "continues", goesOn && "goes on"]
      .filter(Boolean)
      .join();
  expect(rows.map(marks)).toEqual([
    "day,goes on",
    "continues",
    "mine,goes on",
    "mine,continues",
    "mine,day",
    "mine",
    "",
  ]);
});
