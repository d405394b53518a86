import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { actionAt, actionCount, type LegalActionList } from "@/runtime/rules/legalActions";
import type { GameMove } from "@/runtime/rules/state";
import { aimOf, type BallPosition } from "../cue/tablePhysics";
import { type Group, judgePoolShot } from "./judgement";
import rules, { respotEight } from "./rules";
import { type PoolState, targetsOf } from "./state";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

const shot = (changes: object = {}): GameMove => ({
  type: "shot",
  aim: 0,
  power: 50,
  follow: 0,
  side: 0,
  pocket: null,
  ...changes,
});

/** A position after the break, with the first player to move. */
function position(balls: BallPosition[], group: Group = 0): PoolState {
  const opened = rules.initialState([1, 2], {}, random);
  const changes = { phase: "play", breaking: false, hand: null, turn: 1, breaker: 1 } as const;
  const groups = { 1: group, 2: group && ((3 - group) as Group) };
  const state: PoolState = { ...opened, ...changes, openingSeat: 0, balls, groups };
  return { ...state, targets: targetsOf(state) };
}

const play = (state: PoolState, move: GameMove) => {
  const after = rules.applyMove(state, 1, move, random);
  expect(rules.readState(JSON.parse(JSON.stringify(after)))).toEqual(after);
  return after;
};

const EIGHT: BallPosition = [8, 30000, 30000];

it("racks the eight in the middle, and one ball of each kind in the back corners", () => {
  for (let count = 0; count < 30; count += 1) {
    const { order, turn, breaker, balls, phase, hand } = rules.initialState([1, 2], {}, random);
    expect(order.toSorted((a, b) => a - b)).toEqual([...Array(15).keys()].map((id) => id + 1));
    expect([order[4], turn, phase, hand]).toEqual([8, breaker, "place", "head"]);
    expect(order[10]! < 8).not.toBe(order[14]! < 8);
    expect(balls).toContainEqual([order[0], 18000, 18000]);
  }
  expect(() => rules.initialState([4, 4], {}, random)).toThrow("two different players");
});

it.each<[string, Group, number | null, { first?: number; rails?: number[]; pots?: number[] }]>([
  ["continue potted 1", 0, null, { first: 3, pots: [3] }],
  ["continue potted null", 0, null, { first: 3, pots: [3, 11] }],
  ["pass no_pot null", 1, null, { first: 3, pots: [11] }],
  ["pass no_pot null", 0, null, { first: 3, rails: [0] }],
  ["ball_in_hand no_rail null", 0, null, { first: 3 }],
  ["ball_in_hand no_contact null", 0, null, { rails: [0] }],
  ["ball_in_hand wrong_first null", 1, null, { first: 11, pots: [3] }],
  ["ball_in_hand scratch null", 0, null, { first: 3, pots: [3, 0] }],
  ["lose early_eight null", 0, null, { first: 3, pots: [8] }],
])("judges a shot: %s", (expected, group, call, { first = null, rails = [], pots = [] }) => {
  const balls: BallPosition[] = [[0, 900, 900], [3, 9000, 900], [11, 9000, 9000], EIGHT];
  const dropped = pots.map((id): [number, number, number] => [id, 2, 50]);
  const result = { first, rails, pots: dropped };
  const { next, reason, assigned } = judgePoolShot(balls, result, false, group, call);
  expect(`${next} ${reason} ${assigned}`).toBe(expected);
});

it("the eight wins in the called pocket, and loses in any other", () => {
  const state = position(
    [
      [0, 30000, 64000],
      [8, 34000, 70000],
      [11, 9000, 9000],
    ],
    1,
  );
  expect(state.targets).toEqual([8]);
  const aim = aimOf(4000, 6000);
  const called = (pocket: number | null) => () => play(state, shot({ aim, power: 30, pocket }));
  expect(called(null)).toThrow("pool.errors.bad_call");
  expect(called(3)()).toMatchObject({ winner: 1, endReason: "called_eight" });
  expect(called(2)()).toMatchObject({ winner: 2, endReason: "illegal_eight" });
});

it("after a foul, the rival can place the cue ball anywhere", () => {
  const state = position([[0, 900, 60000], [3, 30000, 9000], EIGHT]);
  const after = play(state, shot({ aim: 4096, power: 5 }));
  expect(after).toMatchObject({ phase: "place", hand: "any", turn: 2 });
  const moves = rules.legalActions(after, 2) as LegalActionList;
  const count = actionCount(moves);
  for (const index of [0, 5000, count - 1]) {
    const place = actionAt(moves, index);
    rules.validateMove(after, 2, place);
    expect(moves.indexOf(place)).toBe(index);
  }
  expect(() => rules.validateMove(after, 2, { type: "place", x: 30000, y: 9100 })).toThrow(
    "pool.errors.bad_placement",
  );
});

it("racks again after an invalid break, and after twenty turns without a pot", () => {
  const opened = { ...rules.initialState([1, 2], {}, random), turn: 1, breaker: 1 } as PoolState;
  const placed = play({ ...opened, openingSeat: 0 }, { type: "place", x: 18000, y: 55000 });
  const short = play(placed, shot({ power: 2 }));
  expect(short).toMatchObject({ breaking: true, breaker: 2, turn: 2, order: opened.order });
  expect(short.lastShot).toMatchObject({ reason: "illegal_break", next: "rerack" });
  const dry = { ...position([[0, 900, 60000], [3, 30000, 9000], EIGHT]), dry: 19 };
  const stale = play(dry, shot({ aim: 4096, power: 5 }));
  expect(stale).toMatchObject({ breaking: true, breaker: 1, turn: 1, dry: 0 });
  expect(stale.lastShot!.reason).toBe("stalemate");
});

it("puts the eight back on a free spot", () => {
  const at = (balls: BallPosition[]) => respotEight(balls).find(([id]) => id === 8);
  expect(at([[0, 900, 900]])).toEqual([8, 18000, 18000]);
  expect(at([[3, 18000, 18000]])).toEqual([8, 18000, 16200]);
});

it("refuses impossible moves", () => {
  const state = position([[0, 900, 60000], [3, 30000, 9000], EIGHT]);
  const refused: [string, GameMove][] = [
    ["bad_intent", { type: "push" }],
    ["bad_intent", { ...shot(), extra: 1 }],
    ["bad_intent", { type: "resign", why: "" }],
    ["bad_strike", shot({ power: 0 })],
    ["bad_strike", shot({ follow: 8, side: 1 })],
    ["bad_call", shot({ pocket: 1 })],
    ["bad_placement", { type: "place", x: 9000, y: 9000 }],
  ];
  const inHand: PoolState = { ...state, phase: "place", hand: "any" };
  expect(() => rules.validateMove(inHand, 1, { type: "place", x: "9000", y: 9000 })).toThrow(
    "pool.errors.bad_placement",
  );
  for (const [code, move] of refused) {
    expect(() => rules.validateMove(state, 1, move), code).toThrow(`pool.errors.${code}`);
  }
  expect(() => rules.validateMove(state, 2, shot())).toThrow("pool.errors.not_your_turn");
});
