/*
 * Tests the inference functions on small drawn boards, and then the bot's decisions on such
 * boards. As the bot chooses partly at random, `decisions` asks it with 60 seeds, and the tests
 * look at the set of different moves or at one sample.
 */
import { describe, expect, it } from "vitest";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { CELLS, type CellView } from "./board";
import { inferCertain, inferWithSubsets, mineOdds } from "./inference";
import rules from "./rules";
import type { MinesweeperState } from "./state";
import { strategy } from "./strategy";
import { race } from "./testPosition";

/**
 * Builds a board from its upper left corner: `#` covered, `F` flag, `*` exploded mine. All other
 * cells are empty.
 */
function corner(rows: string): CellView[] {
  // In "#1 11", cell 0 is covered, cells 1, 9 and 10 show 1, and everything that isn't drawn shows
  // 0.
  const views: Record<string, CellView> = { "#": "covered", F: "flag", "*": "mine" };
  const drawn = rows.split(" ");
  return CELLS.map((cell) => {
    const letter = drawn[Math.floor(cell / 9)]?.[cell % 9] ?? "0";
    return views[letter] ?? Number(letter);
  });
}

function decisions(board: CellView[], level: BotLevel, changes: Partial<MinesweeperState> = {}) {
  // Starts from a real view for player 2 and replaces only the board and the given fields.
  const state = { ...rules.forPlayer!(race(), 2), privateBoard: board, ...changes };
  return Array.from({ length: 60 }, (_, seed) => {
    const request = {
      gameId: "minesweeper",
      matchId: "test",
      seq: 1,
      askedAt: 0,
      playerId: 2,
      seat: 1,
    };
    const budget = { budgetMs: 700, nodeBudget: 1000, seed };
    const decision = decide(strategy, { ...request, ...budget, level, state });
    if (decision.status !== "move") throw new Error(decision.status);
    return decision;
  });
}

const movesOf = (...input: Parameters<typeof decisions>) => [
  ...new Set(decisions(...input).map(({ move }) => `${move.type} ${move.row},${move.col}`)),
];

const WALL = "#########";

describe("reading the numbers", () => {
  // In the wall, cell 9 finds one mine in cells 0 and 1. Cell 10 finds one in 0, 1 and 2, so 2 is
  // safe. Going on like this from both ends settles the whole row.
  it.each([
    ["a number with one covered cell", "#1 11", [], [0]],
    ["a number with its mine flagged", "F###1 11111", [1, 2], [3]],
    ["a number with its mine exploded", "*###1 11111", [1, 2], [3]],
    ["a wall of ones", `${WALL} 111111111`, [0, 2, 3, 5, 6, 8], [1, 4, 7]],
  ])("%s", (_name, rows, safe, mines) => {
    const found = inferWithSubsets(corner(rows));
    // `toSorted` compares as text here, which gives the right order because all these cells have
    // one digit.
    expect(found.safe.toSorted()).toEqual(safe);
    expect(found.mines.toSorted()).toEqual(mines);
  });

  // Each 1 touches two or three covered cells, so no number is conclusive by itself.
  it("finds fewer certain cells without comparing numbers", () => {
    expect(inferCertain(corner(`${WALL} 111111111`))).toEqual({ safe: [], mines: [] });
  });

  it("distributes the remaining mines over cells without adjacent numbers", () => {
    // Of 10 mines, 3 have exploded, which leaves 7 for 18 covered cells. Cell 9 lies next to a 1
    // that touches only two covered cells, hence 0.5.
    const odds = mineOdds(corner(`${WALL} ${WALL} 111111111`), 10, 3);
    expect(odds.get(3)).toBeCloseTo(7 / 18);
    expect(odds.get(9)).toBe(0.5);
  });
});

describe("the bot", () => {
  it("opens safe cells, which an easy bot sometimes overlooks", () => {
    const board = corner("F###1 11111");
    for (const level of ["expert", "medium"] as const) {
      expect(movesOf(board, level).toSorted()).toEqual(["reveal 0,1", "reveal 0,2"]);
    }
    // The two covered rows at the bottom give an easy bot something to guess when it overlooks the
    // safe cells at the top.
    const wide = corner(`F###1 11111 0 0 0 0 111111111 ${WALL} ${WALL}`);
    expect(movesOf(wide, "easy")).toContainEqual(expect.stringMatching(/^reveal [78]/));
  });

  it("flags a proven mine, unless it isn't necessary", () => {
    // Without comparing numbers, the mine in cell 0 is the only certain find, so a medium bot
    // flags it. An expert finds safe cells in row 7 and opens those.
    const board = corner(`#1 11 0 0 0 0 111111111 ${WALL} ${WALL}`);
    expect(movesOf(board, "medium")).toEqual(["toggle_flag 0,0"]);
    expect(movesOf(board, "expert").filter((move) => !/^reveal 7/.test(move))).toEqual([]);
  });

  it("thinks longer before a guess, and waits during its penalty", () => {
    // A board without numbers allows only guesses; 1300 is the base of the expert's pace for them.
    const [guess] = decisions(corner(Array(9).fill(WALL).join(" ")), "expert");
    expect(guess).toMatchObject({ effort: 0.7 });
    expect(guess!.thinkMs).toBeGreaterThanOrEqual(1300);
    const { myStats } = rules.forPlayer!(race(), 2);
    const hit = { ...myStats, recoveryPending: true, recoveryUntilMs: 7000 };
    for (const level of BOT_LEVELS) {
      const [move] = decisions(corner("*"), level, { myStats: hit });
      expect(move!.move).toEqual({ type: "recover", serverTimeMs: 7000 });
    }
  });
});
