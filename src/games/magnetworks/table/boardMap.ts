import { buildElement } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { roomInForce, type WorkshopState } from "../session";

/** The room in words, for players who do not see it: a table to walk through, and a summary. */
export interface BoardMap {
  element: HTMLElement;
  /** Answers the summary. */
  paint(state: WorkshopState): string;
}

export function createBoardMap(table: BaseGameModule): BoardMap {
  const page = table.doc();
  const element = buildElement(page, "table", {
    className: "qeb-viewport-keyboard",
    attrs: { dir: "ltr", "aria-label": table.text("ui.boardMap") },
  });
  let cells: HTMLElement[] = [];
  let shownRoom = -1;

  function build(width: number, height: number): void {
    const rows = Array.from({ length: height }, () => {
      const row = Array.from({ length: width }, () => buildElement(page, "td"));
      cells.push(...row);
      return buildElement(page, "tr", { children: row });
    });
    element.replaceChildren(buildElement(page, "tbody", { children: rows }));
  }

  return {
    element,
    paint(state) {
      const room = roomInForce(state);
      const { width, height, id, docks, parts, walls } = room;
      const { robot, crates, collected } = state.puzzle;
      if (id !== shownRoom) {
        shownRoom = id;
        cells = [];
        build(width, height);
      }
      const number = table.fmt();
      const positionOf = (cell: number) =>
        table.text("ui.position", {
          row: number(Math.floor(cell / width) + 1),
          column: number((cell % width) + 1),
        });
      const itemsAt = (cell: number): string[] => {
        if (walls.includes(cell)) return ["wall"];
        const [isCrate, isDock] = [crates.includes(cell), docks.includes(cell)];
        const part = parts.indexOf(cell);
        const items = [
          cell === robot && "robot",
          isCrate && (isDock ? "crateDock" : "crate"),
          isDock && !isCrate && "dock",
          part >= 0 && !collected.includes(part) && "part",
        ].filter((item) => item !== false);
        return items.length > 0 ? items : ["floor"];
      };
      for (const [cell, element] of cells.entries()) {
        const names = itemsAt(cell).map((item) => table.text(`ui.tile.${item}`));
        const items = names.join(table.text("ui.listSeparator"));
        const text = table.text("ui.cell", { position: positionOf(cell), items });
        if (element.textContent !== text) element.textContent = text;
      }
      return table.text("ui.boardSummary", {
        position: positionOf(robot),
        docks: number(docks.filter((dock) => crates.includes(dock)).length),
        total: number(docks.length),
        parts: number(collected.length),
      });
    },
  };
}
