/*
 * Builds a static HTML list on load, with one round icon per kind of move. The label spans start
 * empty and are found by names such as `legend-capture`.
 */
import type { PlacementKind } from "../board";
import { GLYPHS, KINDS } from "./glyphs";

function legendGlyph(kind: PlacementKind): string {
  const strokes = GLYPHS[kind].map(([x1, y1, x2, y2]) => `M${x1} ${y1}L${x2} ${y2}`).join("");
  return `<svg viewBox="-2 -2 4 4" aria-hidden="true"><circle r="1.85"/><path d="${strokes}"/></svg>`;
}

/** Explains the symbols on the board. */
export const LEGEND_HTML = `<ul class="towers-legend">${KINDS.map(
  (kind) => `<li>${legendGlyph(kind)}<span data-el="legend-${kind}"></span></li>`,
).join("")}</ul>`;
