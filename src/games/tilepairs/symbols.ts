/** The symbol of a tile, as SVG paths within 27 units of the centre. */
export interface TileSymbol {
  /** Filled areas. */
  solid?: string;
  /** Thick lines in the same colour. */
  strokes?: string;
  /** Thin dark lines on top. */
  details?: string;
}

const disc = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`;

/** Points on a circle, starting at the top. */
function around(count: number, radius: (index: number) => number): [x: number, y: number][] {
  return Array.from({ length: count }, (_, index) => {
    const angle = (index / count) * 2 * Math.PI - Math.PI / 2;
    return [Math.cos(angle) * radius(index), Math.sin(angle) * radius(index)];
  });
}

const outer = around(8, () => 25);
const rays = around(8, () => 21).map(([x, y], ray) => `M${x} ${y}L${outer[ray]!.join(" ")}`);
const petals = around(5, () => 16).map(([x, y]) => disc(x, y, 10));
const starPoints = around(10, (point) => (point % 2 === 0 ? 27 : 12));
const leaves = [disc(-11, -11, 12), disc(11, -11, 12), disc(-11, 11, 12), disc(11, 11, 12)];
const waves = [-16, 1, 18].map(
  (y) => `M-24 ${y + 4}L-12 ${y - 5} 0 ${y + 4} 12 ${y - 5} 24 ${y + 4}`,
);

/**
 * Named as in the texts, in the order of the kinds. Symbols with the same colour have clearly
 * different shapes.
 */
export const SYMBOLS = {
  leaf: {
    solid: "M-20 21C-27-6-8-25 24-25 26 6 8 27-20 21Z",
    details: "M-24 25 12-13M-7 8-8-8M-7 8 9 8",
  },
  sun: { solid: disc(0, 0, 14), strokes: rays.join("") },
  drop: { solid: "M0-27C6-16 18-4 18 8A18 18 0 0 1-18 8C-18-4-6-16 0-27Z" },
  flower: { solid: petals.join("") },
  moon: { solid: "M9-26A26 26 0 1 0 25 10 21 21 0 0 1 9-26Z" },
  star: { solid: `M${starPoints.map((point) => point.join(" ")).join("L")}Z` },
  diamond: { solid: "M0-27 24 0 0 27-24 0Z", details: "M-24 0H24M0-27-8 0 0 27 8 0Z" },
  lightning: { solid: "M8-27-19 5-4 5-8 27 19-7 4-7Z" },
  heart: { solid: "M0 25C-34 2-28-23-13-23-6-23-1-19 0-13 1-19 6-23 13-23 28-23 34 2 0 25Z" },
  crown: { solid: "M-22 20-26-15-12-3 0-24 12-3 26-15 22 20Z", details: "M-22 11H22" },
  clover: { solid: `${leaves.join("")}M-3 4C1 14 4 21 9 28L14 25C9 18 6 11 4 2ZM-8-8V8H8V-8Z` },
  waves: { strokes: waves.join("") },
} satisfies Record<string, TileSymbol>;
