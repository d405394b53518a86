/*
 * Reads a saved chess game and accepts it only if its parts agree with each other. The shape of
 * the fields is checked first, then the position in the FEN, then seats, repetition counts and the
 * end of the game against that position. What passes is reduced to the stored fields, and the
 * derived ones are computed afresh instead of being taken from the save.
 */
import {
  entriesOf,
  fields,
  integer,
  isFlag,
  isText,
  listOf,
  nullOr,
  oneOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { PROVEN } from "@/runtime/rules/readShared";
import type { RulesKit } from "@/runtime/rules/rulesKit";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { pick } from "@/runtime/rules/views";
import { inCheck } from "./attacks";
import {
  KING,
  PAWN,
  PIECE_CODES,
  PROMOTIONS,
  parseSquare,
  rankOf,
  type Side,
  SQUARES,
  WHITE,
} from "./board";
import { positionOutcome, repetitionKey } from "./endings";
import { type ChessPosition, parseFen, toFen } from "./position";
import { type ChessState, type StoredState, withDerivedFields } from "./state";

/** Returns null for a state that the rules can't produce. */
export function readChessState(kit: RulesKit<ChessState>, raw: unknown): ChessState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["move"] });
  if (!saved) return null;
  // The table depends on the save itself, because colours and the last mover must be among its own
  // players. It serves twice: as the check here and as the list of fields to keep below.
  const table = allFields(saved.players);
  if (!fields(table)(saved)) return null;
  const { players, whiteSeat, white, black } = saved;
  const position = readPosition(saved.fen);
  // The null check has to come first, since the later checks read the position.
  const isValid =
    position !== null &&
    white === players[whiteSeat] &&
    black === players[1 - whiteSeat] &&
    isRepetitionValid(saved, position) &&
    isEndValid(saved, position);
  return isValid ? withDerivedFields(pick(saved, table)) : null;
}

/** Fields that are not derived from the position. */
function allFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isSquare = where(isText, (name) => parseSquare(name) >= 0);
  return {
    ...PROVEN,
    whiteSeat: oneOf(0, 1),
    white: isPlayer,
    black: isPlayer,
    fen: isText,
    repetition: entriesOf(integer(1, 3)),
    lastMove: nullOr(
      fields({
        from: isSquare,
        to: isSquare,
        player: isPlayer,
        piece: oneOf(...PIECE_CODES),
        captured: oneOf(null, ...PIECE_CODES),
        capturedSquare: nullOr(isSquare),
        promotion: oneOf(null, ...PROMOTIONS),
        castle: oneOf(null, "K", "Q"),
        enPassant: isFlag,
        san: isText,
        uci: isText,
      }),
    ),
    options: listOf(isCount, 0),
  };
}

/** Null unless the position is possible and the text is exactly what `toFen` writes. */
function readPosition(fen: string): ChessPosition | null {
  const position = parseFen(fen);
  // `parseFen` is lenient: it fills in missing counters and takes any side but "w" as Black.
  // Comparing the text written back refuses such input; four fields alone, for example, would come
  // back with "0 1" added.
  if (!position || toFen(position) !== fen) return null;
  const { board, stm, ep, halfmove, fullmove } = position;
  const count = (piece: number) => SQUARES.filter((square) => board[square] === piece).length;
  // Ranks count from 0, so the remainder is 0 for ranks 0 and 7 only.
  const isLastRank = (square: number) => rankOf(square) % 7 === 0;
  // Negative or fractional counters survive the comparison above and need their own check. The
  // kings are counted before `inCheck` runs, so it is only asked about positions with one king
  // each. The side that just moved must not have left its king in check.
  const isValid =
    isCount(halfmove) &&
    isCount(fullmove) &&
    count(KING) === 1 &&
    count(-KING) === 1 &&
    !SQUARES.some((square) => Math.abs(board[square]!) === PAWN && isLastRank(square)) &&
    (ep < 0 || hasJustPassed(board, stm, ep)) &&
    !inCheck(position, -stm as Side);
  return isValid ? position : null;
}

/** The pawn that just moved two squares stands one rank beyond the en passant square. */
function hasJustPassed(board: Int8Array, stm: Side, ep: number): boolean {
  // With White to move and a target of d6 (83), the black pawn must be on 83 - 16 = 67 (d5),
  // having come from 83 + 16 = 99 (d7). Both the target and the start must be empty, or the pawn
  // couldn't have passed.
  const [rank, pawn, start] = [stm === WHITE ? 5 : 2, ep - 16 * stm, ep + 16 * stm];
  return (
    rankOf(ep) === rank && board[pawn] === -PAWN * stm && board[ep] === 0 && board[start] === 0
  );
}

/** A third occurrence would have ended the game. */
function isRepetitionValid({ phase, repetition }: StoredState, { halfmove }: ChessPosition) {
  const counts = Object.values(repetition);
  const sum = counts.reduce((total, count) => total + count, 0);
  // The counts restart with a single 1 when the halfmove clock drops to 0, and each later ply adds
  // one. With a clock of 4 they can total at most 5.
  return sum <= halfmove + 1 && (phase === FINISHED_PHASE || !counts.includes(3));
}

/** Turn, winner and end reason must match the position. */
function isEndValid(state: StoredState, position: ChessPosition): boolean {
  const { phase, turn, winner, endReason, white, black, repetition } = state;
  const key = repetitionKey(position);
  // The current position is counted as soon as it is reached, so its key must be present.
  if (!Object.hasOwn(repetition, key)) return false;
  const ending = positionOutcome(position, repetition[key]!);
  // `mover` made the last move and is the only one who can have won by checkmate.
  const [next, mover] = position.stm === WHITE ? [white, black] : [black, white];
  if (phase === "move") {
    return ending === null && turn === next && winner === null && endReason === null;
  }
  if (turn !== null) return false;
  // Either player may have resigned, whoever's turn it was, but not in a position that had already
  // ended the game.
  if (endReason === "resign") return ending === null && (winner === white || winner === black);
  return (
    ending !== null && endReason === ending && winner === (ending === "checkmate" ? mover : "draw")
  );
}
