import { SEAT_PALETTE } from "@/runtime/tokens";
import type { Cell } from "../pieces";

/** `muted` draws it in grey instead of the seat's colour. */
export function pieceIcon(cells: readonly Cell[], seat: number, muted: boolean): string {
  const { color, dark } = SEAT_PALETTE[seat]!;
  const look = muted
    ? 'fill="currentColor" fill-opacity=".38" stroke="currentColor" stroke-opacity=".5"'
    : `fill="${color}" stroke="${dark}"`;
  const offset = (axis: 0 | 1) =>
    (64 - (Math.max(...cells.map((cell) => cell[axis])) + 1) * PITCH) / 2 + 0.5;
  const [top, left] = [offset(0), offset(1)];
  const squares = cells.map(
    ([row, col]) =>
      `<rect x="${left + col * PITCH}" y="${top + row * PITCH}" width="10" height="10" rx="1.5" ${look}/>`,
  );
  return `<svg viewBox="4 4 56 56" aria-hidden="true">${squares.join("")}</svg>`;
}

const PITCH = 11;
