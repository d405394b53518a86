import { generatePseudoMoves, legalityOf } from "./movegen";
import { playMove, takeBack } from "./play";
import type { ChessPosition } from "./position";

/**
 * Counts the positions after `depth` plies, to verify and time the move generator. Plays on
 * `position` itself.
 */
export function perft(position: ChessPosition, depth: number): number {
  const legal = generatePseudoMoves(position).filter(legalityOf(position));
  if (depth === 1) return legal.length;
  let count = 0;
  for (const move of legal) {
    const undo = playMove(position, move);
    count += perft(position, depth - 1);
    takeBack(position, move, undo);
  }
  return count;
}
