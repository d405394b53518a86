// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { ResyncOutcome } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import { BalloonModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);
const stopAt = (state: typeof fresh, player: number, tick: number) =>
  rules.applyMove(state, player, { type: "stop", tick }, random);

/** Waits until the texts and buttons have been updated. */
const afterPaint = () => vi.advanceTimersByTime(20);

const SHARED = { me: { myPlayerId: null } };

beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

async function open(options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new BalloonModule(), options);
  const { table } = play;
  const send = vi.spyOn(table, "send");
  const touch = (kind: string, timeStamp: number, detail = 0) => {
    const event = new MouseEvent(kind, { button: 0, detail, bubbles: true });
    Object.defineProperty(event, "timeStamp", { value: timeStamp });
    table.els.action!.dispatchEvent(event);
  };
  const press = (timeStamp: number) => touch("pointerdown", timeStamp);
  const start = (timeStamp = performance.now()) => touch("click", timeStamp);
  const stops = () => send.mock.calls.map(([move]) => move);
  return { ...play, press, stops, start };
}

it("uses the times of the touch events, even if the page handles them late", async () => {
  const { deliver, press, stops, start } = await open();
  deliver(fresh);
  const began = performance.now();
  vi.advanceTimersByTime(45);
  start(began);
  vi.advanceTimersByTime(4300);
  press(began + 4237);
  afterPaint();
  expect(stops()).toEqual([{ type: "stop", tick: 423 }]);
});

it("the second half of a double tap on start doesn't stop the count", async () => {
  const { table, deliver, press, stops, start } = await open();
  deliver(fresh);
  start();
  vi.advanceTimersByTime(250);
  press(performance.now());
  vi.advanceTimersByTime(100);
  table.els.action!.dispatchEvent(new MouseEvent("click", { detail: 2, bubbles: true }));
  expect(stops()).toEqual([]);
  expect(table.isCounting()).toBe(true);
});

it("ends a count by keyboard", async () => {
  const { deliver, stops, start } = await open();
  deliver(fresh);
  start();
  vi.advanceTimersByTime(3500);
  start();
  afterPaint();
  expect(stops()).toEqual([{ type: "stop", tick: 350 }]);
});

it.each([
  ["on a shared phone", SHARED, { deadline: 1_020_000 }],
  ["online", {}, { clockOffsetMs: 0 }],
])("doesn't reveal the first stop before the count ends, %s", async (_where, options, meta) => {
  const { table, scene, deliver, press, stops, start } = await open(options);
  deliver(fresh, meta);
  start();
  vi.advanceTimersByTime(3200);
  press(performance.now());
  vi.advanceTimersByTime(3790);
  table.onTurnUrgent();
  expect(scene.cue).not.toHaveBeenCalledWith("sfx-urgent", expect.anything());
  expect(stops()).toEqual([]);
  vi.advanceTimersByTime(20);
  expect(stops()).toEqual([{ type: "stop", tick: 320 }]);
});

it("on a slow connection, sends a stop earlier, so that it arrives in time", async () => {
  const { deliver, press, stops, start } = await open();
  deliver(fresh, { deadline: Date.now() + 7000, clockOffsetMs: 0, sendMs: 3200 });
  start();
  vi.advanceTimersByTime(2000);
  press(performance.now());
  vi.advanceTimersByTime(1390);
  expect(stops()).toEqual([]);
  vi.advanceTimersByTime(20);
  expect(stops()).toEqual([{ type: "stop", tick: 200 }]);
});

it.each([
  ["when time runs out", 3500, {}, fresh, ["ui.outOfTime"]],
  ["when the balloon is full", 8000, {}, fresh, []],
  ["for the first player on a shared phone", 3500, SHARED, fresh, []],
  ["for the second one", 3500, SHARED, stopAt(fresh, 1, 300), ["ui.outOfTime"]],
])("tells the player that the count was cut: %s", async (_, left, options, state, said) => {
  const { table, deliver, stops, start } = await open(options);
  const showToast = vi.spyOn(table, "showToast");
  deliver(state, { deadline: Date.now() + left });
  start();
  vi.advanceTimersByTime(7000);
  expect(stops()).toEqual([{ type: "stop", tick: Math.min(700, (left - 400) / 10) }]);
  expect(showToast.mock.calls.map(([text]) => text)).toEqual(said);
});

