import type { BotBudget } from "@/runtime/bots/strategy";
import {
  anchorCells,
  CORNER_STEPS,
  EDGE_STEPS,
  isAnchor,
  isFullHand,
  type Placement,
  placeCells,
} from "./board";
import { type Cell, PIECE_COUNT } from "./pieces";
import type { CornersState } from "./rules";

/** What the bot knows of a table; it also thinks about tables that do not exist yet. */
export type Position = Pick<
  CornersState,
  "board" | "size" | "starts" | "remaining" | "lastPiece" | "stuck"
>;

export interface RankedPlacement {
  move: Placement;
  value: number;
  /** How many squares it takes from where rivals could attach. */
  covers: number;
}

export const SQUARE_VALUE = 100;
/** For each square more where one can attach. */
export const FRONTIER_WEIGHT = 12;
const COVER_WEIGHT = 18;
/** The first pieces make for the middle. */
const CENTRE_PULL = 6;
const OPENING_PIECES = 3;

/** The other seats that still place. */
export function activeRivals({ remaining, stuck }: Position, seat: number): number[] {
  return remaining.flatMap((hand, rival) =>
    rival !== seat && hand.length > 0 && !stuck.includes(rival) ? [rival] : [],
  );
}

/** Where a seat can attach its next piece. */
export function attachments({ board, remaining, starts }: Position, seat: number): Cell[] {
  return isFullHand(remaining[seat]!) ? [starts[seat]!] : anchorCells(board, seat);
}

/** All placements by what they are worth at first sight, the best first. */
export function rankPlacements(
  position: Position,
  seat: number,
  placements: readonly Placement[],
  budget: BotBudget,
): RankedPlacement[] {
  const { size, remaining } = position;
  const held = remaining[seat]!.length;
  const centre = (size - 1) / 2;
  const opens = PIECE_COUNT - held < OPENING_PIECES;
  const frontier = frontierOf(position, seat);
  const squareOf = ([row, col]: Cell) => row * size + col;
  const coverValues = new Uint8Array(size * size);
  for (const rival of activeRivals(position, seat)) {
    for (const cell of attachments(position, rival)) coverValues[squareOf(cell)]! += 1;
  }
  return placements
    .map((move) => {
      // Counted, but a ranking always runs to its end.
      budget.spend();
      const { cells } = move;
      const covers = cells.reduce((sum, cell) => sum + coverValues[squareOf(cell)]!, 0);
      const gain = held > 1 ? FRONTIER_WEIGHT * frontier.gainOf(cells) : 0;
      const value = SQUARE_VALUE * cells.length + gain + COVER_WEIGHT * covers;
      return { move, covers, value: opens ? value - centrePull(cells, centre) : value };
    })
    .sort((a, b) => b.value - a.value);
}

function centrePull(cells: readonly Cell[], centre: number): number {
  const distances = cells.map(([row, col]) =>
    Math.max(Math.abs(row - centre), Math.abs(col - centre)),
  );
  return Math.round((CENTRE_PULL * distances.reduce((a, b) => a + b)) / cells.length);
}

/** Counts how many squares to attach at a seat would win by each placement, less those it loses. */
function frontierOf({ board, size, remaining }: Position, seat: number) {
  const trial = placeCells(board, seat, []) as (number | null)[][];
  const anchors = new Uint8Array(size * size);
  if (!isFullHand(remaining[seat]!)) {
    for (const [row, col] of anchorCells(board, seat)) anchors[row * size + col] = 1;
  }
  /** The number of the last placement that has looked at a square. */
  const seen = new Uint32Array(size * size);
  let round = 0;

  /** Whether this placement comes to the square for the first time. */
  function visit(row: number, col: number): boolean {
    if (row < 0 || col < 0 || row >= size || col >= size) return false;
    const square = row * size + col;
    if (seen[square] === round) return false;
    seen[square] = round;
    return true;
  }

  return {
    gainOf(cells: readonly Cell[]): number {
      let gain = 0;
      round += 1;
      for (const [row, col] of cells) {
        trial[row]![col] = seat;
        if (visit(row, col)) gain -= anchors[row * size + col]!;
      }
      for (const [row, col] of cells) {
        for (const [down, right] of EDGE_STEPS) {
          if (visit(row + down, col + right)) gain -= anchors[(row + down) * size + col + right]!;
        }
      }
      for (const [row, col] of cells) {
        for (const [down, right] of CORNER_STEPS) {
          const [r, c] = [row + down, col + right];
          if (visit(r, c) && !anchors[r * size + c] && isAnchor(trial, seat, r, c)) gain += 1;
        }
      }
      for (const [row, col] of cells) trial[row]![col] = null;
      return gain;
    },
  };
}
