/*
 * Checks the bot's decisions on boards written as text, and checks the search board against the
 * real rules. Most tests go through one helper that lists the actions, chooses a move and then
 * reads effort and assessment. That order matters, because choosing stores the scores that effort
 * reads from the same context. The last test plays a whole game with a fixed random seed.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { openRandomStream } from "@/runtime/random";
import { squareName } from "./board";
import { evaluateOthello } from "./evaluation";
import rules from "./rules";
import { cellsOf, placed, placements, spotOf, squareOf } from "./searchBoard";
import { strategy } from "./strategy";
import { position } from "./testPosition";

function decide(rows: string, level: BotLevel, draw = 0.999, nodes = 2_000_000) {
  const context = { state: position(rows), playerId: 1, seat: 0, level };
  // Each random number the strategy draws is `draw`, so a decision is repeatable.
  const budget = { ...createBudget(60_000, nodes), random: () => draw };
  const actions = strategy.actions(context);
  const move = strategy.choose(context, actions, budget);
  return {
    square: squareName(move),
    effort: strategy.effort?.(context, actions, move),
    assessment: strategy.assess?.(context, move),
  };
}

/** Black can take the corner a1, or flip many discs next to it. */
const CORNER = ".WB..... ..WWWWB. ........ ........ ..WWWWB.";

it("takes a corner at medium and expert level, and reports it as a gain", () => {
  for (const level of ["medium", "expert"] as const) {
    const { square, assessment } = decide(CORNER, level);
    expect(square).toBe("a1");
    expect(assessment?.gain).toBe(true);
  }
});

it("an easy bot sometimes only counts discs", () => {
  // Counting discs, a1 flips only b1 and scores 2250, while b2 flips c2 to f2 and scores 9000.
  expect(decide(CORNER, "easy", 0).square).not.toBe("a1");
});

it("plays the endgame perfectly", () => {
  // Only h2 wins. Without looking to the end, h5 and f7 seem better.
  const rows = "BWWWWWWW BBBBWWB. BBBBBWWB BWWWBBWW BBBWWWW. BBBBWWBB B.BBB.BB BB.B.B..";
  // Eight squares are empty: within expert's endgame limit of 10, but above medium's limit of 6,
  // so medium looks only 2 plies ahead.
  expect(decide(rows, "expert").square).toBe("h2");
  expect(decide(rows, "medium").square).not.toBe("h2");
});

it("decides quickly if there is only one move", () => {
  const rows = "BBBBBBBB BWWWWWBB BWBWBWBB BWWBWWBB BWBWBWBB BWWWWWBB BBBBBBBW .WWWWWW.";
  const { square, effort } = decide(rows, "expert");
  expect(square).toBe("h8");
  // This is the effort for a decided score. A lone move with an open score would give 0.2.
  expect(effort).toBe(0.3);
});

it("returns the first candidate if there is no time", () => {
  // With no nodes to spend no score is kept, so `choose` falls back to the first action.
  expect(decide(CORNER, "medium", 0.999, 0).square).toBe("a1");
});

it("evaluates both sides equally", () => {
  const { board } = position("........ ........ ...B.... ...BB... ...BW...");
  const [cells, mirrored] = [cellsOf(board, 1), cellsOf(board, 2)];
  expect(evaluateOthello(cells, 1)).toBe(evaluateOthello(mirrored, 2));
  expect(evaluateOthello(cells, 1)).toBe(-evaluateOthello(cells, 2));
});

it("its search uses the same rules as the table", () => {
  const stream = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  let state = rules.initialState([1, 2], {}, stream.random);
  while (state.turn !== null) {
    const { turn, board, legalMoves } = state;
    const cells = cellsOf(board, turn);
    const found = placements(cells, 1).map((square) => squareName(spotOf(square)));
    expect(found.sort()).toEqual(legalMoves.map(squareName).sort());
    const { row, col } = legalMoves[stream.random.intBetween(0, legalMoves.length - 1)]!;
    state = rules.applyMove(state, turn, { type: "move", row, col }, stream.random);
    // The new board is read from the side of the player who just moved, as `cells` was.
    expect(placed(cells, squareOf({ row, col }), 1)).toEqual(cellsOf(state.board, turn));
  }
});
