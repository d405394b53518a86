import { ROTATIONS, type Selection, type TileKind, VARIANTS } from "../board";
import { countBits } from "../canals";
import type { ZedadState } from "../rules";

type Legal = Pick<ZedadState, "legalMasks">;

/** Keeps the rotation, or the equivalent one if the new tile has fewer distinct rotations. */
export function selectTile(tile: TileKind, { rotation }: Selection): Selection {
  return { tile, rotation: rotation % ROTATIONS[tile] };
}

export function rotateSelection({ tile, rotation }: Selection): Selection {
  return { tile, rotation: (rotation + 1) % ROTATIONS[tile] };
}

function bitOf({ tile, rotation }: Selection): number {
  return 1 << VARIANTS.findIndex((way) => way.tile === tile && way.rotation === rotation);
}

/** True if the selected tile can be placed here in its current rotation. */
export function fitsAt(
  { legalMasks }: Legal,
  { row, col }: { row: number; col: number },
  selection: Selection,
): boolean {
  return ((legalMasks[row]?.[col] ?? 0) & bitOf(selection)) !== 0;
}

export function legalCellCount({ legalMasks }: Legal, selection: Selection): number {
  return legalMasks.flat().reduce((count, bits) => count + countBits(bits & bitOf(selection)), 0);
}
