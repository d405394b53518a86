/*
 * Checks the chess bot's choices by running whole decisions on fixed positions. `decide` goes
 * through the strategy in its required order: list the actions, choose one, then ask for effort
 * and assessment. Random draws are scripted, so a test can trigger one particular lapse or book
 * line. The effort value tells which stage answered: 0 for a mate in one, 0.15 for the book, 0.3
 * for a decided search.
 */
import { expect, it } from "vitest";
import { createBudget } from "@/runtime/bots/budget";
import type { BotLevel } from "@/runtime/bots/strategy";
import { evaluatePosition } from "./evaluation";
import { START_FEN } from "./position";
import type { ChessState } from "./state";
import { positionOf } from "./state";
import { strategy } from "./strategy";
import { playAll, position } from "./testPosition";

/**
 * Used for each draw that a test doesn't script, including those for the book and the final pick.
 */
const NO_LAPSE = 0.999;

function decide(state: ChessState, level: BotLevel, draws: number[] = [], nodes = 2_000_000) {
  const context = { state, playerId: state.turn!, seat: 0, level };
  // Draws are consumed in the order in which `choose` asks: the missed win, the missed threat,
  // then the book or the pick.
  const budget = { ...createBudget(60_000, nodes), random: () => draws.shift() ?? NO_LAPSE };
  const actions = strategy.actions(context);
  const move = strategy.choose(context, actions, budget);
  return {
    played: `${move.from}${move.to}${move.promotion ?? ""}`,
    first: `${actions[0]!.from}${actions[0]!.to}`,
    effort: strategy.effort?.(context, actions, move),
    assessment: strategy.assess?.(context, move),
  };
}

/** Known positions with a single winning move. */
it.each([
  ["kbK5/pp6/1P6/8/8/8/8/R7 w - - 0 1", "a1a6"],
  ["r2qkb1r/pp2nppp/3p4/2pNN1B1/2BnP3/3P4/PPP2PPP/R2bK2R w KQkq - 1 1", "d5f6"],
  ["1rb4r/pkPp3p/1b1P3n/1Q6/N3Pp2/8/P1P3PP/7K w - - 1 1", "b5d5"],
  ["4kb1r/p2n1ppp/4q3/4p1B1/4P3/1Q6/PPP2PPP/2KR4 w k - 1 1", "b3b8"],
  ["r1b2k1r/ppp1bppp/8/1B1Q4/5q2/2P5/PPP2PPP/R3R1K1 w - - 1 1", "d5d8"],
  ["5rkr/pp2Rp2/1b1p1Pb1/3P2Q1/2n3P1/2p5/P4P2/4R1K1 w - - 1 1", "g5g6"],
  ["1r1kr3/Nbppn1pp/1b6/8/6Q1/3B1P2/Pq3P1P/3RR1K1 w - - 1 1", "g4d7"],
  ["5rk1/1p1q2bp/p2pN1p1/2pP2Bn/2P3P1/1P6/P4QKP/5R2 w - - 1 1", "f2f8"],
  ["6k1/pp4p1/2p5/2bp4/8/P5Pb/1P3rrP/2BRRN1K b - - 0 1", "g2g1"],
  ["r1bq2r1/b4pk1/p1pp1p2/1p2pP2/1P2P1PB/3P4/1PPQ2P1/R3K2R w KQ - 0 1", "d2h6"],
  ["r4R2/1b2n1pp/p2Np1k1/1pn5/4pP1P/8/PPP1B1P1/2K4R w - - 1 1", "h4h5"],
  ["8/6K1/1p1B1RB1/8/2Q5/2n1kP1N/3b4/4n3 w - - 0 1", "d6a3"],
  ["B7/K1B1p1Q1/5r2/7p/1P1kp1bR/3P3R/1P1NP3/2n5 w - - 0 1", "a8c6"],
])("finds the mate in two of %s", (fen, key) => {
  // A mate in two is scored `MATE_SCORE - 3`, which counts as decided and gives 0.3.
  expect(decide(position(fen), "expert")).toMatchObject({ played: key, effort: 0.3 });
});

