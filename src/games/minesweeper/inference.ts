import { clamp } from "@/core/numbers";
import { CELLS, type Cell, type CellView, NEIGHBOURS } from "./board";

/** Cells that the open numbers prove to be safe or mines. */
export interface Inference {
  safe: Cell[];
  mines: Cell[];
}

/** Exactly `mines` of these cells are mines. */
interface Constraint {
  cells: readonly Cell[];
  mines: number;
}

/** Evaluates each number separately. */
export function inferCertain(board: readonly CellView[]): Inference {
  return conclude(constraintsOf(board, { safe: [], mines: [] }));
}

/**
 * Also compares overlapping numbers, where one's cells are a subset of another's, until it finds
 * nothing new.
 */
export function inferWithSubsets(board: readonly CellView[]): Inference {
  const known: Inference = { safe: [], mines: [] };
  for (;;) {
    const constraints = constraintsOf(board, known);
    const found = conclude([...constraints, ...differencesOf(constraints)]);
    if (found.safe.length + found.mines.length === 0) return known;
    known.safe.push(...found.safe);
    known.mines.push(...found.mines);
  }
}

/**
 * Estimates the probability of a mine for each covered cell: from the adjacent numbers, or without
 * any from the number of mines left.
 */
export function mineOdds(
  board: readonly CellView[],
  mineCount: number,
  mistakes: number,
): Map<Cell, number> {
  const covered = CELLS.filter((cell) => board[cell] === "covered");
  const flags = board.filter((view) => view === "flag").length;
  const density = clamp((mineCount - flags - mistakes) / covered.length, 0, 1);
  const odds = new Map<Cell, number>();
  for (const { cells, mines } of constraintsOf(board, { safe: [], mines: [] })) {
    const share = clamp(mines / cells.length, 0, 1);
    for (const cell of cells) odds.set(cell, Math.max(odds.get(cell) ?? 0, share));
  }
  for (const cell of covered) if (!odds.has(cell)) odds.set(cell, density);
  return odds;
}

/** Returns one constraint for each open number with unknown adjacent cells. */
function constraintsOf(board: readonly CellView[], known: Inference): Constraint[] {
  return CELLS.flatMap((cell) => {
    const count = board[cell];
    if (typeof count !== "number") return [];
    const isMine = (other: Cell) =>
      board[other] === "flag" || board[other] === "mine" || known.mines.includes(other);
    const beside = NEIGHBOURS[cell]!;
    const cells = beside.filter(
      (other) => board[other] === "covered" && !isMine(other) && !known.safe.includes(other),
    );
    return cells.length > 0 ? [{ cells, mines: count - beside.filter(isMine).length }] : [];
  });
}

function differencesOf(constraints: readonly Constraint[]): Constraint[] {
  return constraints.flatMap((inner) =>
    constraints
      .filter(
        ({ cells }) =>
          cells.length > inner.cells.length && inner.cells.every((cell) => cells.includes(cell)),
      )
      .map(({ cells, mines }) => ({
        cells: cells.filter((cell) => !inner.cells.includes(cell)),
        mines: mines - inner.mines,
      })),
  );
}

/** Collects the cells of constraints where all or none are mines. */
function conclude(constraints: readonly Constraint[]): Inference {
  const all = (test: (constraint: Constraint) => boolean) => [
    ...new Set(constraints.filter(test).flatMap(({ cells }) => cells)),
  ];
  return {
    safe: all(({ mines }) => mines === 0),
    mines: all(({ cells, mines }) => mines === cells.length),
  };
}
