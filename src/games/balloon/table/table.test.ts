// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import { BalloonModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const fresh = rules.initialState([1, 2], {}, random);
const stopAt = (state: typeof fresh, player: number, tick: number) =>
  rules.applyMove(state, player, { type: "stop", tick }, random);

beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
afterEach(() => void vi.useRealTimers());

async function open(options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new BalloonModule(), options);
  const { table } = play;
  const send = vi.spyOn(table, "send");
  const press = (timeStamp: number) => {
    const event = new MouseEvent("pointerdown", { button: 0, bubbles: true });
    Object.defineProperty(event, "timeStamp", { value: timeStamp });
    table.els.action!.dispatchEvent(event);
  };
  const stops = () => send.mock.calls.map(([move]) => move);
  return { ...play, press, stops, start: () => table.els.action!.click() };
}

it("takes the finger's own moment, however late the page hears of it", async () => {
  const { deliver, press, stops, start } = await open();
  deliver(fresh);
  start();
  const began = performance.now();
  vi.advanceTimersByTime(4300);
  press(began + 4237);
  expect(stops()).toEqual([{ type: "stop", tick: 423 }]);
});

it("does not end a count with the second tap of its start", async () => {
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
  expect(stops()).toEqual([{ type: "stop", tick: 350 }]);
});

it.each([
  ["on a shared phone", { me: { myPlayerId: null } }, {}],
  ["online", {}, { clockOffsetMs: 0 }],
])("keeps the first stop to itself until the count ends, %s", async (_where, options, meta) => {
  const { deliver, press, stops, start } = await open(options);
  deliver(fresh, meta);
  start();
  vi.advanceTimersByTime(3200);
  press(performance.now());
  vi.advanceTimersByTime(3790);
  expect(stops()).toEqual([]);
  vi.advanceTimersByTime(20);
  expect(stops()).toEqual([{ type: "stop", tick: 320 }]);
});

it("tells how a round went only after the balloon has burst", async () => {
  const { table, deliver } = await open();
  deliver(fresh);
  const first = stopAt(fresh, 1, 250);
  deliver(rules.forPlayer!(first, 1));
  const settled = stopAt(first, 2, 100);
  deliver(settled);
  expect(table.isMoving()).toBe(true);
  expect(table.els.hint!.textContent).toContain("ui.replay");
  vi.advanceTimersByTime(1400);
  expect(table.els.hint!.textContent).toContain("ui.wonRound");
  expect(table.starter(settled)).toBeNull();
  vi.advanceTimersByTime(1400);
  expect(table.starter(settled)).toBe(1);
});
