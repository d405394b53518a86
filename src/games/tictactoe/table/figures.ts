/*
 * Draws an example position as an SVG string. `lessonFigure` walks the rows of `LESSON` for the
 * squares and marks, then adds the frame, the proposed move and the rings on top. The helpers turn
 * a row and column into coordinates by multiplying with `UNIT`.
 */
import type { Spot } from "@/runtime/grid/spots";
import { SIZE } from "../board";
import { MARK_COLORS, type Mark } from "../marks";

/** X plays the framed cell and then threatens to win at both ends. */
const LESSON = {
  rows: [".....", ".O...", ".XX..", "...O.", "....."],
  move: { row: 2, col: 3 },
  threats: [
    { row: 2, col: 0 },
    { row: 2, col: 4 },
  ],
};

/**
 * Side of one cell in SVG units: column 3 spans x from 57 to 76.
 */
const UNIT = 19;

/** Draws a double threat, as an example for the rules. */
export function lessonFigure(): string {
  const { rows, move, threats } = LESSON;
  const cells = rows.flatMap((marks, row) =>
    [...marks].map((drawn, col) => {
      const spot = { row, col };
      const mark = drawn === "X" ? "x" : drawn === "O" ? "o" : null;
      // The mark follows its square in the string, because SVG paints later elements over earlier
      // ones.
      return cellFigure(spot) + (mark ? markFigure(spot, mark) : "");
    }),
  );
  const frame =
    `<rect x="${move.col * UNIT + 1.5}" y="${move.row * UNIT + 1.5}" width="${UNIT - 3}" height="${UNIT - 3}" ` +
    `rx="3" stroke="currentColor" stroke-width="1.4"/>`;
  const rings = threats.map((spot) => {
    const { x, y } = centreOf(spot);
    return (
      `<circle cx="${x}" cy="${y}" r="${0.36 * UNIT}" stroke="${MARK_COLORS.x.color}" ` +
      `stroke-width="1.6" stroke-dasharray="2.5 1.5" stroke-linecap="butt"/>`
    );
  });
  // The view box comes from `SIZE` but the cells from `rows`, so the lesson needs as many rows and
  // columns as the board; otherwise it would be clipped or leave a gap.
  return (
    `<svg class="ttt-lesson" viewBox="0 0 ${SIZE * UNIT} ${SIZE * UNIT}" fill="none" stroke-linecap="round">` +
    `${cells.join("")}${frame}<g stroke-opacity=".6">${markFigure(move, "x")}</g>${rings.join("")}</svg>`
  );
}

/**
 * Row 2, column 3 gives x 66.5 and y 47.5.
 */
function centreOf({ row, col }: Spot) {
  return { x: (col + 0.5) * UNIT, y: (row + 0.5) * UNIT };
}

function cellFigure({ row, col }: Spot): string {
  return (
    `<rect x="${col * UNIT + 1}" y="${row * UNIT + 1}" width="${UNIT - 2}" height="${UNIT - 2}" rx="3.5" ` +
    `fill="currentColor" fill-opacity=".12"/>`
  );
}

function markFigure(spot: Spot, mark: Mark): string {
  const { x, y } = centreOf(spot);
  // This is 4.94 units, less than the 6.84 of the dashed rings.
  const reach = 0.26 * UNIT;
  const ink = `stroke="${MARK_COLORS[mark].color}" stroke-width="2.6"`;
  if (mark === "o") return `<circle cx="${x}" cy="${y}" r="${reach}" ${ink}/>`;
  const [left, right, top, bottom] = [x - reach, x + reach, y - reach, y + reach];
  return `<path ${ink} d="M${left} ${top} ${right} ${bottom}M${right} ${top} ${left} ${bottom}"/>`;
}
