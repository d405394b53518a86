/** Landscapes that can be tiled horizontally without a seam. */
import { fill } from "../../kit/paint";
import { group, n, place, type Svg } from "../../kit/svg";

/** Height, number of hills across the width, and phase. */
export type Wave = readonly [height: number, hills: number, start: number];

export const heightAt = (x: number, width: number, waves: readonly Wave[]): number =>
  waves.reduce(
    (sum, [height, hills, start]) =>
      sum + height * Math.sin((2 * Math.PI * hills * x) / width + start),
    0,
  );

/** Hills across the full width, filled down to `bottom`. */
export function hills(
  width: number,
  y: number,
  bottom: number,
  waves: readonly Wave[],
  paint: string,
): Svg {
  const steps = Array.from({ length: 81 }, (_, i) => (i / 80) * width);
  const crest = steps.map((x) => `L${n(x)} ${n(y - heightAt(x, width, waves))}`).join("");
  return fill(`M0 ${bottom}${crest}L${width} ${bottom}z`, paint);
}

/**
 * Repeats a part beyond each edge, so that parts which cross an edge continue on the other side.
 */
export const wrapped = (width: number, height: number, part: Svg): Svg =>
  group(
    {},
    ...[-1, 0, 1].flatMap((column) =>
      (height ? [-1, 0, 1] : [0]).map((row) => place(column * width, row * height, {}, part)),
    ),
  );
