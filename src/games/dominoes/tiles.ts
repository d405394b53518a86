import { integer, listOf } from "@/core/checks";

/** The two halves, each 0 to 6. The lower one comes first, except in the chain. */
export type DominoTile = readonly [number, number];

export type ChainEnd = "left" | "right";

export const ENDS: readonly ChainEnd[] = ["left", "right"];

/** The numbers at both ends of the chain. */
export type OpenEnds = Record<ChainEnd, number>;

export const HIGHEST_PIP = 6;

/** The double-six set of 28 tiles. */
export const ALL_TILES: readonly DominoTile[] = Array.from({ length: HIGHEST_PIP + 1 }, (_, low) =>
  Array.from({ length: HIGHEST_PIP + 1 - low }, (_, n): DominoTile => [low, low + n]),
).flat();

export const isTile = listOf(integer(0, HIGHEST_PIP), 2);

/** Puts the lower half first. */
export function canonical([a, b]: DominoTile): DominoTile {
  return a <= b ? [a, b] : [b, a];
}

/** The same for both directions of a tile: `2-5`. */
export function tileKey(tile: DominoTile): string {
  return canonical(tile).join("-");
}

export function isSameTile(a: DominoTile, b: DominoTile): boolean {
  return tileKey(a) === tileKey(b);
}

export function weightOf([a, b]: DominoTile): number {
  return a + b;
}

export function pipsOf(hand: readonly DominoTile[]): number {
  return hand.reduce((sum, tile) => sum + weightOf(tile), 0);
}

export function endsOf(chain: readonly DominoTile[]): OpenEnds | null {
  return chain.length === 0 ? null : { left: chain[0]![0], right: chain.at(-1)![1] };
}

export function fittingEnds(tile: DominoTile, ends: OpenEnds | null): ChainEnd[] {
  return ends ? ENDS.filter((end) => tile.includes(ends[end])) : [];
}

/** Returns a new chain, with the tile turned to match. The tile must fit. */
export function withTile(
  chain: readonly DominoTile[],
  tile: DominoTile,
  end: ChainEnd,
): DominoTile[] {
  const ends = endsOf(chain);
  if (!ends) return [canonical(tile)];
  const [a, b] = tile;
  if (end === "left") return [b === ends.left ? [a, b] : [b, a], ...chain];
  return [...chain, a === ends.right ? [a, b] : [b, a]];
}
