// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { freePairs, type TilePair } from "../board";
import rules from "../rules";
import { createTilePairsSession } from "../session";
import type { TilePairsState } from "../state";
import { TilePairsModule } from "./table";

/**
 * A fixed seed makes the stream give the same numbers on each run, so the initial state and the
 * moves below are repeatable.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const START = Date.UTC(2025, 0, 1);
const phases = rules.timedPhases!;

// biome-ignore format: a board, row by row.
const TILES = [
  1, 2, 3, 3, 2, 1,
  4, 5, 6, 6, 5, 4,
  7, 8, 9, 9, 8, 7,
  10, 11, 12, 12, 11, 10,
];
/**
 * Indices run row by row with six tiles to a row. Each pair is the two ends of one row: tiles 0
 * and 5 are both kind 1, 6 and 11 kind 4, 12 and 17 kind 7. Taking one leaves the others free, so
 * the tests can combine them in any order.
 */
const [FIRST, SECOND, THIRD]: readonly TilePair[] = [
  [0, 5],
  [6, 11],
  [12, 17],
];

/**
 * The clock is set up three seconds before START, so that advancing at START in `fresh` gives a
 * state in which the race is open.
 */
const starting = phases.initializeClock(rules.initialState([1, 2], {}, random), START - 3000);
/**
 * Both players share this one board object. The tests rely on a move returning a new state, since
 * `fresh` is used again after moves were applied to it.
 */
const board = { tiles: TILES, hint: null, hintsUsed: 0 };
const fresh: TilePairsState = {
  ...phases.advancePhase(starting, START, random),
  secret: { 1: board, 2: board },
};
const mine = (state: TilePairsState) => rules.forPlayer!(state, 1);
/**
 * `move` is spread last, so its fields replace the defaults: a hint overrides the type "pair" but
 * keeps the phase key and time.
 */
const act = (state: TilePairsState, player: number, move: object) =>
  rules.applyMove(
    state,
    player,
    { type: "pair", phaseKey: "race:0", serverTimeMs: START, ...move },
    random,
  );
const take = (state: TilePairsState, player: number, pair: TilePair) =>
  act(state, player, { pair });

// Only the date and timeouts are faked here. Intervals and `performance.now()` stay real, which is
// why the solo test installs its own fake timers.
beforeEach(() => {
  vi.useFakeTimers({ now: START + 10, toFake: ["Date", "setTimeout", "clearTimeout"] });
});
afterEach(() => void vi.useRealTimers());

/**
 * The wrapper notes each intent before passing it on, so `sent` also contains those that are
 * refused later. Pairs are logged as their two indices, other moves as their type.
 */
async function openTable(options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new TilePairsModule(), options);
  const sent: unknown[] = [];
  const { host, table } = play;
  const { sendIntent } = host;
  host.sendIntent = (intent, seq) => {
    sent.push(intent.pair ?? intent.type);
    return sendIntent(intent, seq);
  };
  // Clicks the accessible buttons instead of calling the module, so that a pick takes the same
  // path as a player's. Index 11 becomes row 1, column 5.
  const pick = (...indices: number[]) => {
    for (const index of indices) table.targets!.buttonAt(Math.floor(index / 6), index % 6)!.click();
  };
  return { ...play, sent, pick, scene: play.scene as Record<string, ReturnType<typeof vi.fn>> };
}

