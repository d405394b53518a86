import { fields, integer, listOf, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { boardOf, isOnBoard, type Marks, type Spot, spotsOf } from "@/runtime/grid/spots";

export const SIZE = 8;
/** The length of each ship in cells. The index is the ship's id. */
export const FLEET_LENGTHS: readonly number[] = [4, 3, 3, 2, 2];

/** The direction from the bow: `h` is to the right, `v` is down. */
export type Heading = "h" | "v";
export const SHIP_DIRECTIONS: readonly Heading[] = ["h", "v"];

export type Cell = [row: number, col: number];

export interface FleetShip {
  id: number;
  len: number;
  row: number;
  col: number;
  dir: Heading;
  /** Starting at the bow. */
  cells: Cell[];
}

export type ShotMark = "hit" | "miss";
export type ShotGrid = Marks<ShotMark>;

export interface Placement {
  ship: number;
  row: number;
  col: number;
  dir: Heading;
}

export const SEA_SPOTS = spotsOf(SIZE, SIZE);

/** The cells of a ship, or null if it would extend beyond the sea. */
export function shipCells(len: number, row: number, col: number, dir: Heading): Cell[] | null {
  const cells = Array.from({ length: len }, (_, at): Cell => {
    return dir === "h" ? [row, col + at] : [row + at, col];
  });
  return cells.every(([r, c]) => isOnBoard(SIZE, SIZE, r, c)) ? cells : null;
}

/** The ship at this position, or null if it would extend beyond the sea. */
export function layShip({ ship, row, col, dir }: Placement): FleetShip | null {
  const len = FLEET_LENGTHS[ship]!;
  const cells = shipCells(len, row, col, dir);
  return cells && { id: ship, len, row, col, dir, cells };
}

export function covers({ cells }: FleetShip, row: number, col: number): boolean {
  return cells.some(([r, c]) => r === row && c === col);
}

export function shipAt(ships: readonly FleetShip[], row: number, col: number): FleetShip | null {
  return ships.find((ship) => covers(ship, row, col)) ?? null;
}

/** Ships may touch, but not overlap. */
export function overlaps(ship: FleetShip, others: readonly FleetShip[]): boolean {
  return ship.cells.some(([row, col]) => shipAt(others, row, col) !== null);
}

/**
 * All positions for a ship that don't overlap the others. Empty if there is no ship with this id.
 */
export function placementsFor(ships: readonly FleetShip[], ship: number): Placement[] {
  if (ship >= FLEET_LENGTHS.length) return [];
  const everywhere = SEA_SPOTS.flatMap(({ row, col }) =>
    SHIP_DIRECTIONS.map((dir) => ({ ship, row, col, dir })),
  );
  return everywhere.filter((placement) => {
    const laid = layShip(placement);
    return laid !== null && !overlaps(laid, ships);
  });
}

export function openCells(grid: ShotGrid): Spot[] {
  return SEA_SPOTS.filter(({ row, col }) => grid[row]![col] === null);
}

export const isShotGrid = boardOf(SIZE, SIZE, oneOf("hit", "miss"));

const isCell = listOf(integer(0, SIZE - 1), 2);

const isShip = where(
  fields({
    id: integer(0, FLEET_LENGTHS.length - 1),
    len: isCount,
    row: isCount,
    col: isCount,
    dir: oneOf(...SHIP_DIRECTIONS),
    cells: listOf(isCell),
  }),
  ({ id, len, row, col, dir, cells }) =>
    len === FLEET_LENGTHS[id] &&
    JSON.stringify(cells) === JSON.stringify(shipCells(len, row, col, dir)),
);
export const areShips = listOf(isShip, 0, FLEET_LENGTHS.length);
