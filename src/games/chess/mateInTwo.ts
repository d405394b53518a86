import { inCheck } from "./attacks";
import { generateLegalMoves, generatePseudoMoves } from "./movegen";
import type { Move } from "./moves";
import { playMove, takeBack } from "./play";
import type { ChessPosition } from "./position";
import { isRepeated, type SearchContext } from "./search";

/** Whether the move, which is legal, ends the game at once. */
export function isMate(position: ChessPosition, move: Move): boolean {
  const undo = playMove(position, move);
  const mate = inCheck(position, position.stm) && generateLegalMoves(position).length === 0;
  takeBack(position, move, undo);
  return mate;
}

/**
 * The first candidate that mates with the next move whatever the reply, quiet ones included, which an
 * ordinary search would weigh last. Nearly every other candidate fails at the first replies, so that
 * this costs next to nothing.
 */
export function findMateInTwo(
  position: ChessPosition,
  candidates: readonly Move[],
  context: SearchContext,
): Move | null {
  // A draw by the fifty-move rule would come first.
  if (position.halfmove >= 98) return null;
  /** The reply that saved the rival last often does so again. */
  let saving = -1;
  for (const move of candidates) {
    const undo = playMove(position, move);
    const replies = isRepeated(position, 1, context) ? [] : generateLegalMoves(position);
    const at = replies.indexOf(saving);
    if (at > 0) replies.unshift(...replies.splice(at, 1));
    const defence = replies.find((reply) => !losesAtOnce(position, reply, context));
    takeBack(position, move, undo);
    if (context.budget.expired()) return null;
    if (defence !== undefined) saving = defence;
    else if (replies.length > 0) return move;
  }
  return null;
}

function losesAtOnce(position: ChessPosition, reply: Move, context: SearchContext): boolean {
  const undo = playMove(position, reply);
  const { stm } = position;
  const loses =
    !isRepeated(position, 2, context) &&
    generatePseudoMoves(position).some((move) => {
      const mating = playMove(position, move);
      const checks = inCheck(position, position.stm) && !inCheck(position, stm);
      const mates = checks && generateLegalMoves(position).length === 0;
      takeBack(position, move, mating);
      return mates;
    });
  takeBack(position, reply, undo);
  return loses;
}