it("removes a pair at once, and sends the next one after the first is confirmed", async () => {
  const { deliver, pick, sent, answers, table } = await openTable();
  deliver(mine(fresh));
  // Tile 1 lies between tiles 0 and 2, so it is blocked and must not become the selection.
  pick(1);
  expect(table.picks.selected).toBeNull();
  pick(0, 6);
  // A different kind replaces the selected tile.
  expect(table.picks.selected).toBe(6);
  // 11 completes the pair with 6, which goes out. 5 and 0 make a second pair while the first is
  // unanswered: it is queued, yet all four tiles already count as lifted.
  pick(11, 5, 0);
  expect(sent).toEqual([[6, 11]]);
  expect(table.hintsFor(table.state!)).toMatchObject({ lifting: [6, 11, 5, 0] });
  // First the count arrives, then the board, then the answer.
  const once = take(fresh, 1, SECOND!);
  // The public state has the new count without the tiles. That isn't enough to release the queued
  // pair.
  deliver(rules.forPublic!(once), { seq: 2 });
  expect(sent).toHaveLength(1);
  deliver(mine(once), { seq: 2 });
  expect(sent).toEqual([SECOND, [5, 0]]);
  deliver(mine(once), { seq: 2, answers: 1 });
  answers[0]!.resolve("accepted");
  await vi.advanceTimersByTimeAsync(0);
  // The late answer to the first pair must not clear `sent`, which by now holds the second one.
  expect(table.picks.sent).not.toBeNull();
  deliver(mine(take(once, 1, FIRST!)), { seq: 3 });
  answers[1]!.resolve("accepted");
  await vi.waitFor(() =>
    expect(table.hintsFor(table.state!)).toMatchObject({ lifting: [], interactive: true }),
  );
});

it.each(["refused", "uncertain"] as const)(
  "puts the tiles back if a pair is %s",
  async (answer) => {
    const { deliver, pick, sent, answers, table } = await openTable();
    deliver(mine(fresh));
    // The second pair is queued behind the first. A failed answer has to drop both, because the
    // queued one was chosen on a board that assumed the first was gone.
    pick(...FIRST!, ...SECOND!);
    answers[0]!.resolve(answer);
    await vi.waitFor(() => expect(table.picks.sent).toBeNull());
    expect(table.picks.queued).toBeNull();
    pick(...THIRD!);
    expect(sent).toEqual([FIRST, THIRD]);
  },
);

it("keeps the player's board during public states, and reads it once if it is missing", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const { deliver, table } = await openTable({ resync });
  deliver(mine(fresh), { seq: 1 });
  // Only the opponent's count changes here, so the player's tiles still fit and no read is needed.
  const rivals = take(fresh, 2, FIRST!);
  deliver(rules.forPublic!(rivals), { seq: 2 });
  expect(table.state).toMatchObject({ privateBoard: TILES, racers: { 2: { pairs: 1 } } });
  expect(resync).not.toHaveBeenCalled();

  // The pair was taken on another device, so the count has increased, but the board doesn't have
  // the gaps.
  const both = rules.forPublic!(take(rivals, 1, FIRST!));
  // The same state comes twice to show that one gap in knowledge leads to one read, not one per
  // state.
  deliver(both, { seq: 3 });
  deliver(both, { seq: 3 });
  await vi.waitFor(() => expect(table.els["retry-private"]!.hidden).toBe(false));
  expect(resync).toHaveBeenCalledOnce();
  deliver(mine(take(rivals, 1, FIRST!)), { seq: 3 });
  expect(table.els["retry-private"]!.hidden).toBe(true);
});

it("after the player's own pair, waits for the response with the board before reading it", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const { deliver, pick, answers } = await openTable({ resync });
  deliver(mine(fresh), { seq: 1 });
  pick(...FIRST!);
  // The count is ahead of the tiles here too, but the player's own pair is still pending, so the
  // read waits for its answer.
  deliver(rules.forPublic!(take(fresh, 1, FIRST!)), { seq: 2 });
  expect(resync).not.toHaveBeenCalled();
  answers[0]!.resolve("accepted");
  await vi.waitFor(() => expect(resync).toHaveBeenCalledOnce());
});

it("repeats a hint for free while its pair exists, and requests another one after that", async () => {
  const { deliver, sent, table, scene } = await openTable();
  const hinted = act(fresh, 1, { type: "hint", hintRevision: 0 });
  deliver(mine(fresh));
  // The second state differs from the first by its new hint, which is what makes the scene point
  // it out. The click below repeats it without sending anything.
  deliver(mine(hinted));
  expect(scene.pointOut).toHaveBeenCalledWith(FIRST);
  table.els.hint!.click();
  expect(scene.pointOut).toHaveBeenCalledTimes(2);
  expect(sent).toEqual([]);
  expect(table.presentation().status(mine(hinted))!.text).toBe("ui.hintPair");
  const without = { ...mine(hinted), myHint: null };
  expect(table.presentation().status(without)!.text).toBe("ui.pickFirst");
  table.els.alternate!.click();
  expect(sent).toEqual(["hint"]);
});

