import { type Fault, hasPlacement, listPlacements, placementFault } from "../board";
import {
  type Cell,
  mirrored,
  orientationIndex,
  orientationsOf,
  type Piece,
  rotated,
} from "../pieces";
import { type CornersState, placingOf } from "../rules";

export interface CornersSelection {
  piece: Piece;
  orientation: number;
}

/** The preview of the selected piece at a tapped square. */
export interface CornersGhost {
  origin: Cell;
  cells: readonly Cell[];
  /** Why the placement is illegal; null when it is legal. */
  fault: Fault | null;
}

/** Keeps the orientation of the previous piece if possible. */
export function selectPiece(piece: Piece, previous: CornersSelection | null): CornersSelection {
  const orientation = (previous?.orientation ?? 0) % orientationsOf(piece).length;
  return { piece, orientation };
}

export function selectionCells({ piece, orientation }: CornersSelection): readonly Cell[] {
  return orientationsOf(piece)[orientation]!;
}

/** A quarter turn clockwise. */
export function rotateSelection(selection: CornersSelection): CornersSelection {
  return selectionOf(selection, rotated(selectionCells(selection)));
}

export function mirrorSelection(selection: CornersSelection): CornersSelection {
  return selectionOf(selection, mirrored(selectionCells(selection)));
}

function selectionOf({ piece }: CornersSelection, cells: readonly Cell[]): CornersSelection {
  return { piece, orientation: orientationIndex(piece, cells) };
}

/** Covers `origin` with whichever cell of the piece makes the placement legal, if any does. */
export function previewAt(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
  origin: Cell,
): CornersGhost {
  const placing = placingOf(state, seat);
  const shape = selectionCells(selection);
  const ghosts = shape.map(([down, right]) => {
    const cells = shape.map(
      ([row, col]): Cell => [origin[0] + row - down, origin[1] + col - right],
    );
    return { origin, cells, fault: placementFault(placing, cells) };
  });
  return ghosts.find(({ fault }) => fault === null) ?? ghosts[0]!;
}

/** All squares where a tap gives a legal placement in the current orientation. */
export function fittingSquares(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
): ReadonlySet<string> {
  const selected = String(selectionCells(selection));
  const squares = new Set<string>();
  for (const { cells } of listPlacements(placingOf(state, seat), [selection.piece])) {
    const [top, left] = [cells[0]![0], Math.min(...cells.map(([, col]) => col))];
    const shape = cells.map(([row, col]) => [row - top, col - left]);
    if (String(shape) === selected) for (const cell of cells) squares.add(String(cell));
  }
  return squares;
}

/** Counts all orientations. */
export function placementsOfPiece(state: CornersState, seat: number, piece: Piece): number {
  return listPlacements(placingOf(state, seat), [piece]).length;
}

/** Pieces that don't fit anywhere any more. */
export function piecesWithoutRoom(state: CornersState, seat: number): ReadonlySet<Piece> {
  const placing = placingOf(state, seat);
  return new Set(state.remaining[seat]!.filter((piece) => !hasPlacement(placing, [piece])));
}

/** Keeps the orientation if the piece fits in it, otherwise picks the first one that fits. */
export function fittingLie(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
): CornersSelection {
  const fits = (candidate: CornersSelection) => fittingSquares(state, seat, candidate).size > 0;
  if (fits(selection)) return selection;
  const candidates = orientationsOf(selection.piece).map((_, orientation) => ({
    piece: selection.piece,
    orientation,
  }));
  return candidates.find(fits) ?? selection;
}
