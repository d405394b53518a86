import type { RulesRandom } from "@/runtime/random";

/**
 * A player's board, row by row. Each entry is the kind of a tile, or null if it has been removed.
 */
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

/** A tile can be taken if it is at an end of its row, or next to a gap. */
export function isFreeTile(tiles: Tiles, index: number): boolean {
  if (!Number.isInteger(index) || (tiles[index] ?? null) === null) return false;
  return isOpenSide(tiles, index, -1) || isOpenSide(tiles, index, 1);
}

/** Whether there is no tile to the left (−1) or to the right (1) of this position. */
export function isOpenSide(tiles: Tiles, index: number, side: -1 | 1): boolean {
  const column = columnOf(index) + side;
  return column < 0 || column >= COLUMNS || tiles[index + side] === null;
}

export function isMatchingPair(tiles: Tiles, [first, second]: TilePair): boolean {
  if (first === second || tiles[first] !== tiles[second]) return false;
  return isFreeTile(tiles, first) && isFreeTile(tiles, second);
}

/** All pairs that can be taken now, sorted by their first position. */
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
 * Deals a full board that can be cleared. It is built by removing free tiles in pairs. Because free
 * tiles stay free, the order in which the player takes the pairs doesn't matter.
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

/** The next hint. With `advance`, a different one than now if possible. */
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
