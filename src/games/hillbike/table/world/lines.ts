/*
 * Draws a line by stretching and turning the `line` mark, whose anchor at the left end lies on the
 * starting point.
 */
import type { Stamps } from "@/runtime/scene/stamps";
import type { Mark } from "./marks";

export type Marks = Stamps<Mark>;

/** In screen coordinates. */
export function putLine(
  marks: Marks,
  x: number,
  y: number,
  toX: number,
  toY: number,
  width: number,
  tint: number,
  alpha = 1,
): void {
  const length = Math.hypot(toX - x, toY - y);
  marks.put("line", x, y, length, width, tint, alpha, Math.atan2(toY - y, toX - x));
}
