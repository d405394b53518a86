/*
 * Builds two kinds of picture as SVG strings: a single mark, and the rules' example of a double
 * threat. Both take their colours from `MARK_COLORS`, but they draw their marks separately:
 * `markGlyph` wraps gradient strokes in a 100-unit box, while `lessonFigure` assembles plain
 * strokes on a small board. In the lesson, positions are cell indexes multiplied by `UNIT`, and
 * later elements are painted over earlier ones.
 */
import { SIZE, type Spot } from "./board";
import { MARK_COLORS, type Mark } from "./marks";

/** The mark as an inline picture. */
export function markGlyph(mark: Mark): string {
  const { light, color, deep } = MARK_COLORS[mark];
  // The id depends on the mark alone, so X and O keep separate gradients, while repeated glyphs of
  // one mark carry the same definition.
  const gradient = `ttt-${mark}-grad`;
  // Three tones at index / 2 land on the offsets 0, 0.5 and 1.
  const stops = [light, color, deep].map(
    (tone, stop) => `<stop offset="${stop / 2}" stop-color="${tone}"/>`,
  );
  // With `userSpaceOnUse` the gradient spans the whole glyph instead of each stroke's own box, so
  // the second stroke of the X, which lies across it at the midpoint, shows mainly the middle
  // tone.
  return (
    `<svg class="ttt-mark-svg ttt-mark-svg--${mark}" viewBox="0 0 100 100" fill="none" stroke-width="15" ` +
    `stroke-linecap="round" style="filter:drop-shadow(0 3px 3px rgb(0 0 0/.35))" aria-hidden="true">` +
    `<linearGradient id="${gradient}" gradientUnits="userSpaceOnUse" x1="28" y1="28" x2="72" y2="72">` +
    `${stops.join("")}</linearGradient>${GLYPH_STROKES[mark](`url(#${gradient})`)}</svg>`
  );
}

/**
 * Each entry is a function because the paint refers to a gradient id that `markGlyph` makes. The
 * table is read when `markGlyph` is called, so it may stand below it, but a call while this module
 * is still loading would fail.
 */
const GLYPH_STROKES: Record<Mark, (paint: string) => string> = {
  x: (paint) =>
    `<path class="ttt-stroke ttt-stroke--1" stroke="${paint}" d="M28 28 72 72"/>` +
    `<path class="ttt-stroke ttt-stroke--2" stroke="${paint}" d="M72 28 28 72"/>`,
  // The ring covers radii 18.5 to 33.5 (26 ± 7.5); the thin white arc runs at about 28, inside
  // that band, as a highlight.
  o: (paint) =>
    `<circle class="ttt-stroke ttt-stroke--ring" stroke="${paint}" cx="50" cy="50" r="26"/>` +
    `<path stroke="#fff" stroke-opacity=".5" stroke-width="4" d="M54 22A28 28 0 0 1 76 40"/>`,
};

/** X takes the framed cell and threatens to win at either end. */
const LESSON = {
  rows: [".....", ".O...", ".XX..", "...O.", "....."],
  move: { row: 2, col: 3 },
  threats: [
    { row: 2, col: 0 },
    { row: 2, col: 4 },
  ],
};

/**
 * Side of one lesson cell in SVG units, which makes the picture 5 × 19 = 95 units wide and high.
 */
const UNIT = 19;

/** The picture that explains a double threat in the rules. */
export function lessonFigure(): string {
  // The cell of `move` is still empty in `rows`, so that its mark can be drawn apart from the
  // others, framed and fainter.
  const { rows, move, threats } = LESSON;
  const cells = rows.flatMap((marks, row) =>
    [...marks].map((drawn, col) => {
      const spot = { row, col };
      const mark = drawn === "X" ? "x" : drawn === "O" ? "o" : null;
      // The background comes before the mark, since SVG paints in document order and would
      // otherwise cover it.
      return cellFigure(spot) + (mark ? markFigure(spot, mark) : "");
    }),
  );
  // The inset of 1.5 on each side keeps the frame within its cell: column 3 starts at 57, so the
  // frame starts at 58.5 and is 16 wide.
  const frame =
    `<rect x="${move.col * UNIT + 1.5}" y="${move.row * UNIT + 1.5}" width="${UNIT - 3}" height="${UNIT - 3}" ` +
    `rx="3" stroke="currentColor" stroke-width="1.4"/>`;
  // Dashed rings mark the two cells that would complete four: with the move at column 3, X holds
  // columns 1 to 3 of row 2, and columns 0 and 4 are open.
  const rings = threats.map((spot) => {
    const { x, y } = centreOf(spot);
    return (
      `<circle cx="${x}" cy="${y}" r="${0.36 * UNIT}" stroke="${MARK_COLORS.x.color}" ` +
      `stroke-width="1.6" stroke-dasharray="2.5 1.5"/>`
    );
  });
  return (
    `<svg class="ttt-lesson" viewBox="0 0 ${SIZE * UNIT} ${SIZE * UNIT}" fill="none" stroke-linecap="round">` +
    `${cells.join("")}${frame}<g stroke-opacity=".6">${markFigure(move, "x")}</g>${rings.join("")}</svg>`
  );
}

/**
 * The half step leads to the middle of the cell: column 3 gives x = 3.5 × 19 = 66.5.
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

/**
 * `reach` is both the radius of the O and half the width of the X, about 4.9 units, so the two
 * marks look equally large and stay clear of the cell's edge.
 */
function markFigure(spot: Spot, mark: Mark): string {
  const { x, y } = centreOf(spot);
  const reach = 0.26 * UNIT;
  const ink = `stroke="${MARK_COLORS[mark].color}" stroke-width="2.6"`;
  if (mark === "o") return `<circle cx="${x}" cy="${y}" r="${reach}" ${ink}/>`;
  const [left, right, top, bottom] = [x - reach, x + reach, y - reach, y + reach];
  return `<path ${ink} d="M${left} ${top} ${right} ${bottom}M${right} ${top} ${left} ${bottom}"/>`;
}
