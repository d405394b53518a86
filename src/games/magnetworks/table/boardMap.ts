/*
 * Mirrors the board as an HTML table with one text cell for each cell of the room. `paint`
 * rebuilds the table when the room's id changes and otherwise only updates the texts in the
 * existing cells.
 */
import { buildElement, writeText } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { currentRoom, type WorkshopState } from "../session";
import { cellText } from "./words";

/** The room as a table for screen readers. */
export interface BoardMap {
  element: HTMLElement;
  paint(state: WorkshopState): void;
}

export function createBoardMap(table: BaseGameModule): BoardMap {
  const page = table.doc();
  const element = buildElement(page, "table", {
    className: "qeb-viewport-keyboard",
    attrs: { dir: "ltr", role: "table", "aria-label": table.text("ui.boardMap") },
  });
  let cells: HTMLElement[] = [];
  let shownRoom = -1;

  function build(width: number, height: number): void {
    const rows = Array.from({ length: height }, () => {
      const row = Array.from({ length: width }, () => buildElement(page, "td"));
      // Added row by row, so the index in `cells` is the cell number. In a room 5 wide, row 1,
      // column 2 is cell 7.
      cells.push(...row);
      return buildElement(page, "tr", { children: row });
    });
    element.replaceChildren(buildElement(page, "tbody", { children: rows }));
  }

  return {
    element,
    paint(state) {
      const { width, height, id } = currentRoom(state);
      if (id !== shownRoom) {
        shownRoom = id;
        // `build` only appends, so the old room's cells must go first.
        cells = [];
        build(width, height);
      }
      for (const [cell, element] of cells.entries()) {
        writeText(element, cellText(table, state, cell));
      }
    },
  };
}
