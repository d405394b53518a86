import { expect, it } from "vitest";
import { botThinkMs } from "./pacing";

type Situation = [number, number, number | undefined, number | undefined, boolean];

it.each<[string, number[], Situation, number]>([
  ["a person's own time", [], [700, 9, 1, 50, true], 700],
  ["a further action", [1], [0, 9, 1, undefined, true], 900],
  ["a forced move", [0.5], [0, 1, 1, undefined, false], 950],
  ["a hard move", [0, 0.14], [0, 24, undefined, undefined, false], 1200],
  ["a long pause", [0, 0.13, 1], [0, 24, undefined, undefined, false], 4000],
  ["a slow board", [0, 0.5], [4500, 5, 0, undefined, false], 4500],
])("thinking time for %s", (_, draws, [floor, options, effort, ms, continuing], expected) => {
  const left = [...draws];
  const time = botThinkMs(floor, options, effort, ms, continuing, () => left.shift()!);
  expect([time, left.length]).toEqual([expected, 0]);
});
