/*
 * Puts a bot seat through offers on a manual clock and checks which moves reach `submit`, at what
 * time, and with which diagnostics. `driverWith` builds the driver with a bot that records its
 * requests in `asked`, and `offer` describes the table with seat 2 to move. The tests then
 * alternate between offering a state and advancing the clock. `clock`, `asked` and `reasons` are
 * replaced before each test, so a driver has to be built inside the test that uses it.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { createManualClock, type ManualClock } from "@/core/manualClock";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import type { BotDecision, BotRequest } from "@/runtime/bots/strategy";
import type { GameMove, GameState } from "@/runtime/rules/state";
import { createBotSeatDriver, NO_BOT_SEATS } from "./botSeatDriver";
import type { BotSeatOptions, SeatOffer } from "./botSeats";

/**
 * The driver only checks that a view exists and passes it on to the bot, so one field is enough.
 */
const view = { phase: "move" } as GameState;
const place = (cell: number): GameMove => ({ type: "place", cell });
const offer = (changes: Partial<SeatOffer> = {}): SeatOffer => ({
  seq: 1,
  turn: 2,
  actors: [2],
  views: { 2: view },
  actor: 1,
  ...changes,
});

let clock: ManualClock;
let asked: BotRequest[];
let reasons: string[];
beforeEach(() => {
  clock = createManualClock();
  asked = [];
  reasons = [];
});

/** A driver for seat 2. Its bot runs on the page, decides at once, and then pauses for a second. */
function driverWith(
  changes: Partial<BotSeatOptions> = {},
  decide: (request: BotRequest) => BotDecision = () => ({
    status: "move",
    move: place(asked.length),
    options: 9,
    thinkMs: 1000,
  }),
) {
  const submit = vi.fn(async (_player: number, _move: GameMove) => "accepted");
  const thinking: number[][] = [];
  const driver = createBotSeatDriver({
    gameId: "hex",
    matchId: "device:hex:1",
    seats: [2],
    players: [1, 2],
    submit,
    pacing: { handoverMs: 0, multiActionTurns: false, independentSeats: false },
    onThinking: (ids) => thinking.push(ids),
    onDiagnostic: ({ reason }) => reasons.push(reason),
    loadSource: async () => ({
      gameId: "hex",
      decide: async () => (request) => {
        // Recorded before deciding, so the default move's cell is the number of the request: the
        // first request plays cell 1, the second cell 2.
        asked.push(request);
        return decide(request);
      },
    }),
    clock,
    ...changes,
  });
  return { driver, submit, thinking };
}

describe("a bot's seat", () => {
  it("thinks for the planned time and plays once", async () => {
    const onPlayed = vi.fn();
    const { driver, submit, thinking } = driverWith({ onPlayed, levels: { 2: "easy" } });
    driver.offer(offer());
    await clock.advance(999);
    // A change caused by another seat doesn't restart the bot.
    driver.offer(offer({ seq: 2 }));
    // Seat 1 caused the second offer while seat 2 was thinking, so the running pause keeps its end
    // at 1000 ms.
    expect(submit).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(submit.mock.calls).toEqual([[2, place(1)]]);
    // `seat` is the index in `players`, so player 2 of [1, 2] has seat 1. The single entry also
    // proves that the second offer asked nothing.
    expect(asked).toMatchObject([{ seq: 1, seat: 1, level: "easy", budgetMs: 700 }]);
    expect(onPlayed).toHaveBeenCalledWith({ playerId: 2 });
    // The list is empty again before `submit` is called, because a seat stops thinking once its
    // move is on its way.
    expect(thinking).toEqual([[2], []]);
  });

  it("plays at the time that the bot has planned, even if the decision took long", async () => {
    const plannedAt = clock.now() + 1000;
    let busyMs = 0;
    // Only `now` is shifted. Timers still run on the manual clock, so the 300 ms look like time
    // that the decision itself has used up.
    const late = { ...clock, now: () => clock.now() + busyMs };
    const slow = driverWith({ clock: late }, ({ askedAt }) => {
      busyMs = 300;
      return { status: "move", move: place(0), options: 9, thinkMs: plannedAt - askedAt };
    });
    slow.driver.offer(offer());
    // The pause is 1000 ms and 300 ms of it are gone when the decision arrives, so 700 ms remain
    // on the manual clock.
    await clock.advance(699);
    expect(slow.submit).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(slow.submit).toHaveBeenCalledTimes(1);
  });

  it("waits until it may act, and stays within its turn", async () => {
    const pacing = { handoverMs: 0, multiActionTurns: true, independentSeats: false };
    const { driver, submit } = driverWith({ pacing });
    // Seat 2 may act here, but it is seat 1's turn and the seats aren't independent, so the bot
    // isn't asked.
    driver.offer(offer({ turn: 1, actors: [1, 2] }));
    await clock.advance(5000);
    expect(asked).toEqual([]);

    // The next state arrives while the first move is still unanswered. The driver can't act on it
    // at once and must come back to it after the answer.
    submit.mockImplementationOnce(async () => {
      driver.offer(offer({ seq: 3, actor: 2 }));
      return "accepted";
    });
    driver.offer(offer({ seq: 2 }));
    await clock.advance(5000);
    // Request 3 can only come from that catching up, since nothing is offered after `submit` has
    // returned.
    expect(asked.map(({ seq }) => seq)).toEqual([2, 3]);
    expect(submit).toHaveBeenCalledTimes(2);
  });

  it("stops when cancelled, in any phase", async () => {
    const { driver, submit } = driverWith();
    driver.offer(offer());
    await clock.advance(500);
    driver.cancel();
    await clock.advance(5000);
    expect(submit).not.toHaveBeenCalled();
    // The sequence number is still 1. After a cancellation the same state starts the bot again,
    // with a full new pause.
    driver.offer(offer({ actor: null }));
    await clock.advance(1000);
    expect(submit).toHaveBeenCalledTimes(1);
    driver.dispose();
    // Not even a newer state wakes a disposed driver.
    driver.offer(offer({ seq: 9 }));
    await clock.advance(5000);
    expect(submit).toHaveBeenCalledTimes(1);
  });
});

