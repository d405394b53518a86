import { ALL_TILES, type ChainEnd, type DominoTile, type OpenEnds, tileKey } from "./tiles";

/** A set of tiles as a bit mask, in the order of `ALL_TILES`. */
export type TileSet = number;

export const FULL_SET: TileSet = 2 ** ALL_TILES.length - 1;

const INDEX = new Map(ALL_TILES.map((tile, index) => [tileKey(tile), index]));

export const tileBit = (tile: DominoTile): TileSet => 1 << INDEX.get(tileKey(tile))!;

export function setOf(tiles: readonly DominoTile[]): TileSet {
  return tiles.reduce((set, tile) => set | tileBit(tile), 0);
}

/** For each number, the seven tiles that contain it. */
export const TILES_WITH: readonly TileSet[] = Array.from({ length: 7 }, (_, pips) =>
  setOf(ALL_TILES.filter((tile) => tile.includes(pips))),
);

export function sizeOf(set: TileSet): number {
  let count = 0;
  for (let left = set; left !== 0; left &= left - 1) count += 1;
  return count;
}

export function pipsOfSet(set: TileSet): number {
  let pips = 0;
  for (let left = set; left !== 0; left &= left - 1) {
    const [a, b] = ALL_TILES[31 - Math.clz32(left & -left)]!;
    pips += a + b;
  }
  return pips;
}

/** Cost of each unseen tile that fits the new ends, because an opponent may hold it. */
export const UNSEEN_WEIGHT = 60;
const DOUBLE_VALUE = 25;
const FOLLOW_VALUE = 4;

/** Prefers heavy tiles and doubles, and ends that fit the own hand but few unseen tiles. */
export function scorePlacement(
  [a, b]: DominoTile,
  end: ChainEnd,
  ends: OpenEnds | null,
  hand: TileSet,
  chain: TileSet,
  unseenWeight: number,
): number {
  const base = 10 * (a + b) + (a === b ? DOUBLE_VALUE : 0);
  if (!ends) return base;
  const open = ends[end] === a ? b : a;
  const fitting = TILES_WITH[open]! | TILES_WITH[ends[end === "left" ? "right" : "left"]]!;
  const own = sizeOf(hand & fitting & ~tileBit([a, b]));
  const unseen = unseenWeight === 0 ? 0 : sizeOf(FULL_SET & fitting & ~hand & ~chain);
  return base + FOLLOW_VALUE * own - unseenWeight * unseen;
}
