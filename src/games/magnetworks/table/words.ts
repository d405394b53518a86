/*
 * Puts the room into words, from a single cell up to the whole layout. Positions and the items on
 * a cell are the building blocks, and the longer texts join them. The functions only read the
 * state and return text, so speaking or displaying it is up to the caller.
 */
import { DIRECTIONS } from "@/runtime/grid/directions";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { neighbourCell } from "../room";
import { currentRoom, type WorkshopState } from "../session";

/** Descriptions for screen readers. */

export function positionText(table: BaseGameModule, state: WorkshopState, cell: number): string {
  // Cells count from 0, row by row, but people count from 1: with a width of 7, cell 9 is row 2,
  // column 3.
  const { width } = currentRoom(state);
  const number = table.fmt();
  return table.text("ui.position", {
    row: number(Math.floor(cell / width) + 1),
    column: number((cell % width) + 1),
  });
}

function itemsAt(table: BaseGameModule, state: WorkshopState, cell: number): string {
  const { walls, docks, parts } = currentRoom(state);
  const { robot, crates, collected } = state.puzzle;
  // A crate on a dock is named as one item, `crateDock`, instead of two. Parts are collected by
  // their index in `parts`, not by their cell, and a collected part is no longer named.
  const [isCrate, isDock] = [crates.includes(cell), docks.includes(cell)];
  const part = parts.indexOf(cell);
  const items = [
    walls.includes(cell) && "wall",
    cell === robot && "robot",
    isCrate && (isDock ? "crateDock" : "crate"),
    isDock && !isCrate && "dock",
    part >= 0 && !collected.includes(part) && "part",
  ].filter((item) => item !== false);
  const names = (items.length > 0 ? items : ["floor"]).map((item) => table.text(`ui.tile.${item}`));
  return names.join(table.text("ui.listSeparator"));
}

export function cellText(table: BaseGameModule, state: WorkshopState, cell: number): string {
  const position = positionText(table, state, cell);
  return table.text("ui.cell", { position, items: itemsAt(table, state, cell) });
}

/** Describes the robot's cell and its four neighbours. */
export function aroundText(table: BaseGameModule, state: WorkshopState): string {
  const { robot } = state.puzzle;
  const sides = DIRECTIONS.map((direction) => {
    // The `!` relies on the robot having a neighbour in every direction, so it must not stand on
    // the edge of the grid.
    const cell = neighbourCell(currentRoom(state), robot, direction)!;
    const items = itemsAt(table, state, cell);
    return table.text("ui.cell", { position: table.text(`ui.direction.${direction}`), items });
  });
  return table.joined(positionText(table, state, robot), ...sides);
}

export function summaryText(table: BaseGameModule, state: WorkshopState): string {
  const { docks } = currentRoom(state);
  const { robot, crates, collected } = state.puzzle;
  const number = table.fmt();
  return table.text("ui.boardSummary", {
    position: positionText(table, state, robot),
    docks: number(docks.filter((dock) => crates.includes(dock)).length),
    total: number(docks.length),
    parts: number(collected.length),
  });
}

/** Describes the positions of all crates and docks. */
export function goalsText(table: BaseGameModule, state: WorkshopState): string {
  // A crate on a dock is in both lists, and the set keeps it from being read twice: crates 9 and
  // 12 with docks 12 and 20 give three cells.
  const cells = new Set([...state.puzzle.crates, ...currentRoom(state).docks]);
  return table.joined(...[...cells].map((cell) => cellText(table, state, cell)));
}
