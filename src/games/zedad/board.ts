import { type Check, fields, integer, isText, nullOr, oneOf } from "@/core/checks";
import { type Marks, type Spot, spotFields, spotsOf } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

export const SIZE = 7;
/** Row by row from the top left. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);
/** The cell where the water starts. */
export const SPRING: Spot = { row: 3, col: 3 };

export type Seat = 0 | 1;

export const TILE_POINTS = 1;
export const GARDEN_POINTS = 5;

/** Clockwise. A tile's canals are a bit mask with one bit for each open side, in this order. */
export const SIDES = ["n", "e", "s", "w"] as const;
export type Side = (typeof SIDES)[number];

export const TILE_KINDS = ["straight", "curve", "tee"] as const;
export type TileKind = (typeof TILE_KINDS)[number];

/** `rotation` counts clockwise quarter turns. */
export type Selection = { tile: TileKind; rotation: number };

export interface ZedadTile {
  tile: TileKind | "source";
  rotation: number;
  /** Null for the spring. */
  owner: PlayerId | null;
}

export type Board = Marks<ZedadTile>;

/** The check for a tile, given the check for its owner. */
export function tileOf(isPlayer: Check<PlayerId>) {
  const tile = oneOf("source", ...TILE_KINDS);
  return fields({ tile, rotation: integer(0, SIDES.length - 1), owner: nullOr(isPlayer) });
}

export type Placement = Spot & Selection;

/**
 * A garden is outside the board. The water reaches it through one side of the edge cell at `row`,
 * `col`.
 */
export interface Garden extends Spot {
  id: string;
  side: Side;
  /** The player who watered it, or null. */
  owner: PlayerId | null;
}

/** The check for a garden, given the check for its owner. */
export function gardenOf(isPlayer: Check<PlayerId>) {
  const spot = spotFields(SIZE, SIZE);
  return fields({ ...spot, id: isText, side: oneOf(...SIDES), owner: nullOr(isPlayer) });
}

export const GARDENS: readonly Omit<Garden, "owner">[] = [
  { id: "northwest", row: 0, col: 1, side: "n" },
  { id: "northeast", row: 0, col: 5, side: "n" },
  { id: "east", row: 3, col: 6, side: "e" },
  { id: "southeast", row: 6, col: 5, side: "s" },
  { id: "southwest", row: 6, col: 1, side: "s" },
  { id: "west", row: 3, col: 0, side: "w" },
];

/** Number of distinct rotations of each tile. */
export const ROTATIONS: Readonly<Record<TileKind, number>> = { straight: 2, curve: 4, tee: 4 };

/** All tiles in all rotations. The bits in `legalMasks` follow this order. */
export const VARIANTS: readonly Selection[] = TILE_KINDS.flatMap((tile) =>
  Array.from({ length: ROTATIONS[tile] }, (_, rotation) => ({ tile, rotation })),
);

const UNTURNED: Readonly<Record<ZedadTile["tile"], number>> = {
  source: 0b1111,
  straight: 0b0101,
  curve: 0b0011,
  tee: 0b1011,
};

export function armsOf({ tile, rotation }: Pick<ZedadTile, "tile" | "rotation">): number {
  const turned = UNTURNED[tile] << (rotation & 3);
  return (turned | (turned >> 4)) & 0b1111;
}

export const sideBit = (side: Side): number => 1 << SIDES.indexOf(side);

export function openSides(tile: Pick<ZedadTile, "tile" | "rotation">): Side[] {
  const arms = armsOf(tile);
  return SIDES.filter((side) => arms & sideBit(side));
}
