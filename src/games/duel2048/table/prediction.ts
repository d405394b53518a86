import type { Direction } from "@/runtime/grid/directions";
import type { PlayerId } from "@/runtime/rules/state";
import { type Board, CELLS, isSameBoard } from "../board";
import { type Duel2048State, racerOf } from "../state";

export interface SlidePreview {
  direction: Direction;
  from: Board;
  /** The player's number of moves before the slide. */
  moves: number;
}

/**
 * Whether the preview stays after this state arrives. It does if the state is only about the
 * opponent or the clock, or if it counts the slide but doesn't have the new board.
 */
export function staysAhead(
  { from, moves }: SlidePreview,
  state: Duel2048State,
  player: PlayerId,
): boolean {
  if (state.phase === "finished") return false;
  const bringsBoard = state.privateBoard?.length === CELLS;
  const isCounted = racerOf(state, player).moves > moves;
  return !bringsBoard || (!isCounted && isSameBoard(state.privateBoard, from));
}
