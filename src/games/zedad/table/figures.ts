/*
 * Draws the small pictures for the rules as SVG text, two 64-unit cells side by side, from the
 * same shapes as the tiles and gardens.
 */
import { drawn, drawnTile, gardenShapes } from "../pictures";

const TURN = "M49 22a15 15 0 0 1 29 0M80 12v11h-11";
const ARROW = [
  ["#2a1d0c", 9],
  ["#ffd46a", 5],
]
  .map(
    ([color, width]) =>
      `<path d="${TURN}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`,
  )
  .join("");

/** Each example shows two adjacent cells. */
const RULES = {
  join: [drawnTile("straight", 1), drawnTile("curve", 3)],
  rotate: [drawnTile("curve", 0), drawnTile("curve", 1), ARROW],
  garden: [drawnTile("straight", 1), drawn(gardenShapes(0))],
  lost: [drawnTile("straight", 0), drawn(gardenShapes("lost"))],
} as const;

export function ruleFigure(rule: keyof typeof RULES): string {
  // `rotate` alone has a third part: the arrow, which lies over both cells.
  const [left, right, over = ""] = RULES[rule];
  return `<svg viewBox="0 0 128 64" aria-hidden="true">${left}<g transform="translate(64)">${right}</g>${over}</svg>`;
}
