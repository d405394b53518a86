import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { CELLS, CENTRE, type Cell, type CellView, cellOf, ringDistance } from "../board";
import type { MinesweeperState } from "../state";

/** How the mines are shown after the end of a race. */
export interface MinesweeperFinale {
  mines: readonly Cell[];
  /** Mines that exploded for the viewer. */
  hits: readonly Cell[];
  /** The viewer has cleared the field. */
  cleared: boolean;
  /** The cell where the uncovering animation starts; null for the centre. */
  from: Cell | null;
}

export type CellLook = ("covered" | "flag" | "wrongflag" | "mine" | "defused" | "buried") | number;

/**
 * Timing of the uncovering animation: initial delay, delay per ring of cells, and duration for one
 * cell.
 */
export const WAVE = { delayMs: 300, ringMs: 70, popMs: 220 };

export function finaleOf(
  state: MinesweeperState,
  viewer: PlayerId | null,
  alone: boolean,
): MinesweeperFinale | null {
  const { phase, minefield, lastMove, privateBoard, racers, endReason } = state;
  if (phase !== FINISHED_PHASE || minefield.length === 0) return null;
  const { row, col, outcome } = lastMove ?? { row: null, col: null, outcome: null };
  const from = row === null || col === null ? null : cellOf({ row, col });
  const wentOff = alone
    ? minefield.filter((cell) => cell === from && outcome === "mine")
    : CELLS.filter((cell) => privateBoard[cell] === "mine");
  const hasCleared = viewer !== null && racers[viewer]?.finished === true;
  const cleared = alone ? endReason === "solo_cleared" : hasCleared;
  return { mines: minefield, hits: wentOff, cleared, from };
}

export function cellLook(cell: Cell, view: CellView, finale: MinesweeperFinale | null): CellLook {
  if (!finale) return view;
  const { mines, hits, cleared } = finale;
  if (!mines.includes(cell)) return view === "flag" ? "wrongflag" : view;
  if (hits.includes(cell)) return "mine";
  return cleared || view === "flag" ? "defused" : "buried";
}

/** Delay after the end until this cell is uncovered. */
export function waveReachesMs({ from }: MinesweeperFinale, cell: Cell): number {
  return WAVE.delayMs + WAVE.ringMs * ringDistance(from ?? CENTRE, cell);
}
