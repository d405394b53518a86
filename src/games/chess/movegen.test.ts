/*
 * Checks the move generator through known position counts, the order of its moves, the position
 * after a played move, FEN reading and boards without kings. Positions are given as FEN and moves
 * as UCI text, and each test parses its own position, so no state is shared between them.
 */
import { expect, it } from "vitest";
import { inCheck } from "./attacks";
import { generateLegalMoves } from "./movegen";
import { uciOf } from "./notation";
import { perft } from "./perft";
import { makeMove } from "./play";
import { findKing, parseFen, START_FEN, toFen } from "./position";

/**
 * Only for valid FEN: `parseFen` returns null otherwise, and the assertion hides that.
 */
const read = (fen: string) => parseFen(fen)!;
const movesOf = (fen: string) => generateLegalMoves(read(fen)).map(uciOf);

/** Well-known reference counts. */
it.each([
  ["the opening", START_FEN, 4, 197_281],
  [
    "castling and pins",
    "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1",
    3,
    97_862,
  ],
  ["en passant that uncovers the king", "8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1", 5, 674_624],
  [
    "promotion and castling through check",
    "r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1",
    4,
    422_333,
  ],
  [
    "promotion with capture",
    "rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8",
    3,
    62_379,
  ],
  [
    "a quiet middle game",
    "r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - - 0 10",
    3,
    89_890,
  ],
])("finds the known number of positions: %s", (_name, fen, depth, count) => {
  const position = read(fen);
  expect(perft(position, depth)).toBe(count);
  // `perft` must leave the position unchanged.
  expect(position).toEqual(read(fen));
});

it("lists moves in a fixed order", () => {
  expect(movesOf(START_FEN).slice(0, 6)).toEqual(["b1a3", "b1c3", "g1f3", "g1h3", "a2a3", "a2a4"]);
  // The king on e1 is visited before the pawn on b7, so the last eight moves are the pawn's: the
  // push first, then the capture on c8, each from queen down to knight.
  expect(movesOf("2r1k3/1P6/8/8/8/8/8/4K3 w - - 0 1").slice(-8).join(" ")).toBe(
    "b7b8q b7b8r b7b8b b7b8n b7c8q b7c8r b7c8b b7c8n",
  );
});

// Taking on h8 ends the rights of both sides, since one rook left h1 and the other is gone. The
// move number rises only after black's move, as from 9 to 10 in the last case.
it.each([
  [
    "a rook that was taken at home",
    "4k2r/8/8/8/8/8/8/4K2R w Kk - 0 1",
    "h1h8",
    "4k2R/8/8/8/8/8/8/4K3 b - - 0 1",
  ],
  [
    "a pawn that was passed",
    START_FEN,
    "e2e4",
    "rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq e3 0 1",
  ],
  ["a castled king", "r3k3/8/8/8/8/8/8/4K3 b q - 3 9", "e8c8", "2kr4/8/8/8/8/8/8/4K3 w - - 4 10"],
])("keeps track of %s", (_name, fen, played, after) => {
  const position = read(fen);
  const move = generateLegalMoves(position).find((legal) => uciOf(legal) === played)!;
  expect(toFen(makeMove(position, move))).toBe(after);
  // `makeMove` must leave its argument unchanged.
  expect(toFen(position)).toBe(fen);
});

// Missing counters become 0 and 1, an unknown letter among the rights is dropped, e9 becomes no
// square, and move number 0 becomes 1.
it.each([
  ["no counters", "8/8/8/8/8/8/8/K6k B - -", "8/8/8/8/8/8/8/K6k b - - 0 1"],
  [
    "rights in any order",
    "r3k2r/8/8/8/8/8/8/R3K2R w qxK e9 7 0",
    "r3k2r/8/8/8/8/8/8/R3K2R w Kq - 7 1",
  ],
  ["nine squares in a rank", "p8/8/8/8/8/8/8/K6k w - - 0 1", null],
  ["seven squares in a rank", "7/8/8/8/8/8/8/K6k w - - 0 1", null],
  ["a digit that is no number of squares", "0p7/8/8/8/8/8/8/K6k w - - 0 1", null],
  ["three fields", "8/8/8/8/8/8/8/K6k w -", null],
])("reads a position with %s", (_name, fen, written) => {
  const position = parseFen(fen);
  expect(position && toFen(position)).toBe(written);
});

it("handles boards without kings", () => {
  const position = read("P7/8/8/8/8/8/8/8 w - - 0 1");
  expect(findKing(position.board, 1)).toBe(-1);
  expect(inCheck(position, 1)).toBe(false);
  expect(generateLegalMoves(position)).toEqual([]);
});
