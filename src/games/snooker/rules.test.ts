import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { actionAt, actionCount, type LegalActionList } from "@/runtime/rules/legalActions";
import type { GameMove } from "@/runtime/rules/state";
import { aimOf, type BallPosition } from "../cue/tablePhysics";
import rules, { pointsRemaining } from "./rules";
import { snookerSight } from "./sight";
import { respotColours } from "./snookerTable";
import type { SnookerState } from "./state";
import { opened, outcome, position, shot } from "./testPosition";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const WHITE: BallPosition = [0, 18000, 50000];
const BLACK: BallPosition = [12, 18000, 6500];
const PINK: BallPosition = [11, 18000, 18000];
const RED: BallPosition = [1, 9000, 40000];

const play = (state: SnookerState, move: GameMove, player = 1) => {
  const after = rules.applyMove(state, player, move, random);
  expect(rules.readState(JSON.parse(JSON.stringify(after)))).toEqual(after);
  return after;
};

it("starts with 75 points on the table, and the cue ball in the D", () => {
  expect([pointsRemaining(opened), opened.targets]).toEqual([75, [1, 2, 3, 4, 5, 6]]);
  expect(() => play(opened, shot())).toThrow("snooker.errors.bad_strike");
  const places = rules.legalActions(opened, 1) as LegalActionList;
  for (const index of [0, 3000, actionCount(places) - 1]) {
    const place = actionAt(places, index);
    expect([play(opened, place).phase, places.indexOf(place)]).toEqual(["play", index]);
  }
  expect(() => play(opened, { type: "place", x: 18000, y: 57000 })).toThrow("bad_placement");
});

const REDS = position([WHITE, RED, [2, 30000, 9000], PINK, BLACK]);
const AFTER_RED = { on: "colour" } as const;
const CLEAR = { on: "clear", colourOn: 11 } as const;

it.each<[string, SnookerState, Parameters<typeof outcome>[1], number | null, object]>([
  ["scored", REDS, { firsts: [1], pots: [1, 2] }, null, { on: "colour", scores: [2, 0], turn: 1 }],
  ["safety", REDS, { firsts: [1] }, null, { turn: 2, phase: "play", dryVisits: 1 }],
  ["no_contact", REDS, {}, null, { scores: [0, 4], phase: "choice", turn: 2 }],
  ["wrong_first", REDS, { firsts: [12] }, null, { scores: [0, 7] }],
  ["wrong_pot", REDS, { firsts: [1], pots: [1, 11] }, null, { scores: [0, 6], on: "red" }],
  ["scratch", REDS, { firsts: [1], pots: [0] }, null, { scores: [0, 4], hand: "d" }],
  [
    "scored",
    position([WHITE, RED, PINK, BLACK], AFTER_RED),
    { firsts: [12], pots: [12] },
    12,
    { scores: [7, 0], on: "red", turn: 1 },
  ],
  [
    "scored",
    position([WHITE, PINK, BLACK], AFTER_RED),
    { firsts: [12], pots: [12] },
    12,
    { on: "clear", colourOn: 11, balls: [WHITE, PINK, BLACK] },
  ],
  [
    "scored",
    position([WHITE, PINK, BLACK], CLEAR),
    { firsts: [11], pots: [11] },
    null,
    { colourOn: 12, balls: [WHITE, BLACK], scores: [6, 0] },
  ],
])("judges %s", (reason, state, result, nominate, expected) => {
  const after = outcome(state, result, shot({ nominate }));
  expect(after.lastShot!.reason).toBe(reason);
  expect(after).toMatchObject(expected);
});

it("the cue ball must be played away from a ball that it touches", () => {
  const touching = position([WHITE, [1, 18000, 48940], PINK, BLACK]);
  const after = (aim: number) => outcome(touching, {}, shot({ aim })).lastShot!.reason;
  expect([after(0), after(4096)]).toEqual(["touching_push", "safety"]);
});

it("a miss can be replayed five times; three with a full view of the ball lose the frame", () => {
  let state = outcome(REDS, {});
  expect(state).toMatchObject({ choices: ["accept", "again", "restore"], misses: 1 });
  const again = play({ ...state, moveSeq: 1 }, { type: "choice", option: "restore" }, 2);
  expect(again).toMatchObject({ turn: 1, phase: "play", balls: REDS.balls, misses: 1 });
  state = outcome({ ...REDS, misses: 2, fullMisses: 2 }, {});
  expect(state).toMatchObject({ winner: 2, endReason: "three_misses" });
  const hidden = position([WHITE, [1, 18000, 30000], [12, 17000, 40000]]);
  expect(outcome({ ...hidden, misses: 4 }, {}).choices).toEqual(["accept", "again", "anywhere"]);
});