describe("a refused move", () => {
  it("is replaced by another one three times, and then by the table's own move", async () => {
    const { driver, submit } = driverWith({ fallback: () => place(99) });
    submit.mockResolvedValue("refused");
    driver.offer(offer());
    await clock.advance(1000);
    // One second covers all four moves, because only the first one waits for a pause. Moves 2 and
    // 3 and the table's move follow their refusals directly.
    expect(submit.mock.calls.map(([, move]) => move.cell)).toEqual([1, 2, 3, 99]);
    expect(asked[2]!.avoid).toEqual([place(1), place(2)].map(canonicalJson));
    // The attempt number is part of the seed, so a bot that decides by its seed doesn't simply
    // repeat itself.
    expect(new Set(asked.map(({ seed }) => seed)).size).toBe(3);
    expect(reasons).toEqual([
      "strategy offered 3 illegal moves; playing the table's own legal move",
      "strategy offered 3 illegal moves; leaving the seat to the turn clock",
    ]);
  });

  it("isn't replaced if it was the table's own move", async () => {
    // Cell 3 is also the bot's third choice. It has just been refused, so sending it again as the
    // table's move would be pointless.
    const { driver, submit } = driverWith({ fallback: () => place(3) });
    submit.mockResolvedValue("refused");
    driver.offer(offer());
    await clock.advance(1000);
    expect(submit).toHaveBeenCalledTimes(3);
    expect(reasons).toEqual([
      "strategy offered 3 illegal moves; leaving the seat to the turn clock",
    ]);
  });
});

describe("a bot that cannot think", () => {
  const fallback = () => place(99);

  it("plays the table's own move if its code can't be loaded", async () => {
    // This promise never settles, so only the cap of 8000 ms can end the wait.
    const { driver, submit } = driverWith({ fallback, loadSource: () => new Promise(() => {}) });
    driver.offer(offer());
    await clock.advance(7999);
    expect(submit).not.toHaveBeenCalled();
    await clock.advance(1);
    expect(submit).toHaveBeenCalledWith(2, place(99));
    expect(reasons).toEqual(["strategy unavailable; playing the table's own legal move"]);
  });

  it("tries to load its code again in the next turn", async () => {
    // Throws at once instead of returning a rejected promise. The driver has to treat both as a
    // failed load.
    const loadSource = vi.fn(() => {
      throw new Error("offline");
    });
    const { driver } = driverWith({ fallback, loadSource });
    driver.offer(offer());
    await clock.advance(0);
    driver.offer(offer({ seq: 2 }));
    await clock.advance(0);
    // A failed load isn't remembered. If it were, the second turn would reuse the first result and
    // the count would stay at 1.
    expect(loadSource).toHaveBeenCalledTimes(2);
    expect(reasons[0]).toBe("bot chunk unavailable: offline");
  });

  it.each<[string, BotDecision, string]>([
    ["none", { status: "none" }, "strategy offered no action for an owed seat"],
    [
      "no move",
      { status: "failed", move: null, options: 0, reason: "unreadable state" },
      "strategy produced no move",
    ],
  ])("plays the table's own move for %s", async (_, decision, reason) => {
    const { driver, submit } = driverWith({ fallback }, () => decision);
    driver.offer(offer());
    await clock.advance(0);
    // Time hasn't advanced, so the table's move is played without a thinking pause.
    expect(submit).toHaveBeenCalledWith(2, place(99));
    // A failed decision first reports its own reason, so the message about the table's move is the
    // last one, not the only one.
    expect(reasons.at(-1)).toBe(`${reason}; playing the table's own legal move`);
  });

  it("plays the table's own move for every seat that was thinking when the worker failed", async () => {
    let breakWorker = () => {};
    const spawnWorker = () => ({
      postMessage() {},
      terminate() {},
      addEventListener: (type: string, listener: never) => {
        // Keeps the error listener, so that the test can let the worker fail at a chosen moment.
        // `postMessage` does nothing, so the worker itself never answers.
        if (type === "error") breakWorker = listener;
      },
    });
    const decide = async () => () => ({ status: "move", move: place(1), options: 1 }) as const;
    // There is no fallback here, so the moves that are submitted in the end have to come from
    // `decide`.
    const { driver, submit } = driverWith({
      seats: [1, 2],
      pacing: { handoverMs: 0, multiActionTurns: false, independentSeats: true },
      loadSource: async () => ({ gameId: "hex", spawnWorker, decide }),
    });
    // Nobody holds the turn. Both seats start only because `independentSeats` is true.
    driver.offer(offer({ turn: null, actors: [1, 2], views: { 1: view, 2: view }, actor: null }));
    await clock.advance(0);
    breakWorker();
    // Both bots still take their time.
    await clock.advance(600);
    expect(submit).not.toHaveBeenCalled();
    await clock.advance(2000);
    // Sorted, because each seat has its own random pause and either may play first.
    expect(submit.mock.calls.map(([player]) => player).sort()).toEqual([1, 2]);
  });

  it("has no seat in games without bots", () => {
    // The explicit `undefined` replaces the helper's default source, because `changes` is spread
    // last.
    expect(driverWith({ loadSource: undefined }).driver).toBe(NO_BOT_SEATS);
    expect(driverWith({ seats: [] }).driver).toBe(NO_BOT_SEATS);
  });
});
