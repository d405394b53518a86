/*
 * Tests the page's runner and the worker's side of the conversation together, on a clock that
 * moves only when a test advances it. A fake worker stands between them: given a strategy it
 * really decides, otherwise it only records what it hears, and the test makes it answer or fail by
 * hand. Diagnostics collect in a shared array that is reset, like the clock, before each test.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { createManualClock, type ManualClock, settle } from "@/core/manualClock";
import type { GameMove, GameState } from "../rules/state";
import { type BotWorker, defineBot } from "./entry";
import { type BotDiagnostic, createBotRunner } from "./runner";
import type { BotRequest, BotStrategy } from "./strategy";
import { serveBotWorker } from "./worker";

/**
 * The choice among 50 cells depends only on the seed, so the worker and the page must find the
 * same move for the same request.
 */
const strategy: BotStrategy = {
  gameId: "hex",
  readState: (raw) => raw,
  actions: () => Array.from({ length: 50 }, (_, cell): GameMove => ({ type: "place", cell })),
  choose: (_, actions, { random }) => actions[Math.floor(random() * actions.length)]!,
};
const request = (changes: Partial<BotRequest> = {}): BotRequest => ({
  gameId: "hex",
  matchId: "device:hex:1",
  seq: 1,
  askedAt: 0,
  playerId: 2,
  seat: 1,
  state: { phase: "move" } as GameState,
  budgetMs: 700,
  nodeBudget: 1000,
  seed: 77,
  ...changes,
});

/**
 * `heard` holds what the page sent; `says` and `fails` play the worker's part towards the page.
 */
interface FakeWorker extends BotWorker {
  heard: { kind: string; requestId: number }[];
  says(data: unknown): void;
  fails(): void;
}

/** Clones messages like a real worker. Decides requests only if it is given a strategy. */
function fakeWorker(clock: ManualClock, thinks?: BotStrategy): FakeWorker {
  // `page` holds the listeners on the page's side, and `inside` those that `serveBotWorker` adds
  // within the worker. Keeping them apart stops a message from reaching its own sender.
  const page: Record<string, ((event: { data?: unknown }) => void)[]> = { message: [], error: [] };
  const inside: ((event: MessageEvent) => void)[] = [];
  const worker = {
    heard: [] as FakeWorker["heard"],
    postMessage(message: FakeWorker["heard"][number]) {
      worker.heard.push(message);
      // Listeners are called before `postMessage` returns. Cloning gives the receiver its own
      // copy, and makes a message that can't be cloned throw.
      for (const hear of inside) hear({ data: structuredClone(message) } as MessageEvent);
    },
    terminate: vi.fn(),
    addEventListener: (type: string, listener: never) => page[type]!.push(listener),
    says: (data: unknown) => {
      for (const hear of page.message!) hear({ data });
    },
    fails: () => {
      for (const hear of page.error!) hear({});
    },
  };
  if (thinks) {
    const scope = {
      addEventListener: (_: "message", hear: (event: MessageEvent) => void) => inside.push(hear),
      postMessage: (answer: unknown) => worker.says(structuredClone(answer)),
    };
    serveBotWorker(thinks, scope, clock);
  }
  return worker as unknown as FakeWorker;
}

let clock: ManualClock;
let diagnostics: BotDiagnostic[];
beforeEach(() => {
  clock = createManualClock();
  diagnostics = [];
});
/**
 * `spawn` and `load` can be replaced, so a test can make either way of deciding fail. The returned
 * object also has the spy, which counts how many workers were started.
 */
function runnerOver(worker: FakeWorker, load = async () => strategy) {
  const spawn = vi.fn(() => worker);
  const runner = createBotRunner(
    defineBot("hex", spawn, load),
    (diagnostic) => diagnostics.push(diagnostic),
    clock,
  );
  return { ...runner, spawn };
}
const reasons = () => diagnostics.map(({ reason }) => reason);

