import { cellCentre, type GridLayout, type Point } from "@/runtime/grid/gridLayout";
import { type FleetShip, SIZE } from "../board";

export const BOARD_SIZE = 508;
export const CELL = 62;
const MARGIN = 6;
export const GRID: GridLayout = {
  rows: SIZE,
  cols: SIZE,
  cell: CELL,
  gap: 0,
  x: MARGIN,
  y: MARGIN,
  reach: MARGIN,
};

/** The knob at the corner of a ship that turns it. */
export const KNOB = { radius: 16, reach: 26 };

export function cellPoint([row, col]: readonly [row: number, col: number]): Point {
  return cellCentre(GRID, { row, col });
}

export function shipBox({ len, row, col, dir }: FleetShip) {
  return {
    x: MARGIN + col * CELL,
    y: MARGIN + row * CELL,
    width: dir === "h" ? len * CELL : CELL,
    height: dir === "h" ? CELL : len * CELL,
  };
}

export function shipCentre(ship: FleetShip): Point {
  const { x, y, width, height } = shipBox(ship);
  return { x: x + width / 2, y: y + height / 2 };
}

/** Away from the centres of the cells, so that a press there still picks up the ship. */
export function knobPoint(ship: FleetShip): Point {
  const { x, y, width } = shipBox(ship);
  const edge = KNOB.radius + 2;
  return { x: Math.min(x + width, BOARD_SIZE - edge), y: Math.max(y, edge) };
}
