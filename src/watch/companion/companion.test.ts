/*
 * Runs the companion against scripted answers and a clock that is moved by hand, and checks its
 * view, its memory and the requests it sends. `openDrawer` builds this scene and waits for the
 * first load; `open` does the same with a prediction that loads well. The cheers are tested for
 * repeats, keys, waits and refusals, the predictions for voting once, closing and failed loads.
 */
import { describe, expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions } from "@/core/requests/request";
import { createStore } from "@/core/store";
import { emptyCompanionMemory } from "@/match/online/companion/records";
import { cheersLeft, createCompanion, secondsToWait } from "./companion";

/**
 * Milliseconds, while the server's times are in seconds; hence the division by 1000 in `closesAt`.
 */
const START = 1_000_000_000;
const SIDES = [
  { side: 0, seats: [0, 2] },
  { side: 1, seats: [1, 3] },
];
/**
 * Closes 60 seconds after the start. The limit by `seq` is added only in the test that needs it.
 */
const PREDICTION = { open: true, closesAt: START / 1000 + 60, sides: SIDES, choice: null };

type Answer = { status: number; data?: unknown; retryAfter?: number };

/** Opens a drawer with the given answers of the server, in order. The last one is repeated. */
async function openDrawer(prediction: Answer, ...answers: Answer[]) {
  const clock = createManualClock(START);
  const memory = createStore(emptyCompanionMemory());
  const sent: { path: string; body?: Record<string, unknown> }[] = [];
  const log: string[] = [];
  // Changeable, so that a test can move `seq` while the drawer is open.
  const scene = { seq: 5, prediction };
  const companion = createCompanion(
    {
      matchId: "../7",
      memory,
      seq: () => scene.seq,
      localTime: (seconds) => seconds * 1000,
      onStale: () => log.push("stale"),
    },
    {
      clock,
      track: (kind) => log.push(kind),
      request: (async (path: string, { body }: ApiRequestOptions = {}) => {
        sent.push({ path, body: body as Record<string, unknown> });
        // Only the loading of the prediction has no body. Votes and cheers have one and take the
        // next scripted answer.
        const asked = body === undefined ? scene.prediction : answers[0]!;
        // The last answer is never removed, so a single `{ status: 503 }` fails every attempt.
        if (body !== undefined && answers.length > 1) answers.shift();
        // `data: null` comes before the spread, so it only fills in for an answer without data.
        return { ok: asked.status === 200, data: null, ...asked };
      }) as never,
    },
  );
  const close = companion.open();
  // Lets the first load finish without moving the time.
  await clock.advance(0);
  const cheers = () => sent.filter(({ path }) => path.endsWith("/cheers")).map(({ body }) => body!);
  return { companion, memory, clock, scene, sent, cheers, log, close };
}

const open = (...answers: Answer[]) => openDrawer({ status: 200, data: PREDICTION }, ...answers);
/**
 * `retryAfter` is in seconds, so the wait ends at `START + 5000`.
 */
const SENT = { status: 200, data: { used: 1, limit: 10, retryAfter: 5 } };