it("mates at once, unless an easy bot overlooks it", () => {
  const mate = position("6k1/5ppp/8/8/8/8/8/R5K1 w - - 0 30");
  for (const level of ["easy", "medium", "expert"] as const) {
    expect(decide(mate, level)).toMatchObject({ played: "a1a8", effort: 0 });
  }
  // The draw of 0 makes the bot miss the win, so the mate check is skipped and its effort of 0
  // can't occur.
  expect(decide(mate, "easy", [0]).effort).not.toBe(0);
});

it("plays opening moves, also after a transposition", () => {
  // Of the 22 lines, 2 start with g1f3, 2 with c2c4, 6 with d2d4 and 12 with e2e4.
  for (const [line, played] of Object.entries({ 1: "g1f3", 3: "c2c4", 9: "d2d4", 11: "e2e4" })) {
    // Medium has no lapses, and its single draw must reach the book. 9 / 22 falls on the last d2d4
    // line, 11 / 22 among those with e2e4.
    const draw = Number(line) / 22;
    expect(decide(position(), "medium", [draw])).toMatchObject({ played, effort: 0.15 });
  }
  const sameAsQueensPawn = playAll(position(), "g1f3 g8f6 d2d4 d7d5");
  expect(decide(sameAsQueensPawn, "expert")).toMatchObject({ played: "e2e3", effort: 0.15 });
  // Two plies have been played, and the easy level uses the book only below ply 2.
  expect(decide(playAll(position(), "e2e4 e7e5"), "easy").effort).not.toBe(0.15);
});

it("recognizes defended pieces, unless an easy bot overlooks it", () => {
  const bait = position("4k3/2p5/3p4/8/8/8/8/3QK3 w - - 0 30");
  expect(decide(bait, "medium").played).not.toBe("d1d6");
  // The first draw avoids the missed win, the second causes the missed threat, so the reply c7d6
  // goes unseen.
  expect(decide(bait, "easy", [NO_LAPSE, 0]).played).toBe("d1d6");
});

it("checkmates a lone king without a draw", () => {
  let state = position("5k2/8/8/4K3/8/8/8/R7 w - - 0 30");
  // Any ending clears `turn`, so the reason must be checked after the loop.
  while (state.turn !== null) state = playAll(state, decide(state, "expert").played);
  expect(state.endReason).toBe("checkmate");
});

it("doesn't repeat moves in a won position", () => {
  const shuffled = playAll(
    position("6k1/5ppp/8/8/8/8/5PPP/R2Q2K1 w - - 0 30"),
    "d1d2 g8f8 d2d1 f8g8 d1d2 g8f8",
  );
  // Moving back to d1 would repeat the position after the third move, with the king on f8.
  expect(decide(shuffled, "medium").played).not.toBe("d2d1");
});

it("returns the first candidate if there is no time", () => {
  const state = position("4k3/8/8/3p4/4P3/8/8/4K3 w - - 0 30");
  const { played, first } = decide(state, "medium", [], 0);
  expect(played).toBe(first);
});

it("evaluates both sides equally", () => {
  const white = "r3k3/pp3ppp/2n5/3pP3/8/2N2N2/PP1B1PPP/R3K2R w KQq - 0 1";
  const black = "r3k2r/pp1b1ppp/2n2n2/8/3Pp3/2N5/PP3PPP/R3K3 b Qkq - 0 1";
  // The second position is the first with ranks flipped and colours swapped.
  expect(evaluatePosition(positionOf(black))).toBe(evaluatePosition(positionOf(white)));
  // The start position is symmetric, so only the bonus for the side to move remains.
  expect(evaluatePosition(positionOf(START_FEN))).toBe(10);
});

it("reports a capture as a gain", () => {
  const state = position("4k3/8/8/3q4/4P3/8/8/4K3 w - - 0 30");
  const { played, assessment } = decide(state, "expert");
  expect(played).toBe("e4d5");
  expect(assessment).toMatchObject({ gain: true });
  expect(assessment!.standing).toBeGreaterThan(0);
});
