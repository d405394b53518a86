/*
 * Draws small SVG pictures of two neighbouring cells for the rules. `ruleFigure` looks up the
 * towers standing before the move, stacks their floors with `towerAt` and puts the symbol of the
 * move in a badge. Pieces are joined from back to front, because SVG paints in document order.
 */
import type { Point } from "@/runtime/grid/gridLayout";
import { hexCorners } from "@/runtime/grid/hexagons";
import type { PlacementKind, Seat } from "../board";
import { GLYPHS } from "./glyphs";
import { SIDES } from "./sides";

const RADIUS = 26;
const LEFT: Point = { x: 30, y: 40 };
/**
 * Cells with a corner at the top are √3 radii apart within a row, so the two outlines meet;
 * drawing them 2 units smaller leaves a gap.
 */
const RIGHT: Point = { x: LEFT.x + RADIUS * Math.sqrt(3), y: 40 };

/** The towers on two adjacent cells before the block is placed on the right one. */
const BEFORE: Readonly<Record<PlacementKind, readonly [Tower, Tower]>> = {
  expand: [{ seat: 0, floors: 1 }, null],
  build: [null, { seat: 0, floors: 1 }],
  capture: [
    { seat: 0, floors: 2 },
    { seat: 1, floors: 1 },
  ],
};
type Tower = { seat: Seat; floors: number } | null;

/** Draws an example for the rules. The highlighted cell gets the block. */
export function ruleFigure(kind: PlacementKind): string {
  const [left, right] = BEFORE[kind];
  const lit = SIDES[0].light;
  const cells = [
    `<path d="${outlineOf(LEFT, RADIUS - 2)}" fill="currentColor" fill-opacity=".1"/>`,
    `<path d="${outlineOf(RIGHT, RADIUS - 2)}" fill="${lit}" fill-opacity=".14" stroke="${lit}" stroke-width="2"/>`,
  ];
  // The badge overlaps the upper right of the target cell. Symbol coordinates run from −1 to 1, so
  // a factor of 5 keeps them inside its radius of 10.
  const [x, y] = [RIGHT.x + 16, RIGHT.y - 24];
  const strokes = GLYPHS[kind].map(
    ([x1, y1, x2, y2]) => `M${x + 5 * x1} ${y + 5 * y1}L${x + 5 * x2} ${y + 5 * y2}`,
  );
  const badge =
    `<circle cx="${x}" cy="${y}" r="10" fill="var(--qeb-surface)" stroke="${lit}" stroke-width="1.5"/>` +
    `<path d="${strokes.join("")}" stroke="#fff" stroke-width="2" stroke-linecap="round"/>`;
  const towers = [towerAt(LEFT, left), towerAt(RIGHT, right)];
  return `<svg class="towers-lesson" viewBox="0 0 106 74" aria-hidden="true">${[...cells, ...towers, badge].join("")}</svg>`;
}

function towerAt({ x, y }: Point, tower: Tower): string {
  if (!tower) return "";
  const { color, dark, light } = SIDES[tower.seat];
  return Array.from({ length: tower.floors }, (_, floor) => {
    // Each floor stands on the top of the one below: floor 0 spans y + 3 to y − 2, floor 1 goes
    // from y − 2 to y − 7.
    const ground = { x, y: y + 3 - 5 * floor };
    const radius = 19 - 4 * floor;
    const top = { x, y: ground.y - 5 };
    const sign = tower.seat === 0 ? "m-4 0a4 4 0 1 0 8 0a4 4 0 1 0-8 0z" : "m0-5l5 5l-5 5l-5-5z";
    return (
      `<path d="${outlineOf(ground, radius)}" fill="${dark}"/>` +
      `<path d="${outlineOf(top, radius)}" fill="${color}" stroke="${light}"/>` +
      `<path d="M${x} ${top.y}${sign}" fill="${dark}"/>`
    );
  }).join("");
}

function outlineOf(centre: Point, radius: number): string {
  const corners = hexCorners(centre, radius, 30);
  return `M${corners.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join("L")}Z`;
}
