/*
 * Asks the bot for decisions in small fixed positions and checks the chosen move, first at every
 * level, then at chosen ones. A seed goes with each question, so the lapses of the easy level can
 * be counted over many seeds.
 */
import { describe, expect, it } from "vitest";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import type { Race } from "./race";
import { strategy } from "./strategy";

/** Returns the first player's decision. `pieces` lists the positions by player. */
function decision(pieces: number[][], dice: number | null, level: BotLevel, seed = 1) {
  // Player ids are seats plus one; the keys of `pieces` below must match them.
  const players = pieces.map((_, seat) => seat + 1);
  const race: Race = {
    players,
    turn: 1,
    phase: dice === null ? "roll" : "move",
    dice,
    pieces: Object.fromEntries(pieces.map((own, seat) => [seat + 1, own])),
    finished: [],
    winner: null,
  };
  return decide(strategy, {
    gameId: "ludo",
    matchId: "test",
    seq: 1,
    askedAt: 0,
    playerId: 1,
    seat: 0,
    state: race as never,
    level,
    budgetMs: 5000,
    nodeBudget: 50_000,
    seed,
  });
}

const YARD = [-1, -1, -1, -1];

describe.each(BOT_LEVELS)("a bot that plays %s", (level) => {
  it("rolls, and brings its last piece home", () => {
    expect(decision([YARD, YARD], null, level)).toMatchObject({ move: { type: "roll" } });
    const last = decision(
      [
        [20, 41, 43, 43],
        [1, 2, 3, 4],
      ],
      2,
      level,
    );
    expect(last).toMatchObject({ move: { type: "move", piece: 1 } });
  });
});

// In the first case piece 0 goes from 3 to 5, where the rival's 25 stands (25 + 20 - 40). In the
// second the rival on square 28 is two behind 30; moving to 35 puts the piece seven ahead, out of
// reach of a single roll.
it.each<[string, number[][], number, number]>([
  [
    "captures a rival that has come far",
    [
      [3, 20, -1, -1],
      [25, 5, -1, -1],
    ],
    2,
    0,
  ],
  [
    "leaves a square on which it would be hit",
    [
      [30, 13, -1, -1],
      [8, -1, -1, -1],
    ],
    5,
    0,
  ],
])("an expert %s", (_name, pieces, dice, piece) => {
  const made = decision(pieces, dice, "expert");
  expect(made).toMatchObject({ move: { type: "move", piece } });
});

it("overlooks a capture only at the easy level", () => {
  const pieces = [
    [3, 20, -1, -1],
    [25, -1, -1, -1],
  ];
  const seeds = Array.from({ length: 40 }, (_, seed) => seed);
  const captures = (level: BotLevel) =>
    seeds.filter((seed) => {
      const made = decision(pieces, 2, level, seed);
      return made.status === "move" && made.move.piece === 0;
    }).length;
  // At the easy level 21 to 39 of the 40 seeds must capture: a lapse has to occur, but stay the
  // exception.
  expect(captures("medium")).toBe(seeds.length);
  expect(captures("easy")).toBeLessThan(seeds.length);
  expect(captures("easy")).toBeGreaterThan(seeds.length / 2);
});
