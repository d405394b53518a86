import type { Direction } from "@/runtime/grid/directions";
import type { PlayerId } from "@/runtime/rules/state";
import { type Board, CELLS, isSameBoard } from "../board";
import { type Duel2048State, racerOf } from "../state";

/** A slide that this device shows before the referee has answered. */
export interface SlidePreview {
  direction: Direction;
  /** The player's board before the slide. */
  from: Board;
  /** How many moves the player had made by then. */
  moves: number;
}

/**
 * Whether the board stays ahead when this state arrives: it tells of the rival or of the clock, or it
 * counts the slide without the board on which the new tile stands.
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
