/*
 * Holds the colours and pip measures shared by both kinds of tile picture, and builds the upright
 * one as an SVG string.
 */
import { PIP_LAYOUT } from "@/runtime/scene/dice/pips";
import type { DominoTile } from "../tiles";

export const TILE_COLORS = { face: "#f6f1e7", edge: "#8b8577", pips: "#333646" };

/** For a tile of 100 × 200 units. */
export const PIP_SPACING = 26;
export const PIP_RADIUS = 10;

/** An upright tile for the player's hand. */
export function dominoTileSvg([top, bottom]: DominoTile): string {
  const { face, edge, pips } = TILE_COLORS;
  // Places the pips of one half around its middle. In the top half, an offset of [1, -1] gives cx
  // = 50 + 26 = 76 and cy = 50 - 26 = 24.
  const half = (count: number, middle: number) =>
    PIP_LAYOUT[count]!.map(
      ([x, y]) =>
        `<circle cx="${50 + x * PIP_SPACING}" cy="${middle + y * PIP_SPACING}" r="${PIP_RADIUS}"/>`,
    ).join("");
  return (
    `<svg viewBox="0 0 100 200" aria-hidden="true">` +
    `<rect x="3" y="9" width="94" height="190" rx="16" fill="#b9b09c"/>` +
    `<rect x="3" y="3" width="94" height="190" rx="16" fill="${face}" stroke="${edge}" stroke-width="4"/>` +
    `<path d="M14 98H86" stroke="${edge}" stroke-width="4" stroke-linecap="round"/>` +
    `<g fill="${pips}">${half(top, 50)}${half(bottom, 147)}</g></svg>`
  );
}
