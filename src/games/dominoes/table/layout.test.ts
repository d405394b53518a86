/*
 * Checks the chain layout at its extremes: one tile sits in the middle, and the full set stays on
 * the table.
 */
import { expect, it } from "vitest";
import { ALL_TILES, type DominoTile } from "../tiles";
import { layoutChain, TABLE } from "./layout";

it("centres a single tile, and lays a long chain to and fro inside the table", () => {
  const [only] = layoutChain([[2, 5]]).tiles;
  expect([only?.x, only?.y]).toEqual([TABLE.width / 2, TABLE.height / 2]);

  const chain: DominoTile[] = [...ALL_TILES];
  const { tiles, unit, rows, head, tail } = layoutChain(chain);
  expect(rows * 2.5 * unit).toBeLessThanOrEqual(TABLE.height);
  for (const [index, tile] of tiles.entries()) {
    expect(Math.abs(tile.x - TABLE.width / 2)).toBeLessThan(TABLE.width / 2 - unit / 2);
    const next = tiles[index + 1];
    // Compares only neighbours in the same row: x must grow in normal rows and shrink in reversed
    // ones.
    if (next?.y === tile.y) expect(next.x > tile.x).toBe(!tile.reversed);
  }
  for (const end of [head!, tail!]) expect(end.x > 0 && end.x < TABLE.width).toBe(true);
});
