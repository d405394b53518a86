import type { Point } from "./gridLayout";

/** Corners in clockwise order, starting `degrees` clockwise from the right. */
export function hexCorners({ x, y }: Point, radius: number, degrees = 0): Point[] {
  return Array.from({ length: 6 }, (_, corner) => {
    const angle = (corner / 3 + degrees / 180) * Math.PI;
    return { x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) };
  });
}

/** The cell whose centre is nearest; null if none lies within `reach`. */
export function nearestCell<Cell>(
  cells: readonly Cell[],
  centreOf: (cell: Cell) => Point,
  { x, y }: Point,
  reach: number,
): Cell | null {
  let nearest: Cell | null = null;
  let least = reach;
  for (const cell of cells) {
    const centre = centreOf(cell);
    const distance = Math.hypot(centre.x - x, centre.y - y);
    if (distance > least) continue;
    nearest = cell;
    least = distance;
  }
  return nearest;
}
