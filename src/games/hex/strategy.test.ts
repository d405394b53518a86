import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { strategy } from "./strategy";
import { position } from "./testPosition";

const LEVELS: BotLevel[] = ["easy", "medium", "expert"];

function decide(rows: string, level: BotLevel, draw = 0.999, nodes = 2_000_000) {
  const context = { state: position(rows), playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  const { row, col } = strategy.choose(context, strategy.actions(context), budget);
  return `${row},${col}`;
}

const RED_LACKS_ONE = `...R ...R .... ${"...R ".repeat(8)}`.trim();
/** Blue only needs the last cell of the sixth row. */
const BLUE_LACKS_ONE = "..... ..... ..... ..... ..... BBBBBBBBBB. ........R.. .........RR";

it("connects its edges if one stone is missing, and blocks a rival who needs one", () => {
  expect(LEVELS.map((level) => decide(RED_LACKS_ONE, level))).toEqual(["2,3", "2,3", "2,3"]);
  for (const level of LEVELS) expect(decide(BLUE_LACKS_ONE, level)).toBe("5,10");
});

it("overlooks both only at the easy level", () => {
  const [easy, medium] = LEVELS.map((level) => decide(RED_LACKS_ONE, level, 0));
  expect([easy === "2,3", medium]).toEqual([false, "2,3"]);
});

it("starts in the middle if there is no time", () => {
  expect(decide("", "expert", 0.5, 0)).toBe("5,5");
});
