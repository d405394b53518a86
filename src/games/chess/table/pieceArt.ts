/*
 * Supplies the pictures of the chess pieces, as image files or as drawings made from built-in
 * paths. `pieceArtHtml` marks its image with the piece code, and `fallBackToDrawing` uses that
 * mark to swap in a drawing if the file fails to load. The canvas and SVG versions share the
 * outlines, colours and line width, so a change to one of the two renderers has to be repeated in
 * the other.
 */
import type { KindLetter, PieceCode } from "../board";

const SIDES = {
  w: { fill: "#f3ead7", stroke: "#6e5c40", shade: "#ddcfae" },
  b: { fill: "#3a3d52", stroke: "#0b0c16", shade: "#25273a" },
};

/**
 * Two half arcs, starting at the leftmost point, because a single SVG arc can't end where it
 * starts.
 */
const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`;
const BODY = "M43 47Q42 62 31 72H69Q58 62 57 47z";

/** SVG paths in a 100 × 100 box, drawn in this order. All pieces share the foot. */
const PIECE_SHAPES: Record<KindLetter, readonly string[]> = {
  P: [BODY, "M39.5 44H60.5V49.5H39.5z", circle(50, 31, 11.5)],
  R: [
    "M37 42H63L66 72H34z",
    "M34.5 38H65.5V43H34.5z",
    "M31 22H40V28H45.5V22H54.5V28H60V22H69V38H31z",
  ],
  N: [
    "M34 72C35 58 47 54 49 45C42 50 36 55 30 51C26 47 31 38 37 30L43 17.5L49 25C66 28 71 48 67 72z",
  ],
  B: [
    BODY,
    "M50 20C60 28 65 38 63 48Q61 57 50 57Q39 57 37 48C35 38 40 28 50 20z",
    circle(50, 16, 4.2),
  ],
  Q: [
    BODY,
    "M36 50L28 27L41 38L50 21L59 38L72 27L64 50z",
    `${circle(28, 25, 4)}${circle(50, 19, 4)}${circle(72, 25, 4)}`,
    "M33 47H67V52.5H33z",
  ],
  K: [
    BODY,
    "M47.5 8H52.5V11H57V16H52.5V26H47.5V16H43V11H47.5z",
    "M37 50C26 40 29 26 40 26Q47 26 50 31Q53 26 60 26C71 26 74 40 63 50z",
    "M32.5 47H67.5V52H32.5z",
  ],
};
const FOOT = ["M31.5 79Q33 72 40 72H60Q67 72 68.5 79z", "M27 79H73V87.5H27z"];

export function pieceArtUrl(code: PieceCode): string {
  return `/game-assets/chess/${code}.webp`;
}

/** The image as HTML. Handle its load errors with `fallBackToDrawing`. */
export function pieceArtHtml(code: PieceCode, size = 64): string {
  // `fallBackToDrawing` reads `data-chess-piece`, so the two names must stay in step.
  return (
    `<img class="chs-piece-art" src="${pieceArtUrl(code)}" width="${size}" height="${size}" ` +
    `alt="" draggable="false" data-chess-piece="${code}">`
  );
}

/** Draws the piece without its image file. */
export function paintPiece(context: CanvasRenderingContext2D, code: PieceCode, size: number): void {
  const { fill, shade, stroke } = SIDES[code[0] as "w" | "b"];
  context.save();
  // Paths and line width are both in the 100-unit box: at size 64 the line is about 1.7 wide.
  context.scale(size / 100, size / 100);
  context.lineWidth = 2.6;
  context.lineJoin = "round";
  context.strokeStyle = stroke;
  for (const [index, outline] of outlinesOf(code).entries()) {
    const path = new Path2D(outline);
    // Index 0 is the upper part of the foot, the only shape in the darker shade.
    context.fillStyle = index === 0 ? shade : fill;
    context.fill(path);
    context.stroke(path);
  }
  context.restore();
}

function outlinesOf(code: PieceCode): readonly string[] {
  return [...FOOT, ...PIECE_SHAPES[code[1] as KindLetter]];
}

/** The same drawing as a data URL. */
export function pieceSvgDataUrl(code: PieceCode): string {
  const { fill, shade, stroke } = SIDES[code[0] as "w" | "b"];
  const paths = outlinesOf(code).map(
    (outline, index) => `<path d="${outline}" fill="${index === 0 ? shade : fill}"/>`,
  );
  // An SVG loaded as an image needs the `xmlns` attribute to be recognised.
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="256" height="256">` +
    `<g stroke="${stroke}" stroke-width="2.6" stroke-linejoin="round">${paths.join("")}</g></svg>`;
  // Without encoding, the `#` of the first colour would start a URL fragment and cut the drawing
  // off.
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
}

/** Handler for `error` events: replaces a failed piece image with a drawing, once. */
export function fallBackToDrawing({ target }: Event): void {
  if (!(target instanceof HTMLImageElement)) return;
  const code = target.dataset.chessPiece as PieceCode | undefined;
  if (!code) return;
  // The mark is removed before the new source is set. If the drawing failed as well, the handler
  // would then stop at the check above instead of looping.
  delete target.dataset.chessPiece;
  target.src = pieceSvgDataUrl(code);
}
