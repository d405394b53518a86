import { describe, expect, it } from "vitest";
import type { GameState } from "@/runtime/rules/state";
import { resultWithForfeits } from "./forfeits";
import { createLocalTable, type LocalTable, restoreLocalTable } from "./localTable";
import { closingRules, phasedRules, place, plainRules, SEAT_ONE_BEGINS } from "./testRules";
import { turnClockPolicy } from "./turnClock";

const now = () => 0;
const turnModel = {
  kind: "sequential",
  multiActionTurns: false,
  turnsCanReturnToSameSeat: false,
} as const;
const conduct = { turnModel, maxMissedTurns: 3 };

const openTable = (engine = plainRules) =>
  createLocalTable({ engine, seats: 2, stream: SEAT_ONE_BEGINS, now, ...conduct });

const reload = (table: LocalTable) =>
  restoreLocalTable(plainRules, conduct, JSON.parse(JSON.stringify(table.snapshot())), now)!;

/** Lets the seat's time run out and plays the missed turn. */
function missTurn(table: LocalTable, seat: number) {
  const timeout = table.timeout(seat);
  if (timeout.kind !== "standIn") return timeout;
  expect(table.standIn(timeout.turn, table.fallback(seat)!).outcome).toBe("accepted");
  expect(timeout.turn.done).toBe(true);
  return timeout;
}

describe("missed turns", () => {
  it("are played by a substitute, and the third in a row loses the game", () => {
    let table = openTable();
    for (const col of [0, 1]) {
      expect(missTurn(table, 1)).toMatchObject({ kind: "standIn", forfeited: false });
      table.play(2, place(4, col * 2));
      table = reload(table);
    }
    const before = table.snapshot();
    expect(table.current().missedTurns).toEqual({ 1: 2 });
    expect(table.timeout(1)).toMatchObject({ kind: "ended" });
    table = reload(table);
    expect(table.current()).toMatchObject({
      seq: before.seq + 1,
      actors: [],
      result: { finished: true, rankings: [2, 1], reason: "timeout", tiers: [], draw: false },
    });
    expect(table.snapshot().moves).toBe(before.moves);
    expect(table.play(2, place(3, 3))).toMatchObject({ envelope: { seq: before.seq + 1 } });
  });

  it("are reset by the player's next own move", () => {
    const table = openTable();
    missTurn(table, 1);
    table.play(2, place(4, 0));
    table.play(1, place(3, 0));
    expect(table.current().missedTurns).toEqual({});
  });

  it("count only for the seat on turn, and are played only once", () => {
    const table = openTable();
    expect(table.timeout(2)).toMatchObject({ kind: "stale", envelope: { seq: 0 } });
    const timeout = table.timeout(1);
    if (timeout.kind !== "standIn") throw new Error(timeout.kind);
    for (let attempt = 0; attempt < 40; attempt++) table.standIn(timeout.turn, place(9, 9));
    expect(timeout.turn.done).toBe(true);
    expect(table.standIn(timeout.turn, place(0, 0))).toMatchObject({
      key: "tictactoe.errors.not_your_turn",
    });
  });
});

it.each([closingRules, phasedRules])(
  "refuses games whose phases end for all players at once",
  (engine) => {
    expect(() => openTable(engine as typeof plainRules)).toThrow("no same-device table");
  },
);

it.each([
  ["[2, 1, 4, 3], 2 and 4 gone", [2, 1, 4, 3], [], [2, 4], false, [1, 3, 4, 2], []],
  ["two pairs, one of them broken", [1, 2, 3, 4], [2, 2], [2], false, [1, 3, 4, 2], [1, 2, 1]],
  ["a pair that breaks up", [1, 2, 3], [2, 1], [2], false, [1, 3, 2], []],
  ["a draw", [1, 2, 3], [3], [1], true, [2, 3, 1], [3]],
])(
  "ranks players who forfeited last: %s",
  (_name, rankings, tiers, forfeited, draw, ranked, groups) => {
    const result = { finished: true, rankings, tiers, draw };
    expect(resultWithForfeits(result, forfeited)).toMatchObject({
      rankings: ranked,
      tiers: groups,
    });
  },
);

it.each([
  ["the turn moves on", {}, { turn: 1 }, { turn: 2 }, 1, "restart"],
  ["the turn goes on", {}, { turn: 1 }, { turn: 1 }, 1, "continue"],
  ["somebody else acts", {}, { turn: 1 }, { turn: 1 }, 2, "keep"],
  [
    "the same seat's next turn",
    { turnsCanReturnToSameSeat: true },
    { turn: 1, moveNumber: 1 },
    { turn: 1, moveNumber: 2 },
    1,
    "restart",
  ],
  [
    "a choice inside a round",
    { kind: "simultaneous" },
    { turn: 1, round: 1 },
    { turn: 2, round: 1 },
    1,
    "keep",
  ],
] as const)("clock when %s", (_name, model, before, after, actor, step) => {
  const state = (changes: object) => ({ moveNumber: 0, ...changes }) as GameState;
  const clock = turnClockPolicy({}, { ...turnModel, ...model }, state(before), state(after), actor);
  expect(clock).toBe(step);
});
