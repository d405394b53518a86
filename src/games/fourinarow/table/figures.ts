/*
 * Builds an SVG string of a small board on which one red disc creates two winning threats.
 * Everything is placed from cell indexes through `centre` and `circle`. Holes come first in the
 * markup, then the translucent new disc, the arrow and the rings, because later SVG elements cover
 * earlier ones.
 */
import { COLUMNS, ROWS } from "../board";

const CELL = 13;
const RADIUS = 5;
const RED = "var(--qeb-danger)";
const GOLD = "var(--qeb-brass)";
const EMPTY = "var(--qeb-text-hi)";

/** Red drops a disc into `column` and then threatens to win in both columns of `threats`. */
const LESSON = { rows: ["..GG...", "..RR..."], column: 4, threats: [1, 5] };

export function doubleThreatFigure(): string {
  const { rows, column, threats } = LESSON;
  // Pads the lesson with empty rows on top, so that its last row is the board's bottom row.
  const above = Array.from({ length: ROWS - rows.length }, () => ".".repeat(COLUMNS));
  const holes = [...above, ...rows].flatMap((discs, row) =>
    [...discs].map((disc, col) => {
      const fill = disc === "R" ? RED : disc === "G" ? GOLD : EMPTY;
      return circle(col, row, `fill="${fill}"${disc === "." ? ' fill-opacity=".12"' : ""}`);
    }),
  );
  const bottom = ROWS - 1;
  const x = centre(column);
  const arrow =
    `<path d="M${x} 1V${centre(3)}M${x - 3.5} ${centre(3) - 4}L${x} ${centre(3)}L${x + 3.5} ${centre(3) - 4}" ` +
    `fill="none" stroke="${RED}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/>`;
  const rings = threats.map((threat) =>
    circle(
      threat,
      bottom,
      `fill="none" stroke="${RED}" stroke-width="1.5" stroke-dasharray="2.4 1.5"`,
    ),
  );
  return (
    `<svg class="cfr-lesson" viewBox="0 0 ${COLUMNS * CELL} ${ROWS * CELL + 8}">${holes.join("")}` +
    `${circle(column, bottom, `fill="${RED}" fill-opacity=".55"`)}${arrow}${rings.join("")}</svg>`
  );
}

function centre(index: number): number {
  return index * CELL + CELL / 2;
}

function circle(column: number, row: number, look: string): string {
  // Shifts rows by 4, half of the 8 extra units in the viewBox height: row 0 is centred at 6.5 + 4
  // = 10.5.
  return `<circle cx="${centre(column)}" cy="${centre(row) + 4}" r="${RADIUS}" ${look}/>`;
}
