import { describe, expect, it } from "vitest";
import { fnv1a } from "@/core/fnv1a";
import { botThinkMs } from "./pacing";
import { DEVICE_PROFILES } from "./profiles";
import { botLevelsForTable, seatPlan } from "./seats";
import { mixSeed } from "./seeds";
import { randomUuid, UUID_V4_PATTERN } from "./uuid";

it("seeds a table by its key as saved tables expect", () => {
  expect([fnv1a(""), fnv1a("a")]).toEqual([2166136261, 0xe40c292c]);
  expect(mixSeed(1, 2, 0, 1)).toBe(653238696);
});

it("names a table by a lower-case version 4 UUID", () => {
  const key = randomUuid();
  expect(key).toMatch(UUID_V4_PATTERN);
  expect("3F2504E0-4F89-41D3-9A0C-0305E82C3301").not.toMatch(UUID_V4_PATTERN);
});

it("seats the person first and the bots last", () => {
  expect(seatPlan(4, 2)).toEqual(["me", "guest", "bot", "bot"]);
  expect(seatPlan(3, 0)).toEqual(["guest", "guest", "guest"]);
});

it("gives the person a partner of medium strength", () => {
  const { capacity } = DEVICE_PROFILES.hokm!;
  expect(botLevelsForTable(capacity, [1, 2, 3, 4], [2, 3, 4], "expert")).toEqual({
    2: "expert",
    3: "medium",
    4: "expert",
  });
});

describe("profiles", () => {
  it("cover every game with a device table, and no other", () => {
    const ids = Object.keys(DEVICE_PROFILES);
    expect(ids).toHaveLength(35);
    expect(DEVICE_PROFILES.snake).toBeUndefined();
    expect(ids.filter((id) => DEVICE_PROFILES[id]!.localSeatCounts.length === 0).sort()).toEqual([
      "duel2048",
      "fleetduel",
      "hokm",
      "math24",
      "minesweeper",
      "tilepairs",
    ]);
  });

  it("add up the time in which an action is shown", () => {
    const handover = (id: string) => DEVICE_PROFILES[id]!.presentation.handoverMs;
    expect(["ludo", "rps", "chess"].map(handover)).toEqual([2100, 2640, 0]);
  });
});

describe("thinking time", () => {
  const think = (draws: number[], ...[floor, options, effort, ms, continuing]: Situation) => {
    const left = [...draws];
    const time = botThinkMs(floor, options, effort, ms, continuing, () => left.shift()!);
    return [time, left.length];
  };
  type Situation = [number, number, number | undefined, number | undefined, boolean];
  it.each<[string, number[], Situation, number]>([
    ["a person's own time", [], [700, 9, 1, 50, true], 700],
    ["a further action", [1], [0, 9, 1, undefined, true], 900],
    ["a forced move", [0.5], [0, 1, 1, undefined, false], 950],
    ["a hard move", [0, 0.14], [0, 24, undefined, undefined, false], 1200],
    ["a long pause", [0, 0.13, 1], [0, 24, undefined, undefined, false], 4000],
    ["a slow board", [0, 0.5], [4500, 5, 0, undefined, false], 4500],
  ])("of %s", (_, draws, situation, expected) => {
    expect(think(draws, ...situation)).toEqual([expected, 0]);
  });
});