it("keeps a tile that is selected while the table is read after a lost hint", async () => {
  let answer = () => {};
  // The read stays open until `answer()` is called, so the tile below is picked while it is in
  // progress.
  const resync = () => new Promise<"unchanged">((resolve) => (answer = () => resolve("unchanged")));
  const { deliver, pick, table } = await openTable({ resync });
  deliver(mine(fresh));
  table.els.hint!.click();
  await vi.advanceTimersByTimeAsync(4000);
  pick(0);
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect(table.picks.selected).toBe(0);
});

it("accepts no pair during the countdown, after the end, or from spectators", async () => {
  const { deliver, pick, sent, table } = await openTable();
  deliver(mine(starting));
  expect(table.targets!.targets).toEqual([]);
  deliver(mine(fresh));
  // The closing time itself is already too late: a pick needs the server time to be strictly
  // before it. Setting the clock runs no timers, so the state still says "race" and only this
  // comparison stops the pick.
  vi.setSystemTime(fresh.clock!.closesAtMs);
  pick(...FIRST!);
  expect(sent).toEqual([]);

  const watching = await openTable({ me: { spectating: true, myPlayerId: null } });
  watching.deliver(rules.forPublic!(fresh));
  expect(watching.table.targets!.targets).toEqual([]);
  expect(watching.table.els.hint!.hidden).toBe(true);
});

it("in a solo game, a timer counts the time without updating the board", async () => {
  // The limited fake timers from `beforeEach` must go first: they leave intervals real, and those
  // would not follow `advanceTimersByTime`.
  vi.useRealTimers();
  vi.useFakeTimers();
  const session = createTilePairsSession()!;
  let paused = true;
  // A placeholder until a listener registers, so `resume()` can be called at any time.
  let onPause = (_paused: boolean) => {};
  const simulation = {
    paused: () => paused,
    pause() {},
    resume() {
      paused = false;
      onPause(false);
    },
    checkpoint() {},
    onPause(listener: typeof onPause) {
      onPause = listener;
      return () => {};
    },
    // The table passes milliseconds and the session takes seconds: a step of 50 becomes 0.05.
    advance: (ms: number) => session.advance!(ms / 1000),
    ahead: () => 0,
    isRunning: () => !paused,
    control: () => false,
  };
  const { deliver, scene } = await openTable({
    mode: "solo",
    simulation,
    soloLifecycle: simulation,
    me: { players: [{ id: 1, seat: 0, name: "Sara" }] },
  });
  const state = () => session.state() as TilePairsState;
  expect(paused).toBe(true);
  // A new game starts without a tap on "continue".
  deliver(state());
  vi.advanceTimersByTime(30_000);
  expect(state().solo!.elapsedMs).toBeCloseTo(30_000);
  // Cleared so that only the next state counts. It differs from the last one shown in nothing but
  // time, so the scene must not be updated.
  scene.applyHints!.mockClear();
  deliver(state());
  expect(scene.applyHints).not.toHaveBeenCalled();
  expect(freePairs(state().privateBoard).length).toBeGreaterThan(0);
});

it("shows the practice row complete, even if the code for dialogs loads after the press", async () => {
  const { deliver, table } = await openTable();
  deliver(mine(fresh));
  // Swallows the first call, as if the dialog weren't ready. The next line replays it with the
  // same card, which therefore has to be painted before it is handed over.
  const showSheet = vi.spyOn(table, "showSheet").mockImplementationOnce(() => {});
  table.els.practice!.click();
  table.showSheet(showSheet.mock.lastCall![0]);
  const tiles = table.els.sheet!.querySelectorAll(".tp-practice__tile");
  expect([...tiles].map(({ textContent }) => textContent).join("")).toBe("◆●▲▲●◆");
});
