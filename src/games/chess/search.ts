import type { BotBudget } from "@/runtime/bots/strategy";
import { inCheck } from "./attacks";
import { evaluatePosition, PIECE_WORTH, techniqueTerm } from "./evaluation";
import { generatePseudoMoves } from "./movegen";
import { MOVE_CAPTURE, MOVE_EN_PASSANT, type Move, moveFrom, movePromotion, moveTo } from "./moves";
import { playMove, takeBack } from "./play";
import { type ChessPosition, placementKey } from "./position";

export const MATE_SCORE = 1_000_000;
export const INFINITE_SCORE = 4 * MATE_SCORE;
const FIFTY_MOVES = 100;

/** State of one search. The search plays moves on the given position and takes them all back. */
export interface SearchContext {
  budget: BotBudget;
  /** In a won ending, the search also tries to drive the losing king to the edge. */
  technical: boolean;
  /** Keys of positions that have occurred twice: one more occurrence draws the game. */
  repeated: ReadonlySet<string>;
  /** Maximum plies of captures after the full depth. */
  capturePlies: number;
  nodes: number;
  mostNodes: number;
  /** Time or positions ran out: ignore every score from now on. */
  stopped: boolean;
  /** For each ply, the last quiet moves that refuted a line; null turns this off. */
  killers: Move[][] | null;
}

/** Negamax with alpha-beta: the score for the side to move, exact between `alpha` and `beta`. */
export function searchNode(
  position: ChessPosition,
  depth: number,
  alpha: number,
  beta: number,
  ply: number,
  context: SearchContext,
): number {
  if (spend(context) || isRepeated(position, ply, context)) return 0;
  if (depth <= 0) return quiesce(position, alpha, beta, ply, 0, context);
  const { stm, board, halfmove } = position;
  const moves = orderMoves(board, generatePseudoMoves(position), context.killers?.[ply]);
  let best = -INFINITE_SCORE;
  let canMove = false;
  for (let index = 0; index < moves.length; index++) {
    const move = moves[index]!;
    const undo = playMove(position, move);
    if (inCheck(position, stm)) {
      takeBack(position, move, undo);
      continue;
    }
    canMove = true;
    const isDrawn = halfmove >= FIFTY_MOVES;
    const score = isDrawn
      ? 0
      : -searchNode(position, depth - 1, -beta, -Math.max(alpha, best), ply + 1, context);
    takeBack(position, move, undo);
    if (isDrawn || context.stopped) return 0;
    if (score > best) best = score;
    if (best >= beta) {
      if (context.killers) rememberKiller(context.killers, ply, move);
      break;
    }
  }
  if (canMove) return best;
  return inCheck(position, stm) ? ply - MATE_SCORE : 0;
}

/** Continues with captures, promotions and replies to check until the position is quiet. */
function quiesce(
  position: ChessPosition,
  alpha: number,
  beta: number,
  ply: number,
  length: number,
  context: SearchContext,
): number {
  if (spend(context)) return 0;
  const { stm, board, halfmove } = position;
  const checked = inCheck(position, stm);
  let best = -INFINITE_SCORE;
  if (!checked) {
    if (halfmove >= FIFTY_MOVES) return 0;
    best = staticScore(position, context);
    if (best >= beta || length >= context.capturePlies) return best;
  }
  const all = generatePseudoMoves(position);
  const moves = orderMoves(board, checked ? all : all.filter(isForcing));
  let canMove = false;
  for (let index = 0; index < moves.length; index++) {
    const move = moves[index]!;
    const undo = playMove(position, move);
    if (inCheck(position, stm)) {
      takeBack(position, move, undo);
      continue;
    }
    canMove = true;
    const score =
      length >= context.capturePlies
        ? -staticScore(position, context)
        : -quiesce(position, -beta, -Math.max(alpha, best), ply + 1, length + 1, context);
    takeBack(position, move, undo);
    if (context.stopped) return 0;
    if (score > best) best = score;
    if (best >= beta) break;
  }
  if (!checked) return best;
  if (!canMove) return ply - MATE_SCORE;
  return halfmove >= FIFTY_MOVES ? 0 : best;
}

export function staticScore(position: ChessPosition, { technical }: SearchContext): number {
  const score = evaluatePosition(position);
  return technical ? score + techniqueTerm(position) * position.stm : score;
}

/**
 * Whether this would be the third occurrence. An earlier position can only recur if no pawn move or
 * capture happened since.
 */
export function isRepeated(
  position: ChessPosition,
  ply: number,
  { repeated }: SearchContext,
): boolean {
  if (repeated.size === 0 || position.halfmove < ply) return false;
  return repeated.has(`${placementKey(position)} -`);
}

function spend(context: SearchContext): boolean {
  context.nodes += 1;
  if (context.nodes > context.mostNodes || context.budget.spend()) context.stopped = true;
  return context.stopped;
}

function isForcing(move: Move): boolean {
  return (move & MOVE_CAPTURE) !== 0 || movePromotion(move) > 0;
}

function rememberKiller(killers: Move[][], ply: number, move: Move): void {
  const [first] = killers[ply] ?? [];
  if (isForcing(move) || first === move) return;
  killers[ply] = first === undefined ? [move] : [move, first];
}

/** Sorts in place, most promising first. Equal moves keep their order. */
export function orderMoves(board: Int8Array, moves: Move[], killers: readonly Move[] = []): Move[] {
  const scores = moves.map((move) => orderScore(board, move, killers));
  for (let index = 1; index < moves.length; index++) {
    const move = moves[index]!;
    const score = scores[index]!;
    let at = index;
    for (; at > 0 && scores[at - 1]! < score; at--) {
      moves[at] = moves[at - 1]!;
      scores[at] = scores[at - 1]!;
    }
    moves[at] = move;
    scores[at] = score;
  }
  return moves;
}

/** Captures first (highest victim, then lowest attacker), then promotions, then `killers`. */
function orderScore(board: Int8Array, move: Move, killers: readonly Move[]): number {
  const promotion = movePromotion(move);
  let score = promotion > 0 ? 9000 + PIECE_WORTH[promotion]! : 0;
  if (move & MOVE_CAPTURE) {
    const victim = move & MOVE_EN_PASSANT ? 1 : Math.abs(board[moveTo(move)]!);
    const piece = Math.abs(board[moveFrom(move)]!);
    score += 10_000 + 10 * PIECE_WORTH[victim]! - PIECE_WORTH[piece]! / 100;
  }
  if (score > 0 || killers.length === 0) return score;
  return killers[0] === move ? 2 : killers[1] === move ? 1 : 0;
}
