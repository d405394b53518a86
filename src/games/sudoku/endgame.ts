import type { ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget } from "@/runtime/bots/strategy";
import { cellUnits, type Fill, type Grid, indexOf, unitCells } from "./board";
import { solveByDeduction } from "./deduction";

/** A set of empty cells as a bit mask. */
type Cells = number;

const UNKNOWN = -0x8000;

/**
 * Scores each remaining digit by its points minus the rival's lead afterwards, assuming optimal
 * play by both. Returns null if the budget runs out or if the grid can't be solved by deduction.
 */
export function endgameScores(board: Grid, budget: BotBudget): ScoredCandidate<Fill>[] | null {
  const fills = solveByDeduction(board);
  if (!fills) return null;
  const bits = new Map(fills.map((fill, place) => [indexOf(fill), 2 ** place]));
  const setOf = (kind: Parameters<typeof unitCells>[0], index: number): Cells =>
    unitCells(kind, index).reduce((cells, spot) => cells | (bits.get(indexOf(spot)) ?? 0), 0);
  /** For each fill, the empty cells of its row, column and box. */
  const around = fills.map(({ row, col }) =>
    cellUnits(row, col).map(({ kind, index }) => setOf(kind, index)),
  );
  const all: Cells = 2 ** fills.length - 1;
  const values = new Int16Array(all + 1).fill(UNKNOWN);
  values[0] = 0;

  const worth = (left: Cells, place: number): number => {
    const cell = 2 ** place;
    const closed = around[place]!.filter((unit) => (unit & left) === cell).length;
    return 1 + closed - lead(left & ~cell);
  };
  /** The lead that the player to move can gain with the remaining cells. */
  const lead = (left: Cells): number => {
    if (values[left] !== UNKNOWN) return values[left]!;
    if (budget.spend()) return 0;
    let best = UNKNOWN;
    for (const place of fills.keys()) {
      if (left & (2 ** place)) best = Math.max(best, worth(left, place));
    }
    values[left] = best;
    return best;
  };

  const scored = fills.map((candidate, place) => ({ candidate, score: worth(all, place) }));
  return budget.expired() ? null : scored;
}
