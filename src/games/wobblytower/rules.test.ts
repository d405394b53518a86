/*
 * Checks the swing, the balance and the rules of Wobbly tower against worked numbers. Most tests
 * build a state with the tower helper, drop a floor at a chosen time and look at the state that
 * results. With the swing's phase set to 0, the time and the number of floors alone decide where a
 * floor lands.
 */
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import rules, { type WobblyTowerState } from "./rules";
import { findCollapse, safeWindow, swingAmplitude, swingOffset, swingPeriod } from "./tower";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * The opening seat is drawn at random, so turn and seat are both fixed here to let player 1 begin.
 */
const opened = { ...rules.initialState([1, 2], {}, random), turn: 1, openingSeat: 0 as const };
/**
 * Floors alternate between the seats from the bottom up. The drift is not worked out from the
 * centres: it stays at zero unless changes sets it.
 */
const tower = (centres: number[], changes: Partial<WobblyTowerState> = {}): WobblyTowerState => ({
  ...opened,
  phaseMs: 0,
  floors: centres.map((x, floor) => ({ x, seat: (floor % 2) as 0 | 1 })),
  ...changes,
});

/** A time at which the floor hangs at this offset from the middle. */
function momentOf(offset: number, floors: number): number {
  const [reach, period] = [swingAmplitude(floors), swingPeriod(floors)];
  const moments = [...Array(period).keys()];
  return moments.find((moment) => swingOffset(moment, 0, floors) === offset) ?? reach;
}
const drop = (serverTimeMs: number): GameMove => ({ type: "drop", serverTimeMs });

it("swings faster and farther with each floor", () => {
  expect([0, 1000, 2000, 3000, 4000].map((ms) => swingOffset(ms, 0, 0))).toEqual([
    -300, 0, 300, 0, -300,
  ]);
  // With 15 floors a period takes 2800 ms. A time of -700 is the same point as 2100, three
  // quarters through, where the floor crosses the middle.
  expect([swingPeriod(15), swingAmplitude(15), swingOffset(-700, 0, 15)]).toEqual([2800, 700, 0]);
});

// A floor is 500 from centre to edge, and reaching the edge already counts as falling. In the
// fifth case floors 1 to 3 average (300 + 600 + 600) / 3 = 500, exactly the edge of floor 0. In
// the last, all six average 390.5, past the bottom floor's own edge at -136 + 500 = 364, so the
// whole tower tips at joint 0.
it.each<[number[], object | null]>([
  [[0, 0, 0, 499], null],
  [[0, 0, 0, 500], { joint: 3, side: 1, pivot: 500 }],
  [[0, 0, 0, -500], { joint: 3, side: -1, pivot: -500 }],
  [[0, 300, 600, 240], null],
  [[0, 300, 600, 600], { joint: 1, side: 1, pivot: 500 }],
  [[-136, 20, 361, 379, 652], null],
  [[-136, 20, 361, 379, 652, 1067], { joint: 0, side: 1, pivot: 364 }],
])("finds where a tower of %j breaks", (centres, collapse) => {
  expect(findCollapse(centres)).toEqual(collapse);
});

it("finds exactly the offsets that keep the tower standing", () => {
  // Both bounds are themselves falls: at offset 0 the new floor hangs at 600 and brings the upper
  // three to an average of 500.
  expect(safeWindow([0, 300, 600])).toEqual([-500, 0]);
  for (const centres of [[], [200], [0, 250, -100], [0, 300, 600], [100, 300, 200, 500]]) {
    const [low, high] = safeWindow(centres)!;
    const reach = swingAmplitude(centres.length);
    for (let offset = -reach; offset <= reach; offset += 1) {
      const stands = findCollapse([...centres, (centres.at(-1) ?? 0) + offset]) === null;
      expect(stands, `${centres} ${offset}`).toBe(low < offset && offset < high);
    }
  }
});

it("a floor lands where it was released, but never before it was ready", () => {
  // The time the player sent, 5, is replaced by the referee's 1000.
  const stamped = rules.withServerTime!({ type: "drop", serverTimeMs: 5 }, 1000);
  expect(stamped).toEqual(drop(1000));
  const after = rules.applyMove(tower([]), 1, stamped, random);
  expect(after).toMatchObject({ floors: [{ x: 0, seat: 0 }], readyAtMs: 2100, turn: 2 });
  expect(rules.actionNotBeforeMs!(after, 2)).toBe(2100);
  // The drop comes at 1800 but the floor is ready only at 2100, so it lands where the swing is at
  // 2100.
  const early = rules.applyMove(after, 2, drop(1800), random);
  expect(early.lastDrop).toMatchObject({ atMs: 2100, x: swingOffset(2100, 0, 1) });
  expect(rules.readState(JSON.parse(JSON.stringify(early)))).toEqual(early);
});

it("ends when the tower falls, or with the smaller drift when it is complete", () => {
  const fall = rules.applyMove(tower([0, 300, 600]), 1, drop(momentOf(0, 3)), random);
  expect(fall).toMatchObject({ winner: 2, endReason: "collapse", readyAtMs: null });
  const last = drop(momentOf(0, 15));
  // The sixteenth floor lands dead centre and adds no drift, so the given numbers decide.
  const summit = (drift: [number, number]) =>
    rules.applyMove(tower(Array(15).fill(0), { drift }), 1, last, random).winner;
  expect([summit([5, 5]), summit([5, 4]), summit([4, 5])]).toEqual(["draw", 2, 1]);
});

it("refuses other moves and damaged saves", () => {
  // The turn is checked before the kind of move, hence not_your_turn for player 2's spin.
  // Resigning is open out of turn, so there the extra field is what fails.
  const refused: [string, number, object][] = [
    ["bad_intent", 1, { type: "drop", aim: 3 }],
    ["bad_intent", 1, { type: "spin" }],
    ["not_your_turn", 2, { type: "spin" }],
    ["bad_intent", 2, { type: "resign", x: 1 }],
    ["bad_intent", 1, drop(-1)],
  ];
  for (const [code, player, move] of refused) {
    const send = () => rules.validateMove(tower([0]), player, move as GameMove);
    expect(send).toThrow(`wobblytower.errors.${code}`);
  }
  // In order: a fallen tower still in play, a full tower still in play, a phase one past its
  // range, a finished game with a player to move, an unknown field, and a seat that doesn't exist.
  const damaged: object[] = [
    tower([0, 300, 600, 600]),
    tower(Array(16).fill(0)),
    tower([0], { phaseMs: 4000 }),
    tower([0], { phase: "finished", winner: 1 }),
    { ...tower([]), floors: [{ x: 0, seat: 0, colour: "red" }] },
    { ...tower([]), floors: [{ x: 0, seat: 2 }] },
  ];
  for (const state of damaged) expect(rules.readState(state)).toBeNull();
});

it("a save from a phone with a wrong clock doesn't keep players waiting", () => {
  const now = 50_000;
  const restored = (readyAtMs: number | null) =>
    rules.restoredAt!(tower([0], { readyAtMs }), now).readyAtMs;
  // A wait is cut to at most 1100 ms from now. Shorter waits, past times and null stay as they
  // are.
  expect([now + 3_600_000, now + 500, now - 9000, null].map(restored)).toEqual([
    now + 1100,
    now + 500,
    now - 9000,
    null,
  ]);
});
