/*
 * Places the cells on a board of 490 units, where seven columns make each cell 70 wide.
 */
import { cellCentre, type Point, squareGrid } from "@/runtime/grid/gridLayout";
import { SIDE, spotOf } from "../board";

/** In board units. */
export const BOARD_SIZE = 490;
export const CELL = BOARD_SIZE / SIDE;

export const GRID = squareGrid({ board: BOARD_SIZE, count: SIDE, cell: CELL });

export const centreOf = (cell: number): Point => cellCentre(GRID, spotOf(cell));
