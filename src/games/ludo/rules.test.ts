/*
 * Checks the rules through their public interface: rolling, moving, refusals and reading saved
 * states. Cases give each player's pieces as positions counted from that player's own start, with
 * -1 for the yard and 43 for home; players are numbered from 1. With two players the second one
 * starts 20 squares on, so its position 25 and the first player's 5 are the same square. `play`
 * fixes the die, which makes the expected positions exact.
 */
import { describe, expect, it } from "vitest";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import rules, { type LudoState } from "./rules";
import { position, rolling } from "./testPosition";

/** Rolls for the player on turn, then moves the given piece. */
function play(state: LudoState, roll: number, piece?: number): LudoState {
  // The move below goes to the player who rolled, so a piece may be given only if the roll can be
  // played; otherwise the turn has already passed and the move is refused.
  const rolled = rules.applyMove(state, state.turn!, { type: "roll" }, rolling(roll));
  if (piece === undefined) return rolled;
  return rules.applyMove(rolled, state.turn!, { type: "move", piece }, rolling());
}

describe("rolling", () => {
  // A target past 43 is no move: from 42, a six would lead to 48. In the third case piece 3 would
  // enter on 0, where piece 0 stands, so only piece 0 can move, to 6.
  it.each<[string, number[][], number, number[], PlayerId]>([
    ["a six opens the yard", [[], []], 6, [0, 1, 2, 3], 1],
    ["no other roll opens the yard", [[], []], 5, [], 2],
    ["the player's own piece on the start blocks the yard", [[0, 42, 43, -1], []], 6, [0], 1],
    ["the turn passes if no piece can play a six", [[42, 41, 43, 43], []], 6, [], 2],
    ["only the exact roll leads home", [[41, 40, 10], []], 3, [1, 2], 1],
    ["several pieces can be home", [[41, 43, 43], []], 2, [0], 1],
    ["the player's own piece blocks its square", [[10, 12], []], 2, [1], 1],
    ["a rival's piece doesn't block its square", [[10], [], [32]], 2, [0], 1],
  ])("%s", (_name, pieces, roll, movable, turn) => {
    const rolled = play(position(pieces), roll);
    const phase = movable.length > 0 ? "move" : "roll";
    expect(rolled).toMatchObject({ legalMoves: movable, turn, phase, lastRoll: roll, moveSeq: 1 });
    // A roll that keeps the turn raises only `moveSeq`; one that passes it raises `moveNumber`
    // too.
    expect(rolled.moveNumber).toBe(turn === 1 ? 0 : 1);
  });
});

describe("moving", () => {
  it.each<[string, number[][], number, number[][]]>([
    ["a rival is sent back", [[3], [25]], 2, [[5], [-1]]],
    ["two rivals on one square are both sent back", [[18], [0, 10], [2]], 2, [[20], [0, -1], [2]]],
    ["a piece on its own start is safe", [[18], [0]], 2, [[20], [0]]],
    ["a rival on the player's start is sent back", [[], [20]], 6, [[0], [-1]]],
    ["three players start in neighbouring corners", [[8], [0], [30]], 4, [[12], [0], [30]]],
    ["a piece in its lane is safe", [[16], [40, 39]], 3, [[19], [40, -1]]],
  ])("%s", (_name, pieces, roll, after) => {
    const moved = play(position(pieces), roll, 0);
    for (const [seat, own] of after.entries()) {
      expect(moved.pieces[seat + 1]!.slice(0, own.length)).toEqual(own);
    }
    expect(moved.turn).toBe(roll === 6 ? 1 : 2);
  });

  it("ends for everybody when the fourth piece is home", () => {
    // Progress adds up position + 1 per piece: player 3 has 31 + 3 = 34, players 2 and 4 have 6
    // each and keep their seat order. `finished` holds just the winner; `checkResult` works out
    // the rest.
    const four = position([[40, 43, 43, 43], [5], [30, 2], [5]]);
    const won = play(four, 3, 0);
    expect(won).toMatchObject({ winner: 1, endReason: "home", turn: null, finished: [1] });
    expect(rules.checkResult(won).rankings).toEqual([1, 3, 2, 4]);
    expect(rules.readState(won)).toEqual(won);
  });

  it("a player can resign out of turn, and is then last", () => {
    // Player 2 is far ahead, so its last place can come only from the resignation.
    const four = position([[1], [42, 42 - 1], [5], [5]]);
    const ended = rules.applyMove(four, 2, { type: "resign" }, rolling());
    expect(ended).toMatchObject({ winner: 3, endReason: "resign", moveNumber: 1 });
    expect(rules.checkResult(ended).rankings).toEqual([3, 4, 1, 2]);
    expect(rules.readState(ended)).toEqual(ended);
  });
});

describe("refusals", () => {
  // Piece 0 can't play the three, as 41 + 3 overshoots 43, but piece 1 can. So the phase is
  // `move`, and a valid index can still be refused.
  const rolled = play(position([[41, 3], []]), 3);
  const over = rules.applyMove(rolled, 1, { type: "resign" }, rolling());
  it.each<[string, LudoState, PlayerId, GameMove]>([
    ["game_over", over, 1, { type: "roll" }],
    ["not_in_match", rolled, 3, { type: "roll" }],
    ["not_your_turn", rolled, 2, { type: "move", piece: 0 }],
    ["already_rolled", rolled, 1, { type: "roll" }],
    ["must_roll_first", position([[], []]), 1, { type: "move", piece: 0 }],
    ["invalid_piece", rolled, 1, { type: "move", piece: "0" }],
    ["invalid_piece", rolled, 1, { type: "move", piece: 4 }],
    ["illegal_piece_move", rolled, 1, { type: "move", piece: 0 }],
    ["unknown_move", rolled, 1, { type: "jump" }],
  ])("%s", (code, state, player, move) => {
    const refusal = `ludo.errors.${code}`;
    expect(() => rules.validateMove(state, player, move)).toThrow(refusal);
    expect(() => rules.applyMove(state, player, move, rolling(1))).toThrow(refusal);
  });
});

describe("saved positions", () => {
  const rolled = play(position([[12, 3], []]), 4);

  it("recalculates the legal moves", () => {
    expect(rules.readState({ ...rolled, legalMoves: [3], more: 1 })).toEqual(rolled);
  });

  // Each damage is laid over a valid state. The last case sets `lastRoll` along with `dice`, so
  // that the refusal rests on the lack of a legal move alone.
  it.each([
    ["a finished phase", { phase: "finished" }],
    ["a die that differs from the last roll", { lastRoll: 3 }],
    [
      "two pieces of one player on a square",
      { pieces: { 1: [12, 12, -1, -1], 2: [-1, -1, -1, -1] } },
    ],
    [
      "rivals on a square where neither is safe",
      { pieces: { 1: [12, 3, -1, -1], 2: [32, 1, 2, 4] } },
    ],
    ["a stranger's pieces", { pieces: { ...rolled.pieces, 3: [-1, -1, -1, -1] } }],
    ["an end reason that the rules never set", { endReason: "forfeit" }],
    [
      "a roll that no piece can play",
      { dice: 5, lastRoll: 5, pieces: { 1: [-1, -1, -1, -1], 2: [1, -1, -1, -1] } },
    ],
  ])("refuses %s", (_name, damage) => {
    expect(rules.readState({ ...rolled, ...damage })).toBeNull();
  });
});
