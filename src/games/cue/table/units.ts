import type { CueTableSpec } from "../approach";

/** A place on a table, in its own units or in those of its picture. */
export type Place = readonly [x: number, y: number];

/** A table is drawn at a fiftieth of its size, with its rails around the cloth. */
export const UNITS_PER_PX = 50;
export const MARGIN_PX = 60;

export const toBoardPx = (units: number) => MARGIN_PX + units / UNITS_PER_PX;
export const boardWidthPx = ({ width }: CueTableSpec) => 2 * MARGIN_PX + width / UNITS_PER_PX;
export const boardHeightPx = ({ height }: CueTableSpec) => 2 * MARGIN_PX + height / UNITS_PER_PX;
export const ballPx = ({ radius }: CueTableSpec) => (2 * radius) / UNITS_PER_PX;
export const pocketPx = ({ pocketRadius }: CueTableSpec) => pocketRadius / UNITS_PER_PX;

/** The direction of a way; none where it has no length. */
export function unitVector([x, y]: Place): Place {
  const length = Math.hypot(x, y);
  return length === 0 ? [0, 0] : [x / length, y / length];
}

export const clampNumber = (value: number, low: number, high: number) =>
  Math.min(high, Math.max(low, value));
