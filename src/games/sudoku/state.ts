import type { Marks } from "@/runtime/grid/spots";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { candidateGrid, DIGITS, emptyCells, type Fill, type Grid, type UnitKind } from "./board";
import type { SoloHint } from "./hint";

export interface SudokuLastMove extends Fill {
  player: PlayerId;
  correct: boolean;
  /** The units completed by a correct digit. */
  units: UnitKind[];
  /** The server made this move after the player's time had run out. */
  standIn?: true;
}

export interface SudokuState extends GameState {
  openingSeat: 0 | 1;
  phase: "move" | "finished";
  /** Givens and correct digits. Wrong digits are never stored. */
  board: Grid;
  /** The player who filled each cell; null for givens and empty cells. */
  owners: Marks<PlayerId>;
  lastMove: SudokuLastMove | null;
  scores: Record<PlayerId, number>;
  filled: Record<PlayerId, number>;
  mistakes: Record<PlayerId, number>;
  /** A player with this many mistakes loses; 0 means no limit. */
  mistakeLimit: number;
  options?: [];
  // Computed from the board after every change; stored values are never trusted.
  candidates: number[][][];
  emptyCount: number;
  /** How often each digit is still missing. */
  digitsLeft: Record<number, number>;
  // Only in solo play:
  /** Notes of each cell as bit masks, row by row. */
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

/** The points for a correct digit. */
export function pointsOf({ units }: Pick<SudokuLastMove, "units">): number {
  return 1 + units.length;
}
