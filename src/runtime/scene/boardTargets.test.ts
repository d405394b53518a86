// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { type BoardTarget, BoardTargets } from "./boardTargets";

/**
 * Ten units per cell, so columns and rows 0 to 5 fill the board of 60 by 60.
 */
const cell = (row: number, col: number, available = true): BoardTarget => ({
  row,
  col,
  x: col * 10,
  y: row * 10,
  width: 10,
  height: 10,
  label: `${row} ${col}`,
  available,
});

function layerOf(targets: BoardTarget[]) {
  // The container must be in the document, because elements outside it can't take the focus.
  const container = document.body.appendChild(document.createElement("div"));
  const layer = new BoardTargets(container, {
    label: "board",
    width: 60,
    height: 60,
    onActivate: () => {},
  });
  layer.update(targets);
  return layer;
}

// Null means that no cell lies in that direction, undefined that the key doesn't navigate. From
// 2,5 up, column 3 is nearer than column 0, so the step ends at 0,3.
it.each([
  [0, 3, "ArrowDown", "2,1"], // columns 1 and 5 are equally near: takes the smaller one
  [0, 3, "ArrowLeft", "0,0"],
  [0, 0, "ArrowLeft", null],
  [0, 0, "End", "0,3"],
  [2, 5, "ArrowUp", "0,3"],
  [2, 5, "Home", "2,1"],
  [2, 5, "a", undefined],
])("moves from %i,%i by %s to %s", (row, col, key, expected) => {
  const layer = layerOf([cell(0, 0), cell(0, 3), cell(2, 5), cell(2, 1)]);
  const next = layer.step(cell(row, col), key);
  expect(next ? `${next.row},${next.col}` : next).toBe(expected);
});

it("lists cells that come back in their old order, for screen readers", () => {
  const cells = [cell(0, 0), cell(0, 1), cell(1, 0), cell(1, 1)];
  const layer = layerOf(cells);
  // Only 0,1 keeps its button. The others are created anew and must be inserted around it, not
  // appended.
  layer.update([cells[1]!]);
  layer.update(cells);
  const names = [...layer.layer.children].map((button) => button.getAttribute("aria-label"));
  expect(names).toEqual(cells.map(({ label }) => label));
});

it("keeps one tab stop, and the focus when the focused cell is removed", () => {
  const layer = layerOf([cell(0, 0), cell(0, 1), cell(0, 2)]);
  layer.buttonAt(0, 0)!.focus();
  // The focused 0,0 disappears. The focus skips 0,1, which is unavailable, and goes to 0,2.
  layer.update([cell(0, 1, false), cell(0, 2)]);
  expect(document.activeElement).toBe(layer.buttonAt(0, 2));
  expect([...layer.buttons.values()].map((button) => button.tabIndex)).toEqual([-1, 0]);
  // With no available cell left, the first one becomes the tab stop, so the board stays reachable
  // by keyboard.
  layer.update([cell(0, 1, false)]);
  expect(layer.current).toBe("0,1");
});
