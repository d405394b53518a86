/*
 * Draws the arena as an inline SVG whose units are grid cells, so positions go into the paths
 * without scaling. The snake and its arrow are fixed when the picture is created; `paint` replaces
 * only the walls.
 */
import { buildElement } from "@/runtime/markup";
import { type Arena, COLS, ROWS, WALLS } from "../arena";
import { START } from "../run";

/**
 * One closed unit square per cell: (3, 4) becomes "M3 4h1v1h-1z".
 */
const cells = (places: readonly { x: number; y: number }[]) =>
  places.map(({ x, y }) => `M${x} ${y}h1v1h-1z`).join("");

/** A small map of the arena with the snake's start position and direction. */
export function createStartPicture(page: Document) {
  const [head] = START;
  // Half a cell to the right of the head's cell, at mid-height. The arrow drawn from here points
  // right, so it suits only a START that heads right.
  const { x, y } = { x: head!.x + 1.5, y: head!.y + 0.5 };
  const element = buildElement(page, "span", {
    className: "snake-start",
    html:
      `<svg viewBox="-0.5 -0.5 ${COLS + 1} ${ROWS + 1}" aria-hidden="true">` +
      `<rect width="${COLS}" height="${ROWS}" rx="1"/><path class="snake-start-walls"/>` +
      `<path class="snake-start-body" d="${cells(START)}"/>` +
      `<path class="snake-start-way" d="M${x} ${y}h5m-2-2 2 2-2 2"/></svg>`,
  });
  const walls = element.querySelector(".snake-start-walls")!;
  return {
    element,
    paint: (arena: Arena) => walls.setAttribute("d", cells(WALLS[arena])),
  };
}
