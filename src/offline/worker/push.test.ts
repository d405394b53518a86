/*
 * Runs the push code against a record in memory, mocked windows and a clock that the tests set.
 * Each test starts after a claim and a commit, so one registration is current and its marker
 * matches the sample payload. The tests then send messages, taps and page requests, and look at
 * the mocks, the replies and the record.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { createPush, type Push } from "./push";
import type { PushWorkerRecord } from "./pushRecord";

const id = (digit: number) => `00000000-0000-4000-8000-00000000000${digit}`;
const marker = { v: 1, sessionRef: "7", generation: id(1) } as const;
const payload = { v: "2", destination: "inbox", generation: id(1), notificationId: id(9) };
const message = { ...payload, title: "Tarnivo", body: "سارا دعوتت کرد." };

let push: Push;
let record: PushWorkerRecord;
let now: number;
/**
 * `focus` rejects here, so tests with an open window also cover a browser that refuses it.
 */
const window = {
  focused: false,
  visibilityState: "visible",
  focus: vi.fn(async () => Promise.reject(new Error("not now"))),
  postMessage: vi.fn(),
};
const show = vi.fn(async () => {});
const openWindow = vi.fn(async () => {});
const unsubscribe = vi.fn(async () => {});
const windows: (typeof window)[] = [];

beforeEach(async () => {
  // This clears only the recorded calls; the mocks keep their implementations.
  vi.clearAllMocks();
  record = { revision: "initial", marker: null, pending: null };
  now = 0;
  windows.length = 0;
  push = createPush({
    records: {
      read: async () => record,
      async change(change) {
        // The change works on a copy, so a change that returns false leaves the record as it was.
        const next = structuredClone(record);
        const isChanged = change(next);
        if (isChanged) record = next;
        return isChanged;
      },
    },
    windows: async () => windows,
    openWindow,
    show,
    closeShown: async () => {},
    unsubscribe,
    now: () => now,
  });
  // The claim replaces "initial" with id(2), and the commit has to name that same revision.
  const claimed = { type: "PUSH_CLAIM", expectedRevision: "initial", revision: id(2) };
  expect(await push.answer(claimed)).toBe(true);
  expect(await push.answer({ type: "PUSH_COMMIT", revision: id(2), marker })).toBe(true);
});

const arrive = (data: unknown) => push.received({ json: () => data });
const tap = () => push.clicked({ data: payload, close() {} });
const take = (from: object = marker) => push.answer({ type: "PUSH_TAKE", ...from });

it("shows messages for the current session, with sound only if the page isn't visible", async () => {
  await arrive(message);
  expect(show).toHaveBeenLastCalledWith(
    "Tarnivo",
    expect.objectContaining({ body: message.body, renotify: true, silent: false, data: payload }),
  );
  // The copy shares its `postMessage` mock with `window`, which is why the call can be checked
  // there.
  windows.push({ ...window, focused: true });
  await arrive(message);
  expect(show).toHaveBeenLastCalledWith("Tarnivo", expect.objectContaining({ silent: true }));
  expect(window.postMessage).toHaveBeenCalledWith({ type: "QEB_PUSH", payload });
});

it.each([
  ["of another registration", { ...message, generation: id(3) }],
  ["with a title that is too long", { ...message, title: "x".repeat(81) }],
  ["of two lines", { ...message, body: "one\ntwo" }],
  ["that is none", "hello"],
])("ignores a message %s", async (_what, data) => {
  // With a window open, a message that wrongly passed would show up in `postMessage` too.
  windows.push(window);
  await arrive(data);
  expect(show).not.toHaveBeenCalled();
  expect(window.postMessage).not.toHaveBeenCalled();
});

it("keeps a tap for two minutes, for the page that it opens", async () => {
  await tap();
  expect(openWindow).toHaveBeenCalledWith("/notifications");
  // A page of another session gets nothing and leaves the tap in place for the next request.
  expect(await take({ ...marker, sessionRef: "8" })).toBeNull();
  expect(await take()).toEqual(payload);
  // The first successful request has removed the tap.
  expect(await take()).toBeNull();
  await tap();
  // The tap was stored at 0, and 121,000 ms is past the limit of 120,000.
  now = 121_000;
  expect(await take()).toBeNull();
});

it("passes a tap to an open window, even if that can't be focused", async () => {
  windows.push(window);
  await tap();
  expect(window.postMessage).toHaveBeenCalledWith({ type: "QEB_PUSH_TAP", payload });
  expect(openWindow).not.toHaveBeenCalled();
});

it("ignores late changes to a registration that was cleared or replaced", async () => {
  const clear = { type: "PUSH_CLEAR", generation: id(1), revision: null, nextRevision: id(4) };
  // Neither condition holds: the revision is null, and id(5) isn't the generation of the marker.
  expect(await push.answer({ ...clear, generation: id(5) })).toBe(false);
  expect(unsubscribe).not.toHaveBeenCalled();
  expect(await push.answer(clear)).toBe(true);
  expect(unsubscribe).toHaveBeenCalled();
  // The clear has set the revision to id(4), so a commit for id(2) comes too late.
  expect(await push.answer({ type: "PUSH_COMMIT", revision: id(2), marker })).toBe(false);
  expect(await push.answer({ type: "PUSH_STATE" })).toEqual({ revision: id(4), generation: null });
  await push.lost();
  expect(record.revision).not.toBe(id(4));
  await arrive(message);
  expect(show).not.toHaveBeenCalled();
});
