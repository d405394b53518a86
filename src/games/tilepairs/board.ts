import type { RulesRandom } from "@/runtime/random";

/** One player's board in reading order: the kind of each tile, null where it has been taken. */
export type Tiles = readonly (number | null)[];

/** Two positions, the smaller one first. */
export type TilePair = readonly [number, number];

export const ROWS = 4;
export const COLUMNS = 6;
export const POSITIONS = ROWS * COLUMNS;
export const PAIRS = POSITIONS / 2;
export const HINT_LIMIT = 3;

export const rowOf = (index: number) => Math.floor(index / COLUMNS);
export const columnOf = (index: number) => index % COLUMNS;

/** A tile with an open side: at either end of its row, or beside a gap. */
export function isFreeTile(tiles: Tiles, index: number): boolean {
  if (!Number.isInteger(index) || (tiles[index] ?? null) === null) return false;
  return isOpenSide(tiles, index, -1) || isOpenSide(tiles, index, 1);
}

/** Whether nothing stands beside this position, to its left (-1) or to its right (1). */
export function isOpenSide(tiles: Tiles, index: number, side: -1 | 1): boolean {
  const column = columnOf(index) + side;
  return column < 0 || column >= COLUMNS || tiles[index + side] === null;
}

export function isMatchingPair(tiles: Tiles, [first, second]: TilePair): boolean {
  if (first === second || tiles[first] !== tiles[second]) return false;
  return isFreeTile(tiles, first) && isFreeTile(tiles, second);
}

/** Every pair that can be taken now, in the order of their first positions. */
export function freePairs(tiles: Tiles): TilePair[] {
  const firsts = new Map<number, number>();
  const pairs: TilePair[] = [];
  for (const [index, kind] of tiles.entries()) {
    if (kind === null || !isFreeTile(tiles, index)) continue;
    const first = firsts.get(kind);
    if (first === undefined) firsts.set(kind, index);
    else pairs.push([first, index]);
  }
  return pairs.sort(([one], [other]) => one - other);
}

export function withoutPair(tiles: Tiles, pair: readonly number[]): (number | null)[] {
  return tiles.map((kind, index) => (pair.includes(index) ? null : kind));
}

export const gapsOf = (tiles: Tiles) => tiles.filter((kind) => kind === null).length;

/**
 * A full board that can be cleared, whichever pairs are taken first: it is dealt backwards from how it
 * could be cleared, and a tile that is free stays free.
 */
export function dealTiles({ rollDie }: RulesRandom): number[] {
  let left: Tiles = Array<number>(POSITIONS).fill(0);
  const kinds = Array.from({ length: PAIRS }, (_, index) => index + 1);
  const dealt = Array<number>(POSITIONS).fill(0);
  const takeOne = (list: number[]) => list.splice(rollDie(list.length) - 1, 1)[0]!;
  while (kinds.length > 0) {
    const free = [...left.keys()].filter((index) => isFreeTile(left, index));
    const pair = [takeOne(free), takeOne(free)];
    const kind = takeOne(kinds);
    for (const index of pair) dealt[index] = kind;
    left = withoutPair(left, pair);
  }
  return dealt;
}

/** The hint that is shown next; `advance` asks for another one than now. */
export function nextHint(
  { tiles, hint }: { tiles: Tiles; hint: TilePair | null },
  advance: boolean,
): TilePair | null {
  if (hint && !advance && isMatchingPair(tiles, hint)) return hint;
  const pairs = freePairs(tiles);
  return pairs.find(([first]) => hint !== null && first > hint[0]) ?? pairs[0] ?? null;
}

export function samePair(one: TilePair | null, other: TilePair | null): boolean {
  if (!one || !other) return one === other;
  return one[0] === other[0] && one[1] === other[1];
}

export function sortedPair([one, other]: TilePair): TilePair {
  return one < other ? [one, other] : [other, one];
}
