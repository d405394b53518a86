/*
 * Tests the chess rules from the outside: positions are set up from FEN, moves are played as short
 * texts, and the resulting state is compared. The cases cover move records, each way a game ends,
 * refused moves and refused saves. Several endings are also cloned and read back, which ties the
 * states that play produces to those that `readState` accepts.
 */
import { describe, expect, it } from "vitest";
import { actionCount } from "@/runtime/rules/legalActions";
import rules from "./rules";
import { playAll, position } from "./testPosition";

/**
 * Has no move counters, unlike a full FEN, so the same position gets the same key whenever it
 * occurs.
 */
const START_KEY = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -";
/**
 * The pawn on a7 can step to a8 or take the knight on b8, so both kinds of promotion are available
 * at once.
 */
const PROMOTING = "1n2k3/P7/8/8/8/8/8/4K3 w - - 0 1";

it("White starts, and one random number decides who plays White", () => {
  const state = position();
  // Sixteen pawn moves and four knight moves.
  expect(state.legalMoves).toHaveLength(20);
  expect(state).toMatchObject({
    turn: 1,
    check: false,
    checkSquare: null,
    castling: "KQkq",
    enPassant: null,
    repetition: { [START_KEY]: 1 },
  });
});

// Only the listed fields are compared. The cases with several like pieces need different hints:
// knights on b1 and f1 differ by file, rooks on a1 and a5 only by rank. The queen on a4 shares its
// file with a1 and its rank with d4, so it needs both.
it.each([
  ["a step of a pawn", undefined, "e2e4", { piece: "wP", captured: null, san: "e4", uci: "e2e4" }],
  [
    "a pawn taken in passing",
    "4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 2",
    "e5d6",
    { captured: "bP", capturedSquare: "d5", enPassant: true, san: "exd6" },
  ],
  ["castling", "4k3/8/8/8/8/8/8/R3K3 w Q - 0 1", "e1c1", { castle: "Q", san: "O-O-O", to: "c1" }],
  ["a promotion with capture", PROMOTING, "a7b8N", { promotion: "n", piece: "wP", san: "axb8=N" }],
  ["a promotion with check", PROMOTING, "a7a8q", { san: "a8=Q", capturedSquare: null }],
  ["one of two knights", "4k3/8/8/8/8/8/8/1N2KN2 w - - 0 1", "b1d2", { san: "Nbd2" }],
  ["one of two rooks on a file", "4k3/8/8/R7/8/8/8/R3K3 w - - 0 1", "a1a3", { san: "R1a3" }],
  ["one of three queens", "8/7k/8/8/Q2Q4/8/8/Q3K3 w - - 0 1", "a4d1", { san: "Qa4d1" }],
  ["a mate", "6k1/5ppp/8/8/8/8/8/R5K1 w - - 0 1", "a1a8", { san: "Ra8#" }],
])("writes down %s", (_name, fen, move, lastMove) => {
  expect(playAll(position(fen), move).lastMove).toMatchObject(lastMove);
});

describe("the game ends", () => {
  // The mate and the stalemate start at a halfmove clock of 99 and reach 100 with a quiet move,
  // which shows that both take precedence over the fifty-move draw. In the last case the bishops
  // left on c8 and h3 stand on squares of the same colour, so neither side can mate.
  it.each([
    ["checkmate", "6k1/5ppp/8/8/8/8/8/R5K1 w - - 99 80", "a1a8", 1],
    ["stalemate", "7k/4Q3/6K1/8/8/8/8/8 w - - 99 80", "e7f7", "draw"],
    ["fifty_move", "7k/8/8/8/8/8/8/R5K1 w - - 99 80", "a1a2", "draw"],
    ["insufficient_material", "7k/8/8/8/8/8/1n6/1K6 w - - 0 1", "b1b2", "draw"],
    ["insufficient_material", "2b4k/8/8/8/8/7n/6B1/6K1 w - - 0 1", "g2h3", "draw"],
  ])("by %s", (endReason, fen, move, winner) => {
    const state = playAll(position(fen), move);
    expect(state).toMatchObject({ phase: "finished", turn: null, endReason, winner });
    expect(state.checkSquare).toBe(endReason === "checkmate" ? "g8" : null);
    // The clone stands in for a stored save: reading it must accept the finished game and rebuild
    // an equal state.
    expect(rules.readState(structuredClone(state))).toEqual(state);
  });

  it("when a position stands for the third time", () => {
    // Four plies that bring both knights home. The start counts once before any move, so one
    // shuffle makes 2 and the second makes 3.
    const shuffle = "g1f3 g8f6 f3g1 f6g8";
    const twice = playAll(position(), shuffle);
    expect(twice.repetition[START_KEY]).toBe(2);
    const thrice = playAll(twice, shuffle);
    expect(thrice).toMatchObject({ endReason: "threefold", winner: "draw" });
    // A pawn move can't be undone, so earlier positions are forgotten.
    expect(Object.values(playAll(twice, "e2e4").repetition)).toEqual([1]);
  });

  it("by a resignation, also out of turn", () => {
    const state = playAll(position(), "e2e4");
    // After one move it is the turn of player 2, yet player 1 may resign. The call passes by not
    // throwing.
    rules.validateMove(state, 1, { type: "resign" });
    const ended = rules.applyMove(state, 1, { type: "resign" }, null as never);
    // A resignation isn't counted as a move: `moveSeq` stays at 1 and the last move is kept.
    expect(ended).toMatchObject({ winner: 2, endReason: "resign", moveSeq: 1, legalMoves: [] });
    expect(ended.lastMove).toEqual(state.lastMove);
    expect(rules.readState(structuredClone(ended))).toEqual(ended);
  });
});

