/**
 * Diagrams of the lessons, 720 by 360. They are published as SVG, so they only use flat shapes and
 * gradients. The amber light marks what to look at; a seal says whether a move is allowed.
 */
import { DIGITS, type WriteDigit } from "../../../kit/digits";
import { bead, raised } from "../../../kit/flat";
import { box, oval, star } from "../../../kit/outline";
import { fill, linear, radial, stroke } from "../../../kit/paint";
import { LAMP, mix, SHADE, type Tone, type ToneName, toneOf } from "../../../kit/palette";
import { define, el, group, n, type Point, place, type Svg, svgDocument } from "../../../kit/svg";
import { inlayAddress, inlaysOf } from "../../../render/inlays";
import type { Picture } from "../../../render/picture";

const WIDTH = 720;
const HEIGHT = 360;

/**
 * The diagrams of a game, keyed by the steps of its lesson. `pieces` are the pictures of its table.
 * A diagram with digits is a function, and is drawn once per language. The English one has the same
 * name with `@en` added, and screens derive its address from that of the first.
 */
export const lesson = (
  game: string,
  steps: Readonly<Record<string, Svg | ((write: WriteDigit) => Svg)>>,
  pieces: readonly Picture[] = [],
): Picture[] =>
  Object.entries(steps).flatMap(([step, drawing]) => {
    const name = `${game}/guide/${step}`;
    if (typeof drawing === "string") return diagram(name, `${game}-${step}`, drawing, pieces);
    return [
      diagram(name, `${game}-${step}-fa`, drawing(DIGITS.fa), pieces),
      diagram(`${name}@en`, `${game}-${step}-en`, drawing(DIGITS.en), pieces),
    ];
  });

function diagram(name: string, file: string, drawing: Svg, pieces: readonly Picture[]): Picture {
  const svg = svgDocument(WIDTH, HEIGHT, group({}, ground, drawing));
  return {
    name,
    address: `/assets/${file}-[hash].svg`,
    width: WIDTH,
    height: HEIGHT,
    svg,
    inlays: inlaysOf(svg, pieces),
  };
}

/** Places a picture of the table in a diagram, centred on a point and `width` wide. */
export const tablePieces =
  (pieces: readonly Picture[]) =>
  (
    name: string,
    [x, y]: Point,
    width: number,
    how: { turn?: number; flip?: boolean } = {},
  ): Svg => {
    const picture = pieces.find((piece) => piece.name === name);
    if (!picture) throw new Error(`no piece ${name}`);
    const height = (width * picture.height) / picture.width;
    const image = define("image", { href: inlayAddress(name, width), width, height }, "");
    return place(x, y, how, el("use", { href: `#${image}`, x: -width / 2, y: -height / 2 }));
  };

const ground = fill(
  box(0, 0, WIDTH, HEIGHT),
  radial(["#33468e", [0.5, "#1c2858"], "#0f1734"], 0.3, 0.1, 1),
);

/** The colour of boards with dark fields. It is light enough to stand out from the background. */
export const SLATE: Tone = { light: "#6f8ce0", base: "#4a63b8", deep: "#22347c" };

/** The frame of dark boards. A line in a lighter colour separates it from the background. */
export const NIGHT: Tone = { light: "#2c3763", base: "#1b2345", deep: "#0b1024" };

/** The frame of boards in dark wood. */
export const DARK_WOOD: Tone = { light: "#7d5a3a", base: "#3d281a", deep: "#1c110a" };

export const plate = (
  x: number,
  y: number,
  width: number,
  height: number,
  colour: Tone | ToneName = "night",
  round = 18,
): Svg => raised(box(x, y, width, height, round), colour, 9);

interface Cells {
  readonly at: Point;
  readonly columns: number;
  readonly rows: number;
  readonly size: number;
  readonly gap?: number;
  readonly round?: number;
}

