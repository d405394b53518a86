import { SEAT_PALETTE } from "@/runtime/tokens";
import type { Cell } from "../pieces";

interface Lesson {
  own: readonly Cell[];
  placed: readonly Cell[];
  allowed: boolean;
}

const OWN: readonly Cell[] = [
  [1, 1],
  [2, 1],
  [2, 2],
];

/** Own pieces may touch at corners but not along edges. */
export const LESSONS = {
  corner: {
    own: OWN,
    placed: [
      [3, 3],
      [3, 4],
      [4, 3],
    ],
    allowed: true,
  },
  edge: {
    own: OWN,
    placed: [
      [0, 3],
      [1, 2],
      [1, 3],
    ],
    allowed: false,
  },
} satisfies Record<string, Lesson>;

export function lessonFigure({ own, placed, allowed }: Lesson): string {
  const { color, dark } = SEAT_PALETTE[0];
  const square = ([row, col]: Cell, look: string) =>
    `<rect x="${col * 18 + 1.5}" y="${row * 18 + 1.5}" width="15" height="15" rx="2" ${look}/>`;
  const board = Array.from({ length: 25 }, (_, index) =>
    square([Math.floor(index / 5), index % 5], 'fill="currentColor" fill-opacity=".1"'),
  );
  const sign = allowed ? "m97 10 4 4 7-9" : "m97 5 9 9m0-9-9 9";
  return (
    `<svg class="cor-lesson" viewBox="0 0 112 90" aria-hidden="true">${board.join("")}` +
    own.map((cell) => square(cell, `fill="${color}" stroke="${dark}"`)).join("") +
    placed
      .map((cell) =>
        square(
          cell,
          `fill="${color}" fill-opacity=".45" stroke="currentColor" stroke-width="1.5" stroke-dasharray="3 2"`,
        ),
      )
      .join("") +
    `<path d="${sign}" fill="none" stroke="var(--qeb-${allowed ? "action" : "danger"})" stroke-width="2.5" ` +
    `stroke-linecap="round" stroke-linejoin="round"/></svg>`
  );
}
