import type { CueTableSpec } from "../tablePhysics";

/** In table units or in board pixels. */
export type Place = readonly [x: number, y: number];

/** The scale of the board. `MARGIN_PX` is the space for the rails and cushions around the cloth. */
export const UNITS_PER_PX = 50;
export const MARGIN_PX = 60;

export const toBoardPx = (units: number) => MARGIN_PX + units / UNITS_PER_PX;
export const boardWidthPx = ({ width }: CueTableSpec) => 2 * MARGIN_PX + width / UNITS_PER_PX;
export const boardHeightPx = ({ height }: CueTableSpec) => 2 * MARGIN_PX + height / UNITS_PER_PX;
export const ballPx = ({ radius }: CueTableSpec) => (2 * radius) / UNITS_PER_PX;
export const pocketPx = ({ pocketRadius }: CueTableSpec) => pocketRadius / UNITS_PER_PX;

/** Returns [0, 0] for a vector without length. */
export function unitVector([x, y]: Place): Place {
  const length = Math.hypot(x, y);
  return length === 0 ? [0, 0] : [x / length, y / length];
}

export const clampNumber = (value: number, low: number, high: number) =>
  Math.min(high, Math.max(low, value));
