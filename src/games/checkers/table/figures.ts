/*
 * Builds the SVG markup for a lesson on chained captures: a small board with its pieces, a dashed
 * path and a ring on both landings. The position and the path are fixed data, while the squares
 * come from the game's own grid helpers. The path and the rings are joined in after the squares,
 * so they are painted on top.
 */
import { cellAt, type Spot, spotsOf } from "@/runtime/grid/spots";
import { isDark, SIZE } from "../board";

/** Red must capture two men, although its other man could step. */
const LESSON_BOARD = [".......w", "", "", "....w", "", "..w", ".r", "......r"];
/**
 * The man at row 6, column 1 jumps the men at (5, 2) and (3, 4), so this way and the board above
 * must change together.
 */
const LESSON_WAY: Spot[] = [
  { row: 6, col: 1 },
  { row: 4, col: 3 },
  { row: 2, col: 5 },
];

const UNIT = 12;
const TEXT = "var(--qeb-text-hi)";
const BRASS = "var(--qeb-brass)";
const PIECES: Record<string, string> = {
  r: "var(--qeb-danger)",
  w: "var(--qeb-frame-shadow)",
};

const centre = ({ row, col }: Spot) => [(col + 0.5) * UNIT, (row + 0.5) * UNIT] as const;

export function chainLessonFigure(): string {
  const board = LESSON_BOARD.map((cells) => [...cells]);
  const squares = spotsOf(SIZE, SIZE).map((spot) => {
    const [x, y] = centre(spot);
    const square =
      `<rect x="${spot.col * UNIT}" y="${spot.row * UNIT}" width="${UNIT}" height="${UNIT}" ` +
      `fill="${TEXT}" fill-opacity="${isDark(spot) ? 0.1 : 0.24}"/>`;
    // A dot has no entry in PIECES, so an empty cell yields its bare square.
    const fill = PIECES[cellAt(board, spot.row, spot.col) ?? ""];
    if (!fill) return square;
    return `${square}<circle cx="${x}" cy="${y}" r="4.6" fill="${fill}" stroke="${TEXT}" stroke-opacity=".5" stroke-width=".7"/>`;
  });
  const way = `<polyline points="${LESSON_WAY.map((spot) => centre(spot).join()).join(" ")}" fill="none" stroke="${BRASS}" stroke-width="1.4" stroke-dasharray="2.5 2"/>`;
  const landings = LESSON_WAY.slice(1).map((spot) => {
    const [x, y] = centre(spot);
    return `<circle cx="${x}" cy="${y}" r="4" fill="none" stroke="${BRASS}" stroke-width="1.4"/>`;
  });
  const size = SIZE * UNIT;
  return `<svg class="ckr-lesson" viewBox="0 0 ${size} ${size}" aria-hidden="true">${squares.join("")}${way}${landings.join("")}</svg>`;
}