/** The fields of a board. `paint` returns each field's colour, or nothing to leave it out. */
export function cells(
  { at: [x, y], columns, rows, size, gap = 4, round = 8 }: Cells,
  paint: (column: number, row: number) => string | undefined,
): Svg {
  const outlines = new Map<string, string>();
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const colour = paint(column, row);
      if (!colour) continue;
      const cell = box(
        x + column * size + gap / 2,
        y + row * size + gap / 2,
        size - gap,
        size - gap,
        round,
      );
      outlines.set(colour, (outlines.get(colour) ?? "") + cell);
    }
  }
  return group({}, ...[...outlines].map(([colour, d]) => fill(d, colour)));
}

/** The colours of a chessboard. */
export const chequer = (column: number, row: number): string =>
  (column + row) % 2 ? "#9a5f3c" : "#f0d3a2";

/** Marks a target. */
export const goal = (x: number, y: number, r = 30): Svg =>
  group(
    {},
    fill(
      oval(x, y, r * 1.6),
      radial([
        [0, "#ffd56a", 0.85],
        [0.5, "#ffc23e", 0.4],
        [1, "#ffb52e", 0],
      ]),
    ),
    stroke(oval(x, y, r), "#8a4a14", 8, { opacity: 0.6 }),
    stroke(oval(x, y, r), "#ffe9a8", 4.5, { "stroke-dasharray": "10 8" }),
  );

/** A curved arrow. `bend` moves its middle to the left of the direct line. */
export function arrow(from: Point, to: Point, bend = 0, colour = "#ffd56a"): Svg {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
  const length = Math.hypot(dx, dy);
  const control: Point = [
    (from[0] + to[0]) / 2 + (dy / length) * bend * 2,
    (from[1] + to[1]) / 2 - (dx / length) * bend * 2,
  ];
  const turn = (Math.atan2(to[1] - control[1], to[0] - control[0]) * 180) / Math.PI;
  const short: Point = [
    to[0] - Math.cos((turn * Math.PI) / 180) * 16,
    to[1] - Math.sin((turn * Math.PI) / 180) * 16,
  ];
  const d = `M${n(from[0])} ${n(from[1])}Q${n(control[0])} ${n(control[1])} ${n(short[0])} ${n(short[1])}`;
  const head = (paint: string, width: number) =>
    stroke("M-18-15L4 0L-18 15z", paint, width, { fill: paint });
  return group(
    {},
    stroke(d, SHADE, 17, { opacity: 0.4 }),
    place(to[0], to[1], { turn }, head("#3a2a3a", 13)),
    stroke(d, colour, 9),
    place(to[0], to[1], { turn }, head(colour, 5)),
  );
}

/** A seal that says whether a move is allowed. */
export const verdict = (x: number, y: number, good: boolean, scale = 1): Svg =>
  place(
    x,
    y,
    { scale },
    raised(oval(0, 0, 24), good ? "jade" : "ruby", 4),
    stroke(good ? "M-11 1L-3 9L12-8" : "M-9-9L9 9M9-9L-9 9", "#fffaf0", 7),
  );

/** A flat round piece seen from above. */
export const piece = (x: number, y: number, r: number, colour: Tone | ToneName): Svg => {
  const { light, base, deep } = toneOf(colour);
  return group(
    {},
    fill(oval(x + r * 0.08, y + r * 0.16, r * 1.04), SHADE, { opacity: 0.4 }),
    fill(oval(x, y, r), linear([light, base, mix(base, deep, 0.5)], 60)),
    stroke(oval(x, y, r * 0.66), mix(base, deep, 0.5), r * 0.09, { opacity: 0.7 }),
  );
};

/** A bright star that marks an event. */
export const burst = (x: number, y: number, r: number, colour = LAMP): Svg =>
  fill(star(x, y, r, r * 0.62, 11, 3), colour);

/** Glossy stones at these places. */
export const beads = (places: readonly Point[], r: number, colour: Tone | ToneName): Svg =>
  group({}, ...places.map(([x, y]) => bead(x, y, r, colour)));
