import { cellCentre, cellMeant, type Point, squareGrid } from "@/runtime/grid/gridLayout";
import type { Spot } from "@/runtime/grid/spots";
import { type Garden, SIDES, SIZE, type Side, type ZedadTile } from "../board";

/** The cells, surrounded by a border with the gardens. Sizes are in board units. */
export const BOARD_SIZE = 648;
export const PITCH = 72;
export const GRID = squareGrid({ board: BOARD_SIZE, count: SIZE, cell: PITCH });
export const GARDEN_SIZE = 62;

/** Taps this close to the line between two cells are ignored. */
const LINE_BREADTH = 2;

/** Returns the cell for a tap. Taps near a cell that fits the selected tile select that cell. */
export function cellAt({ x, y }: Point, fits: (spot: Spot) => boolean): Spot | null {
  const isOnLine = [x - GRID.x, y - GRID.y].some((at) => {
    const within = at % PITCH;
    return within < LINE_BREADTH || within > PITCH - LINE_BREADTH;
  });
  return isOnLine ? null : cellMeant(GRID, { x, y }, fits);
}

/** Unit vectors for the sides. */
export const OUTWARDS: Readonly<Record<Side, Point>> = {
  n: { x: 0, y: -1 },
  e: { x: 1, y: 0 },
  s: { x: 0, y: 1 },
  w: { x: -1, y: 0 },
};

/** Distance from a garden's centre to the centre of its cell. */
const GARDEN_DISTANCE = 74;

export function gardenCentre(garden: Pick<Garden, "row" | "col" | "side">): Point {
  const { x, y } = cellCentre(GRID, garden);
  const step = OUTWARDS[garden.side];
  return { x: x + GARDEN_DISTANCE * step.x, y: y + GARDEN_DISTANCE * step.y };
}

/** Points along a canal from the tile's side to its middle, relative to the tile's centre. */
export function canalWay({ tile, rotation }: Pick<ZedadTile, "tile" | "rotation">, side: Side) {
  const edge = OUTWARDS[side];
  const half = PITCH / 2;
  const bend = tile === "curve" ? otherArm(rotation, side) : null;
  return Array.from({ length: WAY_STEPS + 1 }, (_, step): Point => {
    const part = step / WAY_STEPS;
    if (!bend) return { x: edge.x * half * (1 - part), y: edge.y * half * (1 - part) };
    // Half of the curve between the tile's two open sides.
    const [near, far] = [(1 - part / 2) ** 2, (part / 2) ** 2];
    return { x: half * (edge.x * near + bend.x * far), y: half * (edge.y * near + bend.y * far) };
  });
}

const WAY_STEPS = 8;

function otherArm(rotation: number, side: Side): Point {
  const [first, second] = [SIDES[rotation]!, SIDES[(rotation + 1) % 4]!];
  return OUTWARDS[side === first ? second : first];
}
