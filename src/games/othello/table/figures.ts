/*
 * Draws small example boards for the rules as SVG text. Each lesson gives its discs as rows of
 * letters and one square to frame. The squares and discs come first and the frame last, so that it
 * lies on top.
 */
import { type Spot, spotsOf } from "@/runtime/grid/spots";
import { SIZE } from "../board";

interface Lesson {
  /**
   * Rows may be short or missing; whatever isn't given is an empty square.
   */
  rows: readonly string[];
  ring: Spot;
  dashed?: true;
}

/**
 * Examples for the rules: a corner disc that can't be flipped, and a position without a legal move.
 */
export const OTHELLO_LESSONS = {
  corner: { rows: ["WBBW", "BB", "..B", "...W"], ring: { row: 0, col: 0 } },
  pass: {
    rows: ["", "", "", "", "....W", ".....B", "......B", ".......B"],
    ring: { row: 3, col: 3 },
    dashed: true,
  },
} satisfies Record<string, Lesson>;

const UNIT = 14;
const WHITE = "var(--qeb-text-hi)";
const BLACK = "var(--qeb-frame-shadow)";

export function lessonFigure({ rows, ring, dashed }: Lesson): string {
  const cells = spotsOf(SIZE, SIZE).map(({ row, col }) => {
    const shade = (row + col) % 2 === 0 ? 0.2 : 0.13;
    const square =
      `<rect x="${col * UNIT}" y="${row * UNIT}" width="${UNIT}" height="${UNIT}" ` +
      `fill="${WHITE}" fill-opacity="${shade}" stroke="${WHITE}" stroke-opacity=".12" stroke-width=".5"/>`;
    // A row beyond the list or a column beyond the text gives undefined, which draws a bare
    // square.
    const disc = rows[row]?.[col];
    if (disc !== "B" && disc !== "W") return square;
    return (
      `${square}<circle cx="${(col + 0.5) * UNIT}" cy="${(row + 0.5) * UNIT}" r="${0.38 * UNIT}" ` +
      `fill="${disc === "B" ? BLACK : WHITE}" stroke="${BLACK}" stroke-width=".8"/>`
    );
  });
  // The frame is inset by 1 on each side, so it is 14 - 2 = 12 units wide.
  const frame =
    `<rect x="${ring.col * UNIT + 1}" y="${ring.row * UNIT + 1}" width="${UNIT - 2}" height="${UNIT - 2}" ` +
    `rx="3" fill="none" stroke="var(--qeb-brass)" stroke-width="1.6"${dashed ? ' stroke-dasharray="3 2"' : ""}/>`;
  const size = SIZE * UNIT;
  return `<svg class="oth-lesson" viewBox="0 0 ${size} ${size}" aria-hidden="true">${cells.join("")}${frame}</svg>`;
}
