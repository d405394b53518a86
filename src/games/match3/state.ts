import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { Board, Swap } from "./board";
import type { Cascade } from "./cascade";
import type { GoalProgress } from "./goals";

export interface Match3LastMove extends Swap, Omit<Cascade, "board"> {
  player: PlayerId;
}

export interface Match3State extends GameState {
  openingSeat: 0 | 1;
  phase: "swap" | "finished";
  board: Board;
  scores: Record<PlayerId, number>;
  /** Swaps left for each player; empty in solo runs. */
  turnsLeft: Record<PlayerId, number>;
  lastMove: Match3LastMove | null;
  options?: [];
  /** Solo runs only. */
  goals?: GoalProgress;
}
