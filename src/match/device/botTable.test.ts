/*
 * Checks the table for one person against bots: play across reloads, refusals, turns and phases
 * that end by time, and saves that must not be restored. The table is real, but its rules are
 * small test rules and its clock is the shared variable `time`, so a deadline is reached by
 * assignment. `openTable` sets that clock back to 0, so a test must set the time after opening the
 * table.
 */
import { describe, expect, it } from "vitest";
import { firstLegalAction } from "@/runtime/rules/legalActions";
import { type BotTable, createBotTable, restoreBotTable } from "./botTable";
import {
  closingRules,
  phasedRules,
  place,
  plainRules,
  SEAT_ONE_BEGINS,
  TURN_MS,
} from "./testRules";

let time = 0;
const now = () => time;

function openTable(engine = plainRules): BotTable {
  time = 0;
  return createBotTable({ engine, seats: 2, bots: 1, stream: SEAT_ONE_BEGINS, now });
}

/**
 * Passes the snapshot through JSON, as storage would, so that nothing survives by shared
 * reference.
 */
const stored = (table: BotTable) => JSON.parse(JSON.stringify(table.snapshot()));

describe("a game against a bot", () => {
  // Three rounds make six moves, with a new table restored after each round. The seventh move
  // completes row 0, so `seq` must be 7 and seat 1 must rank first.
  it("a reloaded game continues in exactly the same way", () => {
    let table = openTable();
    const key = table.key;
    for (const col of [0, 1, 2]) {
      expect(table.play(1, place(0, col)).outcome).toBe("accepted");
      expect(Object.keys(table.current().views)).toEqual(["2"]);
      expect(table.play(2, place(1, col)).outcome).toBe("accepted");
      table = restoreBotTable(plainRules, stored(table), now)!;
    }
    expect(table).toMatchObject({ key, level: "medium", person: 1, machine: [2] });
    expect(table.play(1, place(0, 3))).toMatchObject({
      outcome: "accepted",
      envelope: { seq: 7, actors: [], views: {}, result: { finished: true, rankings: [1, 2] } },
    });
  });

  it("refuses other players and illegal moves, with no change of the state", () => {
    const table = openTable();
    const before = stored(table);
    // Seat 7 isn't at the table, so it is refused before the rules see the move.
    expect(table.play(7, place(0, 0))).toEqual({
      outcome: "refused",
      key: "tictactoe.errors.not_in_match",
    });
    expect(table.play(1, place(9, 0))).toMatchObject({ key: "tictactoe.errors.out_of_bounds" });
    expect(stored(table)).toEqual(before);
  });
});

describe("a turn that the table closes", () => {
  it("plays the missing move when the time is up, and not earlier", () => {
    const table = openTable(closingRules);
    time = TURN_MS - 1;
    expect(table.close()).toBeNull();
    // The deadline itself already counts as late: `close` waits only while the time is below it.
    time = TURN_MS;
    // Must be read before closing, because the legal actions change with the move.
    const owed = firstLegalAction(table.legalActions(1))!;
    expect(table.close()).toMatchObject({ playerId: 1, result: { outcome: "accepted" } });
    expect(table.current().state).toMatchObject({ turn: 2, lastMove: { row: owed.row } });
  });
});

describe("timed phases", () => {
  it("refuse a move that was sent for the previous phase, and return the new one", () => {
    const table = openTable(phasedRules);
    // The move comes 5 ms late. `play` first advances the phase, which takes `seq` to 1, and then
    // refuses the move, so `moves` stays 0.
    time = TURN_MS + 5;
    const late = table.play(1, place(0, 0));
    expect(late).toMatchObject({
      key: "tictactoe.errors.stale_phase",
      envelope: { seq: 1, phaseDeadline: { key: "phase 2", opensAtMs: time } },
    });
    expect(table.snapshot()).toMatchObject({ seq: 1, moves: 0 });
  });

  it("stay unchanged if the rules return an invalid clock", () => {
    // Returning the same state leaves the key at "phase 1". The table checks this before it stores
    // anything, so the error leaves `seq` at 0.
    const timedPhases = { ...phasedRules.timedPhases!, advancePhase: (state: never) => state };
    const table = openTable({ ...phasedRules, timedPhases } as typeof plainRules);
    time = TURN_MS;
    expect(() => table.close()).toThrow("Invalid timed phase transition");
    expect(table.current()).toMatchObject({ seq: 0, phaseDeadline: { key: "phase 1" } });
  });

  it("don't restore a save from before the clock had started", () => {
    const setup = { engine: phasedRules, seats: 2, bots: 1, stream: SEAT_ONE_BEGINS, now };
    const table = createBotTable({ ...setup, clockAtMount: true });
    expect(restoreBotTable(phasedRules, stored(table), now)).toBeNull();
    // Only the first call finds no deadline and starts the clock. From then on the save can be
    // restored.
    expect(table.startClock()).toBe(true);
    expect(table.startClock()).toBe(false);
    expect(restoreBotTable(phasedRules, stored(table), now)).not.toBeNull();
  });
});

it.each([
  ["a key in capitals", { key: "0B0F3D5E-1C2D-4E3F-8A9B-0C1D2E3F4A5B" }],
  ["an unknown level", { level: "hard" }],
  ["bots in other seats", { machine: [1] }],
  ["no bot", { machine: [] }],
  ["another person", { person: 2 }],
  ["a gap between the seats", { players: [1, 3] }],
  ["more seats than the state", { players: [1, 2, 3], machine: [2, 3] }],
  ["a count below zero", { seq: -1 }],
  ["dead chance", { stream: { algorithm: "xoshiro128**", words: [0, 0, 0, 0] } }],
  ["a broken position", { state: { players: [1, 2] } }],
  ["nobody to go on", { state: { ...stored(openTable()).state, turn: null } }],
])("does not restore a save with %s", (_name, change) => {
  const saved = stored(openTable());
  // Shows that the save is valid even without a level, so the null below can only come from
  // `change`.
  expect(restoreBotTable(plainRules, { ...saved, level: undefined }, now)?.level).toBe("medium");
  expect(restoreBotTable(plainRules, { ...saved, ...change }, now)).toBeNull();
});
