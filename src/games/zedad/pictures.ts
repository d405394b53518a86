/*
 * Describes tiles and gardens as lists of vector shapes and turns such lists into SVG strings. The
 * order of a list is the painting order, so later shapes cover earlier ones. `canalShapes` and
 * `gardenShapes` choose the shapes, `drawn` rotates and serialises them, and `drawnTile` lays the
 * canals over the slab. No state is kept between calls.
 */
import type { Seat, ZedadTile } from "./board";

/*
 * Shapes on a 64 × 64 square. They are painted on the canvas of the board and rendered as SVG
 * elsewhere.
 */

export interface Shape {
  d: string;
  fill?: string;
  stroke?: string;
  /**
   * Required wherever `stroke` is set, because `drawn` writes it out without a default.
   */
  width?: number;
  opacity?: number;
  /** Rounded line ends, for lines that end inside the picture. */
  round?: true;
}

/** Each seat also has a symbol, because some players can't tell the colours apart. */
export const SEATS = [
  { color: "#2dc9b7", dark: "#166e68", mark: "M18 32a14 14 0 1 0 28 0a14 14 0 1 0-28 0z" },
  { color: "#6687ff", dark: "#314991", mark: "M32 15L49 32L32 49L15 32z" },
] as const;

export const WATER = { bed: "#174b64", body: "#48ded4", light: "#a3fff7" };

/**
 * Made of two half circles, since a single SVG arc that ends where it starts draws nothing.
 */
const disc = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0-${2 * radius} 0z`;
const square = (from: number, to: number, radius: number) =>
  `M${from + radius} ${from}H${to - radius}a${radius} ${radius} 0 0 1 ${radius} ${radius}V${to - radius}a${radius} ${radius} 0 0 1-${radius} ${radius}H${from + radius}a${radius} ${radius} 0 0 1-${radius}-${radius}V${from + radius}a${radius} ${radius} 0 0 1 ${radius}-${radius}z`;

/** The canals of each tile at rotation 0, as SVG paths. */
const CANALS: Readonly<Record<ZedadTile["tile"], string>> = {
  source: "M32 0V64M0 32H64",
  straight: "M32 0V64",
  curve: "M32 0Q32 32 64 32",
  tee: "M0 32H64M32 32V0",
};

/**
 * The dark square reaches to 63 and the lighter one above it to 61, which leaves a two-unit edge
 * at the right and the bottom.
 */
export const SLAB: readonly Shape[] = [
  { d: square(2, 63, 9), fill: "#6b4c27" },
  { d: square(2, 61, 9), fill: "#c7a66c" },
  { d: "M4 52V12a8 8 0 0 1 8-8H52", stroke: "#ead2a3", width: 2.5, round: true },
];

/**
 * Strokes one path in shrinking widths (22, 18, 11, 2.5), so that the rim of each band stays
 * visible under the next. A dry canal stops after the first two.
 */
export function canalShapes(tile: ZedadTile["tile"], isWet = true): Shape[] {
  const d = CANALS[tile];
  const trench: Shape[] = [
    { d, stroke: "#8a6435", width: 22 },
    { d, stroke: WATER.bed, width: 18 },
  ];
  if (!isWet) return trench;
  return [
    ...trench,
    { d, stroke: WATER.body, width: 11 },
    { d, stroke: WATER.light, width: 2.5, opacity: 0.7 },
  ];
}

const TREES = [
  "M21 45C13 38 17 22 21 14C25 22 29 38 21 45z",
  "M43 45C35 38 39 22 43 14C47 22 51 38 43 45z",
  "M32 50C22 41 27 20 32 9C37 20 42 41 32 50z",
];

/** A number is the seat that watered the garden. */
export function gardenShapes(state: Seat | "dry" | "lost"): Shape[] {
  const looks = {
    dry: { bed: "#234f3b", rim: "#4f9868", trees: ["#4f9868", "#3f8157"], light: "#7fb88f" },
    lost: { bed: "#0a101a", rim: "#59606e", trees: ["#4a505d", "#3c424e"], light: "#6d7482" },
  };
  // Seat 0 is a valid state but falsy, so the type is tested and not the value.
  const seat = typeof state === "number" ? SEATS[state] : null;
  const look = seat
    ? { bed: seat.dark, rim: seat.color, trees: ["#7be08d", "#45b368"], light: "#d6ffc9" }
    : looks[state as keyof typeof looks];
  const [front, back] = look.trees as [string, string];
  return [
    { d: disc(32, 34, 30), fill: "#000", opacity: 0.3 },
    { d: disc(32, 32, 29), fill: look.bed, stroke: look.rim, width: seat ? 5 : 3 },
    { d: "M21 43V49M43 43V49M32 48V55", stroke: "#6e3a20", width: 4 },
    { d: TREES[0]! + TREES[1]!, fill: back },
    { d: TREES[2]!, fill: front },
    { d: "M29 36C28 29 30 21 32 15", stroke: look.light, width: 2, opacity: 0.7, round: true },
    ...(state === "lost"
      ? [{ d: "M17 17L47 47M47 17L17 47", stroke: "#c7cdd8", width: 6, round: true } as const]
      : []),
  ];
}

/** Returns the shapes as SVG markup. `rotation` counts clockwise quarter turns. */
export function drawn(shapes: readonly Shape[], rotation = 0): string {
  // SVG fills paths with black unless told otherwise, hence the explicit `none` for plain lines.
  const paths = shapes.map(({ d, fill = "none", stroke, width, opacity = 1, round }) => {
    const line = stroke ? ` stroke="${stroke}" stroke-width="${width}"` : "";
    const ends = round ? ' stroke-linecap="round"' : "";
    return `<path d="${d}" fill="${fill}"${line}${ends} opacity="${opacity}"/>`;
  });
  return `<g transform="rotate(${90 * rotation} 32 32)">${paths.join("")}</g>`;
}

/**
 * The slab isn't rotated, so its highlight stays at the top left. The canals turn clockwise: the
 * curve joins top and right at rotation 0, and left and top at rotation 3.
 */
export function drawnTile(tile: ZedadTile["tile"], rotation: number): string {
  return drawn(SLAB) + drawn(canalShapes(tile), rotation);
}

export function tileSvg(tile: ZedadTile["tile"], rotation = 0): string {
  return `<svg viewBox="0 0 64 64" aria-hidden="true">${drawnTile(tile, rotation)}</svg>`;
}