it("gives a free ball if neither edge of any ball on can be hit", () => {
  const hidden: BallPosition[] = [WHITE, [1, 18000, 30000], [12, 18000, 40000]];
  expect(snookerSight(hidden, [1], 18000, 50000)).toEqual({
    full: false,
    any: false,
    snookered: true,
    effective: [12],
  });
  const fouled = outcome({ ...position(hidden), turn: 2 }, {});
  const after = play({ ...fouled, moveSeq: 1 }, { type: "choice", option: "accept" });
  expect(after).toMatchObject({ freeBall: true, nominations: [12], targets: [1] });
  // A free ball counts as a red, and returns to the table.
  const potted = outcome(after, { firsts: [12], pots: [12] }, shot({ nominate: 12 }));
  expect(potted).toMatchObject({ scores: [5, 0], on: "colour" });
  expect(potted.balls).toContainEqual(BLACK);
});

it("the black decides a tied frame, and a leader can claim the last one", () => {
  const last = position([WHITE, BLACK], { on: "clear", colourOn: 12, scores: [20, 27] });
  const level = outcome(last, { firsts: [12], pots: [12] });
  expect(level).toMatchObject({ choices: ["first", "second"], turn: 2, balls: [BLACK] });
  const second = play({ ...level, moveSeq: 1 }, { type: "choice", option: "second" }, 2);
  expect(second).toMatchObject({ turn: 1, phase: "place", tieBreaker: 1, hand: "d" });

  const ahead = position([WHITE, BLACK], { on: "clear", colourOn: 12, scores: [30, 20] });
  expect(ahead.choices).toEqual(["claim"]);
  expect(play(ahead, { type: "choice", option: "claim" })).toMatchObject({ winner: 1 });
  // The opponent can't catch up any more, so the frame ends at once.
  expect(outcome(ahead, { firsts: [12] })).toMatchObject({ winner: 1, endReason: "frame_score" });
});

it("racks again after eighteen shots without a pot", () => {
  const state = { ...position([WHITE, RED, PINK, BLACK]), dryVisits: 17, scores: [9, 4] as const };
  const aim = aimOf(RED[1] - WHITE[1], RED[2] - WHITE[2]);
  const after = play({ ...state, scores: [9, 4] }, shot({ aim: aim + 9, power: 30 }));
  expect(after).toMatchObject({ phase: "place", turn: 1, scores: [0, 0], dryVisits: 0 });
  expect([after.lastShot!.reason, after.moveNumber]).toEqual(["stalemate", 1]);
});

it("puts colours back on the highest free spot, or near their own", () => {
  const at = (balls: BallPosition[], id: number) =>
    respotColours(balls, [id])
      .find(([ball]) => ball === id)!
      .slice(1);
  expect(at([[1, 18000, 6500]], 12)).toEqual([18000, 18000]);
  const covered = [7, 8, 9, 10, 11, 12].map((id, index): BallPosition => {
    const [, x, y] = opened.balls.find(([ball]) => ball === id)!;
    return [index + 1, x, y];
  });
  expect(at(covered, 12)).toEqual([18000, 6500 - 1061]);
});

it("refuses impossible moves", () => {
  const colour = position([WHITE, PINK, BLACK], AFTER_RED);
  const refused: [SnookerState, string, GameMove][] = [
    [colour, "bad_strike", shot()],
    [colour, "bad_strike", shot({ nominate: 7 })],
    [REDS, "bad_strike", shot({ nominate: 11 })],
    [REDS, "bad_choice", { type: "choice", option: "claim" }],
    [REDS, "bad_placement", { type: "place", x: 18000, y: 58000 }],
    [REDS, "bad_intent", { type: "resign", why: "" }],
  ];
  for (const [state, code, move] of refused) {
    expect(() => rules.validateMove(state, 1, move), code).toThrow(`snooker.errors.${code}`);
  }
});

it("drops unknown fields of a save, but refuses them in its last shot", () => {
  const after = play(play(opened, { type: "place", x: 18000, y: 60000 }), shot());
  expect(rules.readState({ ...after, more: 1 })).toEqual(after);
  const { contacts, ...lastShot } = after.lastShot!;
  expect(rules.readState({ ...after, lastShot })).toMatchObject({ lastShot });
  expect(rules.readState({ ...after, lastShot: { ...lastShot, more: 1 } })).toBeNull();
});
