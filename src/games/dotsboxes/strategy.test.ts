/*
 * Checks the bot's choices on hand-built positions and the endgame solver on random ones. The
 * choices are made with a constant random value, so that they repeat from run to run. The solver
 * is compared with a plain search of all lines, which shares its board functions but none of its
 * shortcuts.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import {
  capturable,
  closes,
  draw,
  type EdgeBoard,
  edgeBoardOf,
  openEdges,
  rewind,
} from "./edgeBoard";
import { solveRoot } from "./solver";
import { strategy } from "./strategy";
import { position } from "./testPosition";

/** All lines except these. */
function without(open: string): string {
  // Horizontal names have rows 0 to 5 and columns 0 to 4, vertical ones the reverse, hence the
  // swapped `a` and `b`: 60 names in all.
  const all = [..."hv"].flatMap((way) =>
    [0, 1, 2, 3, 4, 5].flatMap((a) =>
      [0, 1, 2, 3, 4].map((b) => (way === "h" ? `h${a}${b}` : `v${b}${a}`)),
    ),
  );
  return all.filter((name) => !open.split(" ").includes(name)).join(" ");
}

function decide(lines: string, level: BotLevel, draw = 0.999) {
  const context = { state: position(lines), playerId: 1, seat: 0, level };
  const budget = { ...createBudget(60_000, 2_000_000), random: () => draw };
  const actions = strategy.actions(context);
  const { orientation, row, col } = strategy.choose(context, actions, budget);
  return `${orientation}${row}${col}`;
}

it("leaves the last two boxes of a chain if the rival must then open the next one", () => {
  // The two boxes at the upper right can be taken. The bottom row is a chain that nobody has
  // opened.
  const open = "v04 v05 v40 v41 v42 v43 v44 v45";
  const [easy, medium, expert] = (["easy", "medium", "expert"] as const).map((level) =>
    decide(without(open), level),
  );
  // Taking both boxes with v04 and v05 wins 2 but then opens the bottom row: 2 - 5 = -3. Drawing
  // v05 at once gives up 2 and wins 5: +3.
  expect([easy, medium, expert]).toEqual(["v04", "v05", "v05"]);
});

/** Reference result for the solver: tries every line. */
function bruteForce(board: EdgeBoard, memo = new Map<string, number>()): number {
  const key = `${board.low},${board.high}`;
  if (!memo.has(key)) {
    const scores = openEdges(board).map((line) => lineValue(board, line, memo));
    memo.set(key, scores.length > 0 ? Math.max(...scores) : 0);
  }
  return memo.get(key)!;
}

function lineValue(board: EdgeBoard, line: number, memo: Map<string, number>): number {
  const depth = board.trail.length;
  const closed = draw(board, line);
  // Closing a box keeps the turn, so the rest counts for the same player; otherwise the sign
  // flips. Scores are relative to the player to move, so the memo key needs no player.
  const score = closed > 0 ? closed + bruteForce(board, memo) : -bruteForce(board, memo);
  rewind(board, depth);
  return score;
}

it("plays the endgame as well as an exhaustive search", () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [5, 6, 7, 8] });
  for (let round = 0; round < 60; round++) {
    const board = edgeBoardOf(position(""));
    while (openEdges(board).length > 11 + (round % 4)) {
      const open = openEdges(board);
      draw(board, open[random.intBetween(0, open.length - 1)]!);
    }
    const memo = new Map<string, number>();
    // The result is null with more than 12 safe lines, and the next line would then throw.
    const solved = solveRoot(board, () => false)!;
    const top = Math.max(...solved.map(({ score }) => score));
    const best = solved.filter(({ score }) => score === top);
    for (const { line, score } of best) {
      expect(lineValue(board, line, memo)).toBe(bruteForce(board, memo));
      // When a capture is the only candidate, the solver returns it with score 0, so scores can be
      // compared only if no box can be taken.
      if (capturable(board).length === 0) expect(score).toBe(bruteForce(board, memo));
    }
  }
});

it("takes available boxes, which an easy bot can overlook", () => {
  const oneSideLeft = "h00 h10 v00";
  expect(decide(oneSideLeft, "medium")).toBe("v01");
  expect(decide(oneSideLeft, "easy", 0)).not.toBe("v01");
  expect(closes(edgeBoardOf(position(oneSideLeft)), 31)).toBe(1);
});
