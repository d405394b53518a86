/*
 * Runs the preview on a manual clock with scripted answers, so that polling, expiry and the
 * joining of pages can be checked at exact times. The helper `open` gives one clock to the preview
 * and to the real read recovery, makes the room active and waits for the first read. A test then
 * advances the clock and compares the shown messages with the reads that were made. The last test
 * needs no clock, because it checks how a response is parsed.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { createReadRecovery, type ReadOutcome } from "@/core/requests/readRecovery";
import type { ChatMessage } from "../chat/chatMessages";
import { openPreview, type PreviewPage, readPreviewPage } from "./preview";

/**
 * The id is made from `seq`, so the same number in two pages means the same message. The preview
 * compares ids to see whether pages connect.
 */
const lines = (...seqs: number[]) =>
  seqs.map((seq) => ({ id: `${seq}`, seq, kind: "text", body: "" }) as ChatMessage);

/** A guest who reads from the start, with these answers in order. */
async function open(...answers: (PreviewPage | { status: number; retryAfter?: number })[]) {
  const clock = createManualClock();
  const reads: [seconds: number, before: number | null][] = [];
  async function read(_: string | null, before: number | null): Promise<ReadOutcome<PreviewPage>> {
    reads.push([clock.now() / 1000, before]);
    // The last answer stays in the list and is repeated, so a test with one answer gets it for
    // later polls too.
    const answer = answers.length > 1 ? answers.shift()! : answers[0]!;
    return "room" in answer ? { ok: true, value: answer } : { ok: false, ...answer };
  }
  let becomeUsable = () => {};
  const world = {
    clock,
    usable: () => true,
    onUsable(callback: () => void) {
      becomeUsable = callback;
      return () => {};
    },
  };
  const preview = openPreview(
    () => true,
    read,
    clock,
    (options) => createReadRecovery(options, world),
  );
  preview.setActive(true);
  await clock.advance(0);
  const shown = () => preview.view.get().lines?.map(({ seq }) => seq) ?? null;
  // `becomeUsable` is copied at this point, so a test can't call a callback that is registered
  // later.
  return { clock, preview, reads, shown, becomeUsable };
}

it("retries at growing intervals, but never sooner than the server allows", async () => {
  const { clock, reads, preview } = await open({ status: 404 });
  await clock.advance(900_000);
  // The pauses are 60, 120 and 240 seconds, and then stay at 240.
  expect(reads.map(([at]) => at)).toEqual([0, 60, 180, 420, 660, 900]);
  preview.close();

  const busy = await open({ status: 404, retryAfter: 100 });
  await busy.clock.advance(101_000);
  // The server's 100 seconds plus half a second is longer than the first pause of 60.
  expect(busy.reads.map(([at]) => at)).toEqual([0, 100.5]);
});

it("continues a read that stopped while the page was hidden", async () => {
  const page = { room: "a", messages: lines(1), hasMore: false };
  const { clock, preview, shown, becomeUsable } = await open({ status: 0 }, page);
  preview.setActive(false);
  await clock.advance(5_000);
  becomeUsable();
  preview.setActive(true);
  await clock.advance(0);
  expect(shown()).toEqual([1]);
});

it("shows nothing older than two minutes", async () => {
  const first = { room: "a", messages: lines(5, 6), hasMore: false };
  const { clock, preview, shown } = await open(first, { status: 404 });
  await clock.advance(119_000);
  // The poll at 30 seconds failed, which sets `failed` but leaves the page from second 0 until its
  // age reaches 120 seconds.
  expect([shown(), preview.view.get().failed]).toEqual([[5, 6], true]);
  await clock.advance(1_000);
  expect(shown()).toBe(null);
});

it("keeps older pages while they connect to the newest, and starts again in another room", async () => {
  const { clock, preview, reads, shown } = await open(
    { room: "a", messages: lines(5, 6), hasMore: true },
    { room: "a", messages: lines(3, 4), hasMore: true },
    { room: "a", messages: lines(6, 7), hasMore: true },
    { room: "b", messages: lines(1), hasMore: false },
  );
  preview.loadOlder();
  await clock.advance(0);
  expect([shown(), reads.at(-1)]).toEqual([
    [3, 4, 5, 6],
    [0, 5],
  ]);
  await clock.advance(30_000);
  // Message 6 is in both pages, so 3 to 5 stay in front of the new 6 and 7.
  expect(shown()).toEqual([3, 4, 5, 6, 7]);
  const { filling } = preview.view.get();
  await clock.advance(30_000);
  expect([shown(), preview.view.get().filling]).toEqual([[1], filling + 1]);
});

it("accepts a room without a name, and ignores other responses", () => {
  const pages = [{ room: 7, messages: [] }, { messages: lines(1) }, { room: "a" }, null];
  const read = pages.map((page) => readPreviewPage(page));
  expect(read.map((page) => page && [page.room, page.messages.length])).toEqual([
    ["7", 0],
    [null, 1],
    null,
    null,
  ]);
});
