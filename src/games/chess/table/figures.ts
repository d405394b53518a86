/*
 * Builds small SVG pictures of a board with one move drawn as an arrow. `lessonFigure` parses the
 * FEN, turns each spot into a coloured square and, if occupied, a piece image, and joins the
 * layers into one string. The piece stands where it was before the move.
 */
import { cellCentre, cellRect, squareGrid } from "@/runtime/grid/gridLayout";
import { spotsOf } from "@/runtime/grid/spots";
import { codeOfPiece, parseSquare, SIZE, spotOfSquare, squareOfSpot } from "../board";
import { parseFen, pieceAt } from "../position";
import { pieceArtUrl } from "./pieceArt";

/** Examples of what beginners miss: a back-rank mate, a fork, a stalemate in a won game. */
export const CHESS_LESSONS = {
  backRank: { fen: "6k1/5ppp/8/8/8/8/8/R5K1 w - - 0 1", from: "a1", to: "a8" },
  fork: { fen: "r3k3/8/8/1N6/8/8/8/4K3 w - - 0 1", from: "b5", to: "c7" },
  stalemate: { fen: "7k/4Q3/6K1/8/8/8/8/8 w - - 0 1", from: "e7", to: "f7" },
};

/**
 * The cells fill the whole board: 8 × 20 gives a view box of 160 without a margin.
 */
const UNIT = 20;
const GRID = squareGrid({ board: SIZE * UNIT, count: SIZE, cell: UNIT });

export function lessonFigure({ fen, from, to }: { fen: string; from: string; to: string }): string {
  // The FEN must be valid, since a failed parse isn't handled.
  const { board } = parseFen(fen)!;
  const cells = spotsOf(SIZE, SIZE).map((spot) => {
    // `false` means the board isn't turned. The arrow's ends below must use the same value.
    const piece = pieceAt(board, parseSquare(squareOfSpot(spot, false)));
    return { ...cellRect(GRID, spot), piece, color: (spot.row + spot.col) % 2 ? "teal" : "sage" };
  });
  const squares = cells.map(
    ({ x, y, color }) =>
      `<rect x="${x}" y="${y}" width="${UNIT}" height="${UNIT}" fill="var(--qeb-board-${color})"/>`,
  );
  const pieces = cells
    .filter(({ piece }) => piece !== 0)
    .map(
      ({ x, y, piece }) =>
        `<image href="${pieceArtUrl(codeOfPiece(piece))}" x="${x}" y="${y}" width="${UNIT}" height="${UNIT}"/>`,
    );
  const start = cellCentre(GRID, spotOfSquare(from, false));
  const end = cellCentre(GRID, spotOfSquare(to, false));
  const arrow =
    `<path d="M${start.x} ${start.y}L${end.x} ${end.y}" stroke="var(--qeb-action-text)" stroke-width="3" ` +
    `stroke-linecap="round" opacity=".85"/>` +
    `<circle cx="${end.x}" cy="${end.y}" r="5" fill="var(--qeb-action-text)"/>`;
  const size = SIZE * UNIT;
  // SVG paints in document order, so the pieces cover the arrow and the arrow covers the squares.
  return `<svg class="chs-lesson" viewBox="0 0 ${size} ${size}" aria-hidden="true">${squares.join("")}${arrow}${pieces.join("")}</svg>`;
}
