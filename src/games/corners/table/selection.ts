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

/** The piece in hand, and which way it lies. */
export interface CornersSelection {
  piece: Piece;
  orientation: number;
}

/** How the piece in hand would lie when a square is tapped. */
export interface CornersGhost {
  origin: Cell;
  cells: readonly Cell[];
  /** Why it may not lie there; null when it may. */
  fault: Fault | null;
}

/** Another piece is taken up as the last one lay. */
export function selectPiece(piece: Piece, previous: CornersSelection | null): CornersSelection {
  const orientation = (previous?.orientation ?? 0) % orientationsOf(piece).length;
  return { piece, orientation };
}

export function selectionCells({ piece, orientation }: CornersSelection): readonly Cell[] {
  return orientationsOf(piece)[orientation]!;
}

/** A quarter turn clockwise. */
export function rotateSelection(selection: CornersSelection): CornersSelection {
  return laidAs(selection, rotated(selectionCells(selection)));
}

export function mirrorSelection(selection: CornersSelection): CornersSelection {
  return laidAs(selection, mirrored(selectionCells(selection)));
}

function laidAs({ piece }: CornersSelection, cells: readonly Cell[]): CornersSelection {
  return { piece, orientation: orientationIndex(piece, cells) };
}

/** The piece over the tapped square, shifted so that it fits if it can. */
export function previewAt(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
  origin: Cell,
): CornersGhost {
  const placing = placingOf(state, seat);
  const lie = selectionCells(selection);
  const ghosts = lie.map(([down, right]) => {
    const cells = lie.map(([row, col]): Cell => [origin[0] + row - down, origin[1] + col - right]);
    return { origin, cells, fault: placementFault(placing, cells) };
  });
  return ghosts.find(({ fault }) => fault === null) ?? ghosts[0]!;
}

/** The squares on which a tap would lay the piece as it lies now. */
export function fittingSquares(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
): ReadonlySet<string> {
  const lie = String(selectionCells(selection));
  const squares = new Set<string>();
  for (const { cells } of listPlacements(placingOf(state, seat), [selection.piece])) {
    const [top, left] = [cells[0]![0], Math.min(...cells.map(([, col]) => col))];
    const shape = cells.map(([row, col]) => [row - top, col - left]);
    if (String(shape) === lie) for (const cell of cells) squares.add(String(cell));
  }
  return squares;
}

/** How many placements the piece has, however it lies. */
export function placementsOfPiece(state: CornersState, seat: number, piece: Piece): number {
  return listPlacements(placingOf(state, seat), [piece]).length;
}

/** The pieces of a hand that fit nowhere any more. */
export function piecesWithoutRoom(state: CornersState, seat: number): ReadonlySet<Piece> {
  const placing = placingOf(state, seat);
  return new Set(state.remaining[seat]!.filter((piece) => !hasPlacement(placing, [piece])));
}

/** The piece as it lies if that fits anywhere, else the first way that does. */
export function fittingLie(
  state: CornersState,
  seat: number,
  selection: CornersSelection,
): CornersSelection {
  const fits = (lie: CornersSelection) => fittingSquares(state, seat, lie).size > 0;
  if (fits(selection)) return selection;
  const lies = orientationsOf(selection.piece).map((_, orientation) => ({
    piece: selection.piece,
    orientation,
  }));
  return lies.find(fits) ?? selection;
}