describe("a bot's runner", () => {
  it("gives up a worker that doesn't respond, and finds the same move on the page", async () => {
    // The decision of a working worker serves as the reference for the silent one below.
    const awake = runnerOver(fakeWorker(clock, strategy)).decide(request());
    await clock.advance(0);
    const inWorker = await awake;
    expect(inWorker?.status).toBe("move");

    const silent = fakeWorker(clock);
    const runner = runnerOver(silent);
    const answer = vi.fn();
    void runner.decide(request()).then(answer);
    // The request allows 700 ms, but the runner gives up on the worker only at 4300 ms. One
    // millisecond earlier there must be no answer yet.
    await clock.advance(4299);
    expect(answer).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(answer).toHaveBeenCalledWith(inWorker);
    expect(silent.terminate).toHaveBeenCalled();
    expect(reasons()).toEqual(["worker overran its budget"]);

    // This request has the same seed, so it gets the same move. The counts show that it went to
    // the page directly: the old worker heard nothing new, and no second one was started.
    expect(await runner.decide(request({ seq: 2 }))).toEqual(inWorker);
    expect(silent.heard).toHaveLength(1);
    expect(runner.spawn).toHaveBeenCalledTimes(1);
  });

  it("decides only the newest request on the page if the worker fails", async () => {
    const worker = fakeWorker(clock);
    const runner = runnerOver(worker);
    const older = runner.decide(request());
    // Both requests are still open when the worker fails. The older one resolves to null, and only
    // the newer one is decided and reported.
    const newer = runner.decide(request({ seq: 2 }));
    worker.fails();
    expect(await older).toBeNull();
    expect((await newer)?.status).toBe("move");
    expect(diagnostics).toMatchObject([{ seq: 2, reason: "worker raised an error" }]);
  });

  it("ignores a decision for another position", async () => {
    const worker = fakeWorker(clock);
    const answer = runnerOver(worker).decide(request({ seq: 5 }));
    const { gameId, matchId, playerId } = request();
    const outcome = { status: "none" };
    // The request id fits the open request, but `seq` is 4 instead of 5, so the id alone isn't
    // enough to accept an answer.
    worker.says({ kind: "decided", requestId: 1, gameId, matchId, seq: 4, playerId, outcome });
    expect(await answer).toBeNull();
    expect(reasons()).toEqual(["worker answered a different position"]);
  });

  it("cancels requests at once, and tells the worker", async () => {
    const thinks = { ...strategy, choose: vi.fn(strategy.choose) };
    const worker = fakeWorker(clock, thinks);
    const runner = runnerOver(worker);
    const called = runner.decide(request());
    runner.cancelAll();
    expect(await called).toBeNull();
    // Gives the worker the chance to decide, so that the next check proves the request was dropped
    // there and not just ignored on the page.
    await clock.advance(10);
    expect(thinks.choose).not.toHaveBeenCalled();

    runner.dispose();
    expect(await runner.decide(request())).toBeNull();
    expect(worker.terminate).toHaveBeenCalled();
  });

  it("loads a strategy again after a failure", async () => {
    const load = vi.fn(async () => strategy).mockRejectedValueOnce(new Error("offline"));
    const runner = runnerOver(fakeWorker(clock), load);
    // With no worker to start, both requests below have to load the strategy on the page. The
    // first load is rejected; a remembered rejection would make the second request fail as well.
    runner.spawn.mockImplementation(() => {
      throw new Error("no workers here");
    });
    expect(await runner.decide(request())).toEqual({
      status: "failed",
      move: null,
      options: 0,
      reason: "strategy unavailable: offline",
    });
    expect((await runner.decide(request()))?.status).toBe("move");
  });

  it("fails if the strategy takes too long to load, and uses it once it is there", async () => {
    // `load` replaces this with the resolver of its promise, so the test decides when the strategy
    // arrives.
    let arrive = (_strategy: BotStrategy) => {};
    const load = () => new Promise<BotStrategy>((resolve) => (arrive = resolve));
    const worker = fakeWorker(clock);
    const runner = runnerOver(worker, load);
    const answer = vi.fn();
    void runner.decide(request()).then(answer);
    worker.fails();
    await clock.advance(4300);
    expect(answer).toHaveBeenCalledWith(expect.objectContaining({ status: "failed" }));
    // Resolves the promise of the first load. A second load would hang, since nothing resolves it,
    // so the move below shows that the late strategy was kept.
    arrive(strategy);
    expect((await runner.decide(request({ seq: 2 })))?.status).toBe("move");
  });
});

describe("the worker", () => {
  it("decides in order, accepts cancellations in between, and ignores invalid messages", async () => {
    const worker = fakeWorker(clock, strategy);
    const answered: number[] = [];
    // Listens on the page's side, where the worker's answers arrive.
    worker.addEventListener("message", ({ data }: MessageEvent) => answered.push(data.requestId));
    const ask = (requestId: number, changes = {}) =>
      worker.postMessage({ kind: "decide", requestId, request: request(changes) });
    ask(1);
    ask(2);
    // The unknown level makes the whole message invalid, so it gets no answer at all, not even a
    // failed decision.
    ask(3, { level: "hard" });
    ask(4);
    // The cancellation arrives after all four requests but before the clock moves, while request 2
    // is still queued.
    worker.postMessage({ kind: "cancel", requestId: 2 });
    await clock.advance(0);
    await settle();
    expect(answered).toEqual([1, 4]);
  });
});
