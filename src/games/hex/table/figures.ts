/*
 * Builds small pictures of board positions as SVG markup. `lessonFigure` looks up a position in
 * `LESSONS`, places its cells with `centreOf` and joins the shapes from back to front: cells, edge
 * rails, chain, stones. Rails and chain appear only when `links` has entries, and the size of the
 * picture follows from the number of cells.
 */
import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners } from "@/runtime/grid/hexagons";
import { cellKey, type Spot, spotsOf } from "@/runtime/grid/spots";
import { SEAT_PALETTE } from "@/runtime/tokens";
import type { Seat } from "../board";

interface Lesson {
  size: number;
  /**
   * Keys must have the form that `cellKey` gives, or the stone is left out without an error.
   */
  stones: Record<string, Seat>;
  /** Highlighted cells. */
  lit: readonly string[];
  /** A winning chain of red; red's edges are then marked too. */
  links: readonly Spot[];
}

const LESSONS = {
  neighbours: {
    size: 3,
    stones: { "1,1": 0 },
    lit: ["0,1", "0,2", "1,0", "1,2", "2,0", "2,1"],
    links: [],
  },
  chain: {
    size: 4,
    stones: { "0,1": 0, "1,1": 0, "2,0": 0, "3,0": 0, "1,2": 1, "2,1": 1 },
    lit: [],
    links: [
      { row: 0, col: 1 },
      { row: 1, col: 1 },
      { row: 2, col: 0 },
      { row: 3, col: 0 },
    ],
  },
} satisfies Record<string, Lesson>;

const RADIUS = 13;
const PITCH = RADIUS * Math.sqrt(3);
const centreOf = ({ row, col }: Spot): Point => ({
  x: 19 + 1.5 * RADIUS * col,
  y: 6 + PITCH * (0.5 + row + col / 2),
});

export function lessonFigure(name: keyof typeof LESSONS): string {
  // The annotation widens the literal types that `satisfies` keeps, so that any cell key can be
  // looked up.
  const { size, stones, lit, links }: Lesson = LESSONS[name];
  const red = SEAT_PALETTE[0].color;
  const spots = spotsOf(size, size);
  const cells = spots.map((spot) => {
    const isLit = lit.includes(cellKey(spot));
    const look = isLit
      ? `fill-opacity=".05" stroke="${red}" stroke-width="2"`
      : 'fill-opacity=".12" stroke="currentColor" stroke-opacity=".2"';
    return `<path d="M${points(hexCorners(centreOf(spot), 12))}Z" fill="currentColor" ${look}/>`;
  });
  const rails =
    links.length === 0
      ? []
      : spots.flatMap((spot) => {
          const corners = hexCorners(centreOf(spot), 15);
          // Corners count from the lower right: 4, 5, 0 run along the top of a cell and 1, 2, 3
          // along its bottom.
          const top = spot.row === 0 ? [corners[4]!, corners[5]!, corners[0]!] : null;
          const bottom = spot.row === size - 1 ? [corners[1]!, corners[2]!, corners[3]!] : null;
          return [top, bottom].flatMap((side) => (side ? [line(side, red, 3)] : []));
        });
  const chain = links.length > 0 ? line(links.map(centreOf), "var(--qeb-brass)", 4) : "";
  const discs = spots.flatMap((spot) => {
    const seat = stones[cellKey(spot)];
    // Seat 0 is falsy, so only undefined may mean an empty cell.
    if (seat === undefined) return [];
    const { x, y } = centreOf(spot);
    const { color, dark } = SEAT_PALETTE[seat];
    return [
      `<circle cx="${x}" cy="${y + 1.5}" r="7.8" fill="${dark}"/><circle cx="${x}" cy="${y}" r="7.8" fill="${color}"/>`,
    ];
  });
  // The last cell has the greatest x and y, so it sets the size: for size 3 its centre is at 58,
  // 84.8, which gives a box of 77 by 103.
  const last = centreOf({ row: size - 1, col: size - 1 });
  const box = `0 0 ${Math.ceil(last.x + 19)} ${Math.ceil(last.y + PITCH / 2 + 6)}`;
  return `<svg class="hex-lesson" viewBox="${box}" aria-hidden="true">${[...cells, ...rails, chain, ...discs].join("")}</svg>`;
}

function line(way: readonly Point[], color: string, width: number): string {
  return `<path d="M${points(way)}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
}

function points(way: readonly Point[]): string {
  return way.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join("L");
}