it("keeps a stop when its player leaves the table", async () => {
  const { table, deliver, press, stops, start } = await open();
  deliver(fresh, { clockOffsetMs: 0 });
  start();
  vi.advanceTimersByTime(2000);
  press(performance.now());
  expect(stops()).toEqual([]);
  table.unmount();
  expect(stops()).toEqual([{ type: "stop", tick: 200 }]);
});

it("on a shared phone, starts counting when the player has taken it", async () => {
  const { table, deliver, start } = await open(SHARED);
  deliver(fresh);
  start();
  expect(table.isCounting()).toBe(false);
  deliver(fresh, { deadline: 1_020_000 });
  afterPaint();
  start();
  expect(table.isCounting()).toBe(true);
});

it.each<[string, (table: BalloonModule) => void]>([
  ["the guide", (table) => table.runAction("rules")],
  ["a dialog of the screen", ({ root }) => (root!.inert = true)],
])("ends a count when %s covers the balloon", async (_, cover) => {
  const { table, deliver, stops, start } = await open();
  deliver(fresh);
  start();
  vi.advanceTimersByTime(250);
  cover(table);
  await vi.advanceTimersByTimeAsync(0);
  expect(stops()).toEqual([{ type: "stop", tick: 25 }]);
});

it("stops the balloon after seven seconds, even on a slow connection", async () => {
  const { table, scene, deliver, start } = await open();
  deliver(fresh, { clockOffsetMs: 0 });
  start();
  vi.advanceTimersByTime(7000);
  afterPaint();
  expect(scene.applyHints!.mock.lastCall).toMatchObject([{ runs: false }]);
  expect(table.els.action!.textContent).toBe("ui.locked");
});

it("stops the count when the other player has left", async () => {
  const { table, deliver, raise, start } = await open();
  deliver(fresh);
  start();
  raise({ type: "match.ended", payload: { rankings: [1, 2], winnerId: 1 } });
  expect(table.hintsFor(table.state!).runs).toBe(false);
});

it("shows the result of a round only after the balloon has burst", async () => {
  const { table, deliver } = await open();
  deliver(fresh);
  const first = stopAt(fresh, 1, 250);
  deliver(rules.forPlayer!(first, 1));
  const settled = stopAt(first, 2, 100);
  deliver(settled);
  afterPaint();
  expect(table.isMoving()).toBe(true);
  expect(table.els.hint!.textContent).toContain("ui.replay");
  vi.advanceTimersByTime(1400);
  expect(table.els.hint!.textContent).toContain("ui.wonRound");
  expect(table.starter(settled)).toBeNull();
  vi.advanceTimersByTime(1400);
  expect(table.starter(settled)).toBe(1);
});

it("on a shared phone, shows a round until the next player has taken the phone", async () => {
  const { table, scene, deliver } = await open(SHARED);
  let comeToRest = () => {};
  scene.whenStill!.mockReturnValue(new Promise<void>((resolve) => (comeToRest = resolve)));
  const first = stopAt(fresh, 1, 250);
  const settled = { ...stopAt(first, 2, 100), moveSeq: first.moveSeq + 1 };
  const { action, hint } = table.els;
  const log = table.els.log as HTMLButtonElement;
  deliver(first, { deadline: 1_020_000 });
  deliver(settled);
  await vi.advanceTimersByTimeAsync(1500);
  expect([action!.dataset.wait, log.disabled, log.style.display]).toEqual([undefined, true, ""]);
  comeToRest();
  await vi.advanceTimersByTimeAsync(20);
  expect(action!.dataset.wait).toBe("next");
  await vi.advanceTimersByTimeAsync(5000);
  expect(hint!.textContent).toContain("ui.tookRound");
  deliver(settled, { deadline: 1_030_000 });
  expect(hint!.textContent).not.toContain("ui.tookRound");
  expect(log.disabled).toBe(false);
});

it("says the same above the board and below it after a stop that ends the round", async () => {
  const { table, deliver, press, start } = await open();
  deliver(stopAt(fresh, 2, 300));
  start();
  vi.advanceTimersByTime(3500);
  press(performance.now());
  afterPaint();
  expect(table.presentation().status(table.state!)?.text).toBe("ui.replay");
  expect(table.els.hint!.textContent).toContain("ui.replay");
});

