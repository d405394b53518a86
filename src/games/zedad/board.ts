import { type Check, fields, isText, nullOr, oneOf, whole } from "@/core/checks";
import { type Marks, type Spot, spotFields, spotsOf } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";

export const SIZE = 7;
/** Every cell, top to bottom and left to right. */
export const SPOTS: readonly Spot[] = spotsOf(SIZE, SIZE);
/** Where the water comes from. */
export const SPRING: Spot = { row: 3, col: 3 };

export type Seat = 0 | 1;

export const TILE_POINTS = 1;
export const GARDEN_POINTS = 5;

/** Clockwise. The canals of a tile are a number with a bit for each side that they open to. */
export const SIDES = ["n", "e", "s", "w"] as const;
export type Side = (typeof SIDES)[number];

export const TILE_KINDS = ["straight", "curve", "tee"] as const;
export type TileKind = (typeof TILE_KINDS)[number];

/** A tile as it is laid: turned by so many quarters, clockwise. */
export type Selection = { tile: TileKind; rotation: number };

export interface ZedadTile {
  tile: TileKind | "source";
  rotation: number;
  /** Who laid it; nobody laid the spring. */
  owner: PlayerId | null;
}

export type Board = Marks<ZedadTile>;

/** The check of a tile; its owner passes this one. */
export function tileOf(isPlayer: Check<PlayerId>) {
  const tile = oneOf("source", ...TILE_KINDS);
  return fields({ tile, rotation: whole(0, SIDES.length - 1), owner: nullOr(isPlayer) });
}

export type Placement = Spot & Selection;

/** A garden lies outside the board, behind the gate on one side of an edge cell. */
export interface Garden extends Spot {
  id: string;
  side: Side;
  /** Who watered it. */
  owner: PlayerId | null;
}

/** The check of a garden; its owner passes this one. */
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

/** How many different ways there are to lay each tile. */
export const ROTATIONS: Readonly<Record<TileKind, number>> = { straight: 2, curve: 4, tee: 4 };

/** All ways to lay a tile. A cell's entry in `legalMasks` has a bit for each, in this order. */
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

/** The sides that a tile's canals open to. */
export function openSides(tile: Pick<ZedadTile, "tile" | "rotation">): Side[] {
  const arms = armsOf(tile);
  return SIDES.filter((side) => arms & sideBit(side));
}
