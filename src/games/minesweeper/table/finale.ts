import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { CELLS, CENTRE, type Cell, type CellView, cellOf, ringDistance } from "../board";
import type { MinesweeperState } from "../state";

/** What the end of a race shows of the mines. */
export interface MinesweeperFinale {
  mines: readonly Cell[];
  /** Those that went off under the viewer. */
  hits: readonly Cell[];
  /** The viewer has cleared the field. */
  cleared: boolean;
  /** Where the wave begins that uncovers them; null for the middle. */
  from: Cell | null;
}

/** How a cell is drawn. */
export type CellLook = ("covered" | "flag" | "wrongflag" | "mine" | "defused" | "buried") | number;

/** The wave waits, and takes so long from ring to ring. */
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

/** How long after the end the wave reaches this cell. */
export function waveReachesMs({ from }: MinesweeperFinale, cell: Cell): number {
  return WAVE.delayMs + WAVE.ringMs * ringDistance(from ?? CENTRE, cell);
}