describe("a cheer", () => {
  it("with a lost response is sent again with the same key, automatically or by hand", async () => {
    const { companion, memory, clock, cheers, log } = await open(
      { status: 503 },
      { status: 0 },
      { status: 503 },
      SENT,
      SENT,
    );
    companion.takeSide(1);
    void companion.cheer("bravo");
    // A failed cheer is repeated once after 1000 ms: there is one request at 999 and a second at
    // 1000. That one fails too, so the cheer is lost.
    await clock.advance(999);
    expect(cheers()).toHaveLength(1);
    await clock.advance(1);
    expect(cheers()).toHaveLength(2);
    expect(companion.view.get().status).toBe("lost");

    // By hand, there are again up to two attempts. The 503 and then `SENT` make four requests in
    // all, with one key between them.
    void companion.sendAgain();
    await clock.advance(1000);
    expect(cheers()).toHaveLength(4);
    expect(new Set(cheers().map(({ key }) => key)).size).toBe(1);
    expect(cheers()[3]).toMatchObject({ kind: "bravo", seat: 1 });
    expect(memory.get()).toMatchObject({ pending: null, used: 1, sending: false });
    // Four requests, but the cheer is tracked once.
    expect(log).toEqual(["cheer"]);

    // The wait of 5 seconds must pass first. The confirmed cheer is no longer pending, so the same
    // kind now gets a new key.
    await clock.advance(5000);
    await companion.cheer("bravo");
    expect(cheers()[4]!.key).not.toBe(cheers()[3]!.key);
  });

  it("for another side than the lost one is a new cheer", async () => {
    const { companion, clock, cheers } = await open({ status: 503 });
    // Each round makes two requests, a second apart. The first two rounds are for side 1 and share
    // the key in requests 0 to 3; the third is for side 0 and begins at request 4 with a new key.
    for (const side of [1, 1, 0]) {
      companion.takeSide(side);
      void companion.cheer("great");
      await clock.advance(1000);
    }
    const keys = cheers().map(({ key }) => key);
    expect(new Set(keys.slice(0, 4)).size).toBe(1);
    expect(keys[4]).not.toBe(keys[0]);
  });

  it("that was being sent when the drawer closed still counts, and isn't repeated", async () => {
    const { companion, memory, clock, cheers, close } = await open({ status: 503 }, SENT);
    companion.takeSide(0);
    void companion.cheer("great");
    // Between the failed attempt and its repeat at 1000 ms. The cheer counts as being sent during
    // this pause too.
    await clock.advance(500);
    expect(memory.get().sending).toBe(true);
    // Closing cancels the repeat, so `SENT` is never reached. The cheer stays pending, and the
    // section can offer to send it again.
    close();
    await clock.advance(5000);
    expect(cheers()).toHaveLength(1);
    expect(memory.get()).toMatchObject({ sending: false, pending: { kind: "great" } });
  });

  // Each case has the status, the server's response and what is remembered. A 429 is `wait` if it
  // has the server's message, otherwise `busy`. Null stands for a match that can't be watched any
  // more: `onStale` is called and no status is set.
  it.each([
    ["sent", SENT, { used: 1, spent: false, waitUntil: START + 5000 }],
    ["sent", { status: 200, data: { used: 10, limit: 10 } }, { spent: true }],
    ["sent", { status: 200 }, { used: null, spent: false }],
    [
      "wait",
      { status: 429, data: { ...SENT.data, message: "watch.errors.cheer_wait" } },
      { waitUntil: START + 5000 },
    ],
    ["busy", { status: 429, retryAfter: 3 }, { waitUntil: START + 3000 }],
    ["busy", { status: 429 }, { waitUntil: 0 }],
    ["spent", { status: 409, data: { message: "watch.errors.cheer_spent" } }, { spent: true }],
    ["failed", { status: 500 }, { waitUntil: 0 }],
    [null, { status: 409, data: { message: "watch.errors.ended" } }, {}],
    [null, { status: 403, data: { message: "switches.off.spectate" } }, {}],
  ])("is %s if the server responds with %j", async (status, answer, remembered) => {
    const { companion, memory, log } = await open(answer);
    companion.takeSide(0);
    // The clock stands still here, so this could not finish if one of these responses led to a
    // repeat. A 500 is therefore final, unlike 503 or 0.
    await companion.cheer("support");
    expect(companion.view.get().status).toBe(status);
    expect(memory.get()).toMatchObject({ ...remembered, pending: null, sending: false });
    expect(log.includes("stale")).toBe(status === null);
  });

  it("is allowed again after a wait counted in whole seconds", async () => {
    const { companion, memory, clock } = await open(SENT);
    companion.takeSide(0);
    await companion.cheer("support");
    const shown = () => secondsToWait(memory.get(), companion.view.get().now);
    const seconds = [shown()];
    for (let second = 0; second < 5; second++) {
      await clock.advance(1000);
      seconds.push(shown());
    }
    // The wait ends at `START + 5000`. The view's time moves every second, and the last step gives
    // exactly 0, when cheers are allowed again.
    expect(seconds).toEqual([5, 4, 3, 2, 1, 0]);
    expect(cheersLeft(memory.get())).toBe(9);
  });
});

describe("a prediction", () => {
  const CHOSEN = { ...PREDICTION, choice: 1, split: [{ side: 1, percent: 100 }] };

  it("can be made once, and selects the side for cheers", async () => {
    const { companion, memory, log } = await open({ status: 200, data: CHOSEN });
    // Both calls start before a response arrives, and the second is ignored. The single `vote` in
    // the log shows this; the choice alone wouldn't, because the scripted answer has choice 1 in
    // any case.
    await Promise.all([companion.predict(1), companion.predict(0)]);
    expect(memory.get()).toMatchObject({ prediction: { choice: 1 }, side: 1 });
    expect(log).toEqual(["vote"]);
  });

  it("isn't reverted by an older response", async () => {
    const { companion, memory } = await open({ status: 200, data: CHOSEN });
    await companion.predict(1);
    // This load responds with `PREDICTION`, whose choice is null, like a response from before the
    // vote.
    await companion.load();
    expect(memory.get().prediction?.choice).toBe(1);
  });

  it("closes by time, with the match, or by the server", async () => {
    const { companion, memory, clock, scene, sent } = await openDrawer(
      { status: 200, data: { ...PREDICTION, closesAtSeq: 9 } },
      { status: 409, data: { message: "watch.errors.vote_closed" } },
    );
    expect(companion.isOpen()).toBe(true);
    // Reaching the limit of 9 is enough to close it.
    scene.seq = 9;
    expect(companion.isOpen()).toBe(false);
    // Back below the limit, so only the time can close it now: it is open at 59,999 ms and closed
    // at 60,000.
    scene.seq = 8;
    await clock.advance(59_999);
    expect(companion.isOpen()).toBe(true);
    await clock.advance(1);
    expect(companion.isOpen()).toBe(false);
    // The vote isn't sent after the closing time; the one request is the first load.
    await companion.predict(0);
    expect(sent).toHaveLength(1);

    const other = await open({ status: 409, data: { message: "watch.errors.vote_closed" } });
    await other.companion.predict(0);
    // A refusal by the server is stored as `open: false`. Closing by time isn't stored: in the
    // first drawer `open` is still true, and `isOpen` works it out from the clock.
    expect(other.memory.get().prediction).toMatchObject({ open: false, choice: null });
    expect(memory.get().prediction?.open).toBe(true);
  });

  // The first response has status 200 but a side without seats, and counts as a failed load. For a
  // match that has ended, `load` stays at `loading` and `onStale` is called, so no retry is
  // offered.
  it.each([
    ["failed", { status: 200, data: { ...PREDICTION, sides: [{ side: 0, seats: [] }] } }, []],
    ["failed", { status: 0 }, []],
    ["loading", { status: 409, data: { message: "watch.errors.ended" } }, ["stale"]],
  ])("is %s if the first response is %j", async (load, answer, expected) => {
    const { companion, log } = await openDrawer(answer);
    expect(companion.view.get().load).toBe(load);
    expect(log).toEqual(expected);
  });
});