it("also warns in later rounds when time runs out", async () => {
  const { scene, deliver } = await open();
  const settled = stopAt(stopAt(fresh, 1, 250), 2, 100);
  deliver(fresh);
  deliver(settled, { deadline: 1_020_000, turnSeconds: 20, clockOffsetMs: 0 });
  await vi.advanceTimersByTimeAsync(10_900);
  expect(scene.cue).not.toHaveBeenCalledWith("sfx-urgent", expect.anything());
  await vi.advanceTimersByTimeAsync(200);
  expect(scene.cue).toHaveBeenCalledWith("sfx-urgent", expect.anything());
});

it("sends a stop at once if the page isn't visible", async () => {
  const { deliver, press, stops, start } = await open();
  deliver(fresh);
  start();
  vi.advanceTimersByTime(2000);
  press(performance.now());
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  document.dispatchEvent(new Event("visibilitychange"));
  expect(stops()).toEqual([{ type: "stop", tick: 200 }]);
  afterPaint();
  expect(stops()).toHaveLength(1);
});

it("shows neither verdict nor result before the last balloon has burst", async () => {
  const { table, scene, deliver } = await open();
  scene.whenStill!.mockResolvedValue(undefined);
  const before = stopAt({ ...fresh, scores: { 1: 2, 2: 0 } }, 1, 300);
  deliver(before);
  const line = () => table.presentation().meanwhile!();
  expect(line()).toBeNull();
  deliver({ ...stopAt(before, 2, 700), moveSeq: before.moveSeq + 1 });
  afterPaint();
  const label = () => table.els.action!.textContent;
  expect(table.presentation().activeSeats(before)).toEqual([]);
  expect([table.state!.phase, line(), label()]).toEqual(["finished", "ui.replay", "ui.locked"]);
  await vi.advanceTimersByTimeAsync(2000);
  expect([line(), label()]).toEqual([null, "ui.over"]);
});

it("removes the message about the first stop when the next player takes the phone", async () => {
  const { table, deliver, press, start, host } = await open(SHARED);
  let line: string | undefined;
  host.refreshPresentation = () => {
    line = table.presentation().status(table.state!)?.text;
  };
  deliver(fresh, { deadline: 1_020_000 });
  start();
  vi.advanceTimersByTime(2000);
  press(performance.now());
  expect(line).toBe("ui.saving");
  deliver({ ...stopAt(fresh, 1, 200), moveSeq: 1 }, { deadline: 1_040_000 });
  expect(line).toBeUndefined();
});

it("shows no prompt to a player whose stop is being held back", async () => {
  const { table, deliver, press, start } = await open();
  const acting = () => table.presentation().activeSeats(table.state!);
  deliver(fresh, { clockOffsetMs: 0 });
  start();
  vi.advanceTimersByTime(2000);
  expect(acting()).toEqual([0, 1]);
  press(performance.now());
  expect(acting()).toEqual([1]);
});

it.each([
  ["unchanged", fresh, [0, 1]],
  ["newer", stopAt(fresh, 2, 300), [0]],
  ["newer", stopAt(fresh, 1, 200), [1]],
] as const)(
  "keeps an unanswered stop until the table has been read again: %s",
  async (outcome, next, acting) => {
    let conclude: (outcome: ResyncOutcome) => void = () => {};
    const resync = () => new Promise<ResyncOutcome>((resolve) => (conclude = resolve));
    const { table, deliver, press, stops, start } = await open({ resync });
    const activeSeats = () => table.presentation().activeSeats(table.state!);
    deliver(fresh, { clockOffsetMs: 0 });
    start();
    vi.advanceTimersByTime(2000);
    press(performance.now());
    vi.advanceTimersByTime(5100);
    expect(stops()).toEqual([{ type: "stop", tick: 200 }]);

    vi.advanceTimersByTime(4000);
    expect(activeSeats()).toEqual([1]);
    vi.spyOn(document, "hidden", "get").mockReturnValue(true);
    document.dispatchEvent(new Event("visibilitychange"));
    expect(stops()).toHaveLength(1);
    if (outcome === "newer") deliver(next, { seq: 2, clockOffsetMs: 0 });
    conclude(outcome);
    await vi.advanceTimersByTimeAsync(20);
    expect(activeSeats()).toEqual(acting);
  },
);
