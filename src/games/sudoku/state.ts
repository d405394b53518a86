import type { Marks } from "@/runtime/grid/spots";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { candidateGrid, DIGITS, emptyCells, type Fill, type Grid, type UnitKind } from "./board";
import type { SoloHint } from "./hint";

export interface SudokuLastMove extends Fill {
  player: PlayerId;
  correct: boolean;
  /** The units that a correct digit completed. */
  units: UnitKind[];
  /** Played for somebody whose time had run out. */
  standIn?: true;
}

export interface SudokuState extends GameState {
  openingSeat: 0 | 1;
  phase: "move" | "finished";
  /** Givens and correct digits: a wrong one is never written. */
  board: Grid;
  /** Who has filled a cell; null for givens. */
  owners: Marks<PlayerId>;
  lastMove: SudokuLastMove | null;
  scores: Record<PlayerId, number>;
  filled: Record<PlayerId, number>;
  mistakes: Record<PlayerId, number>;
  /** With so many mistakes the game is lost; 0 where nobody counts them. */
  mistakeLimit: number;
  options?: [];
  // Counted from the board after every change; stored values are never trusted.
  candidates: number[][][];
  emptyCount: number;
  /** How often each digit is still to be entered. */
  digitsLeft: Record<number, number>;
  // Only in a puzzle solved alone.
  /** The pencil marks of each cell in reading order. */
  soloNotes?: number[];
  soloHint?: SoloHint | null;
  soloHints?: number;
  soloTime?: { activeMs: number; bestActiveMs: number | null };
  soloDailyDay?: number;
}

type Derived = "candidates" | "emptyCount" | "digitsLeft";

export function deriveFields(state: Omit<SudokuState, Derived>): SudokuState {
  const { board } = state;
  const leftOf = (digit: number) =>
    DIGITS.length - board.flat().filter((cell) => cell === digit).length;
  return {
    ...state,
    candidates: candidateGrid(board),
    emptyCount: emptyCells(board).length,
    digitsLeft: Object.fromEntries(DIGITS.map((digit) => [digit, leftOf(digit)])),
  };
}

/** What a correct digit brings. */
export function pointsOf({ units }: Pick<SudokuLastMove, "units">): number {
  return 1 + units.length;
}
