import { inCheck } from "./attacks";
import { generateLegalMoves, generatePseudoMoves } from "./movegen";
import type { Move } from "./moves";
import { playMove, takeBack } from "./play";
import type { ChessPosition } from "./position";
import { isRepeated, type SearchContext } from "./search";

/** `move` must be legal. */
export function isMate(position: ChessPosition, move: Move): boolean {
  const undo = playMove(position, move);
  const mate = inCheck(position, position.stm) && generateLegalMoves(position).length === 0;
  takeBack(position, move, undo);
  return mate;
}

/**
 * Returns the first candidate that forces checkmate with the next move, including quiet moves,
 * which the normal search tries last. It is cheap, because the first replies refute nearly every
 * candidate.
 */
export function findMateInTwo(
  position: ChessPosition,
  candidates: readonly Move[],
  context: SearchContext,
): Move | null {
  // The fifty-move rule would end the game first.
  if (position.halfmove >= 98) return null;
  /** The last reply that avoided mate is tried first: it often works again. */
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
