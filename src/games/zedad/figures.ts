/*
 * Builds two-cell SVG figures that illustrate the rules; the cells are drawn once on import, and
 * `ruleFigure` only wraps them.
 */
import { drawn, drawnTile, gardenShapes } from "./pictures";

const ARROW =
  '<path d="M52 20a14 14 0 0 1 24 0M77 12v9h-9" fill="none" stroke="#ffd46a" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>';

/** Two cells side by side. */
const RULES = {
  join: [drawnTile("straight", 1), drawnTile("curve", 3)],
  rotate: [drawnTile("curve", 0), drawnTile("curve", 1), ARROW],
  garden: [drawnTile("straight", 1), drawn(gardenShapes(0))],
  lost: [drawnTile("straight", 0), drawn(gardenShapes("lost"))],
} as const;

export function ruleFigure(rule: keyof typeof RULES): string {
  // `over` is painted last and in the coordinates of the whole figure, so `ARROW` can cross the
  // seam at x = 64.
  const [left, right, over = ""] = RULES[rule];
  return `<svg viewBox="0 0 128 64" aria-hidden="true">${left}<g transform="translate(64)">${right}</g>${over}</svg>`;
}