// The counterpart of the draws by insufficient material: bishops on squares of different colours,
// or a knight on each side, leave a mate possible, so play goes on.
it("doesn't end while a checkmate is still possible", () => {
  const bishops = playAll(position("3b3k/8/8/8/8/7n/6B1/6K1 w - - 0 1"), "g2h3");
  const knights = playAll(position("n6k/8/8/8/8/8/6p1/5NK1 w - - 0 1"), "g1g2");
  expect([bishops.phase, knights.phase]).toEqual(["move", "move"]);
});

it("lists a promotion as one move and as four actions", () => {
  const state = position(PROMOTING);
  const promotions = state.legalMoves.filter(({ promotion }) => promotion);
  expect(promotions.map(({ to, capture }) => [to, capture])).toEqual([
    ["a8", false],
    ["b8", true],
  ]);
  // Each of the two promotions becomes four actions, 3 more than its single entry, hence 2 * 3 =
  // 6. With the five king moves that is 7 entries and 13 actions.
  expect(actionCount(rules.legalActions(state, 1))).toBe(state.legalMoves.length + 6);
});

it.each([
  ["bad_square", { from: "i9", to: "e4" }],
  ["bad_square", { from: 4, to: "e4" }],
  ["illegal_move", { from: "e1", to: "e3" }],
  ["promotion_required", { from: "a7", to: "a8" }],
  ["bad_promotion", { from: "a7", to: "a8", promotion: "k" }],
  ["bad_promotion", { from: "a7", to: "a8", promotion: 5 }],
])("refuses with %s", (code, move) => {
  const state = position(PROMOTING);
  const refusal = expect.objectContaining({ key: `chess.errors.${code}` });
  expect(() => rules.validateMove(state, 1, { type: "move", ...move })).toThrow(refusal);
  // The same bad move from the other player is refused for its turn, so the turn is checked before
  // the move itself.
  expect(() => rules.validateMove(state, 2, { type: "move", ...move })).toThrow(
    expect.objectContaining({ key: "chess.errors.not_your_turn" }),
  );
});

it.each([
  [
    "an end by time, which no device decides",
    { phase: "finished", turn: null, winner: 1, endReason: "timeout" },
  ],
  ["a mate that nobody has noticed", { fen: "R5k1/5ppp/8/8/8/8/8/6K1 b - - 1 1", turn: 2 }],
  ["a position that has stood too often", { repetition: { [START_KEY]: 3 } }],
  ["more positions than moves", { repetition: { [START_KEY]: 1, other: 1 } }],
  ["no count of the position", { repetition: { other: 1 } }],
  ["a pawn on the last rank", { fen: "P6k/8/8/8/8/8/8/K7 w - - 0 1" }],
  ["two kings of a side", { fen: "K6k/8/8/8/8/8/8/K6R w - - 0 1" }],
  ["a king that could be taken", { fen: "R6k/8/8/8/8/8/8/K7 w - - 0 1" }],
  ["a passed pawn that is not there", { fen: "4k3/8/8/4P3/8/8/8/4K3 w - d6 0 2" }],
  ["options", { options: [1] }],
])("refuses a save with %s", (_name, damage) => {
  // Without this check, a reader that refused everything would pass each case.
  expect(rules.readState(position())).not.toBeNull();
  // Takes the counts from the damaged position, so that a bad `fen` isn't refused merely because
  // its key is missing. A case with its own `repetition` still overrides them.
  const { repetition } = "fen" in damage ? position(damage.fen) : position();
  expect(rules.readState({ ...position(), repetition, ...damage })).toBeNull();
});

it("drops unknown fields of a save", () => {
  expect(rules.readState({ ...position(), more: 1 })).toEqual(position());
});
