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

/** The part of the state that the bot evaluates, also for positions after future moves. */
export type Position = Pick<
  CornersState,
  "board" | "size" | "starts" | "remaining" | "lastPiece" | "stuck"
>;

export interface RankedPlacement {
  move: Placement;
  value: number;
  /** Number of squares covered where rivals could attach. */
  covers: number;
}

export const SQUARE_VALUE = 100;
/** Value of each additional square where the seat can attach. */
export const FRONTIER_WEIGHT = 12;
const COVER_WEIGHT = 18;
/** The first pieces are drawn to the centre. */
const CENTRE_PULL = 6;
const OPENING_PIECES = 3;

/** The other seats that can still place pieces. */
export function activeRivals({ remaining, stuck }: Position, seat: number): number[] {
  return remaining.flatMap((hand, rival) =>
    rival !== seat && hand.length > 0 && !stuck.includes(rival) ? [rival] : [],
  );
}

/** Squares where a seat can attach its next piece. */
export function attachments({ board, remaining, starts }: Position, seat: number): Cell[] {
  return isFullHand(remaining[seat]!) ? [starts[seat]!] : anchorCells(board, seat);
}

/** Scores all placements without search, best first. */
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
      // Counts towards the budget, but is never cut short.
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

/**
 * Computes how many attachment squares a placement adds for the seat, minus those it covers or
 * blocks.
 */
function frontierOf({ board, size, remaining }: Position, seat: number) {
  const trial = placeCells(board, seat, []) as (number | null)[][];
  const anchors = new Uint8Array(size * size);
  if (!isFullHand(remaining[seat]!)) {
    for (const [row, col] of anchorCells(board, seat)) anchors[row * size + col] = 1;
  }
  /** For each square, the last `round` that visited it. */
  const seen = new Uint32Array(size * size);
  let round = 0;

  /** Returns true on the first visit in this round. */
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
