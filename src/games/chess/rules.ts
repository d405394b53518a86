/*
 * Implements the chess rules on a plain game state whose position is kept as FEN. A move intent is
 * matched against the generated legal moves, played on a copy of the position, and written back as
 * new FEN with a record of the move and a repetition count; the outcome is then judged from both.
 * Turn order, resignation and finishing are left to the shared kit. Each new state goes through
 * `withDerivedFields` last, so that derived fields match the final position and phase.
 */
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  codeOfPiece,
  KIND_LETTERS,
  PROMOTIONS,
  type Promotion,
  parseSquare,
  squareName,
} from "./board";
import { positionOutcome, repetitionKey } from "./endings";
import { generateLegalMoves } from "./movegen";
import {
  MOVE_CASTLE_KING,
  MOVE_CASTLE_QUEEN,
  MOVE_EN_PASSANT,
  type Move,
  moveFrom,
  movePromotion,
  moveTo,
} from "./moves";
import { sanOf, uciOf } from "./notation";
import { makeMove } from "./play";
import { type ChessPosition, START_FEN, toFen } from "./position";
import { readChessState } from "./savedState";
import { type ChessLastMove, type ChessState, positionOf, withDerivedFields } from "./state";

const MOVE_INTENT = "move";

const kit = createRulesKit<ChessState>("chess");

const rules: GameRules<ChessState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Chess needs exactly 2 players, got ${players.length}`);
    }
    // A roll of 1 gives seat 0 to White and seat 1 - 0 = 1 to Black; a roll of 2 swaps them.
    const whiteSeat = (random.rollDie(2) - 1) as 0 | 1;
    const white = players[whiteSeat]!;
    return withDerivedFields({
      ...kit.newState(players, white, "move"),
      whiteSeat,
      white,
      black: players[1 - whiteSeat]!,
      fen: START_FEN,
      lastMove: null,
      repetition: { [repetitionKey(positionOf(START_FEN))]: 1 },
      options: [],
    });
  },

  validateMove(state, playerId, move) {
    // When the guard has settled the intent by itself, there is no chess move to check.
    if (kit.guardTurnMove(state, playerId, move)) return;
    if (move.type !== MOVE_INTENT) kit.illegal("unknown_move");
    // Called only for the error it throws; the move found is discarded and looked up again by
    // `applyMove`.
    resolveMove(positionOf(state.fen), move);
  },

  applyMove(state, playerId, move) {
    switch (kit.guardApplyOnTurn(state, playerId, move)) {
      case MOVE_INTENT:
        return playChessMove(state, playerId, move);
      case RESIGN_INTENT:
        return withDerivedFields(kit.finishByResign(cloneState(state), playerId));
      default:
        return kit.illegal("unknown_move");
    }
  },

  checkResult: kit.standardResult,

  // `legalMoves` holds one entry for a promotion, so it is expanded here into one action per
  // letter. Other moves get a null letter, which `resolveMove` accepts for them.
  legalActions: (state, playerId) =>
    kit.actsNow(state, playerId)
      ? state.legalMoves.flatMap(({ from, to, promotion }) =>
          (promotion ? PROMOTIONS : [null]).map((letter) => ({
            type: MOVE_INTENT,
            from,
            to,
            promotion: letter,
          })),
        )
      : [],

  currentActors: kit.actorFromTurn,

  readState: (raw) => readChessState(kit, raw),
};

export default rules;

/** Returns the matching legal move, or throws an error that explains the refusal. */
function resolveMove(position: ChessPosition, { from, to, promotion }: GameMove): Move {
  const [origin, goal] = [parseSquare(from), parseSquare(to)];
  if (origin < 0 || goal < 0) kit.illegal("bad_square");
  // Several moves can share both squares only when a pawn promotes, one for each piece it can
  // become.
  const meant = generateLegalMoves(position).filter(
    (move) => moveFrom(move) === origin && moveTo(move) === goal,
  );
  const first = meant[0] ?? kit.illegal("illegal_move");
  // The first match speaks for all of them, since they move the same pawn. For any other move, a
  // promotion letter in the intent is ignored.
  if (movePromotion(first) === 0) return first;
  if (promotion === undefined || promotion === null) kit.illegal("promotion_required");
  // Accepts either case, so "N" and "n" mean the same. A value that isn't text matches no letter
  // and is refused as `bad_promotion`.
  const letter = typeof promotion === "string" ? promotion.toLowerCase() : "";
  return meant.find((move) => promotionLetter(move) === letter) ?? kit.illegal("bad_promotion");
}

function promotionLetter(move: Move): Promotion | null {
  const kind = movePromotion(move);
  return kind === 0 ? null : (KIND_LETTERS[kind]!.toLowerCase() as Promotion);
}

function playChessMove(state: ChessState, player: PlayerId, intent: GameMove): ChessState {
  const position = positionOf(state.fen);
  const move = resolveMove(position, intent);
  // `position` must stay as it was before the move, because `lastMoveOf` reads the moved and
  // captured pieces from it.
  const next = makeMove(position, move);
  const key = repetitionKey(next);
  // Earlier positions can't recur after a pawn move or capture.
  const before = next.halfmove === 0 ? {} : state.repetition;
  // Counts the occurrence just reached: a key already seen twice gives 2 + 1 = 3.
  // `positionOutcome` needs this new count, not the stored one.
  const count = (before[key] ?? 0) + 1;
  const played: ChessState = kit.bumpMove({
    ...cloneState(state),
    turn: kit.opponentOf(state, player),
    fen: toFen(next),
    lastMove: lastMoveOf(position, move, player),
    repetition: { ...before, [key]: count },
  });
  const ending = positionOutcome(next, count);
  // Only the player who just moved can have given mate, and every other ending on the board is a
  // draw. Without an ending this value goes unused.
  const winner = ending === "checkmate" ? player : "draw";
  return withDerivedFields(ending ? kit.finish(played, winner, ending) : played);
}

function lastMoveOf(position: ChessPosition, move: Move, player: PlayerId): ChessLastMove {
  const { board, stm } = position;
  const [from, to] = [moveFrom(move), moveTo(move)];
  const enPassant = (move & MOVE_EN_PASSANT) !== 0;
  // The pawn taken in passing stands one rank behind the target. For White moving from e5 to d6
  // that is 83 - 16 = 67, which is d5.
  const taken = enPassant ? to - 16 * stm : to;
  const captured = board[taken]!;
  return {
    from: squareName(from),
    to: squareName(to),
    player,
    piece: codeOfPiece(board[from]!),
    captured: captured === 0 ? null : codeOfPiece(captured),
    capturedSquare: captured === 0 ? null : squareName(taken),
    promotion: promotionLetter(move),
    castle: move & MOVE_CASTLE_KING ? "K" : move & MOVE_CASTLE_QUEEN ? "Q" : null,
    enPassant,
    san: sanOf(position, move),
    uci: uciOf(move),
  };
}
