/** Profile banners: wide pictures without much detail, because a portrait and a name lie on top. */
import { box, line } from "../../kit/outline";
import { fill, linear, type Stop } from "../../kit/paint";
import { chance } from "../../kit/scenery";
import { group, type Point, type Svg, svgDocument } from "../../kit/svg";
import type { Picture } from "../../render/picture";

export const WIDTH = 840;
export const HEIGHT = 224;

export const banners = (scenes: Readonly<Record<string, Svg>>): Picture[] =>
  Object.entries(scenes).map(([id, scene]) => ({
    name: id,
    address: `/assets/${id}-[hash].webp`,
    width: WIDTH,
    height: HEIGHT,
    svg: svgDocument(WIDTH, HEIGHT, scene),
  }));

export const sky = (...stops: Stop[]): Svg => fill(box(0, 0, WIDTH, HEIGHT), linear(stops, 90));

/** A wavy line from side to side, filled down to the lower edge. */
export function land(y: number, sway: number, paint: string, seed: number, steps = 6): Svg {
  const next = chance(seed);
  const points = Array.from(
    { length: steps + 1 },
    (_, i): Point => [(i * WIDTH) / steps, y + (next() - 0.5) * 2 * sway],
  );
  return fill(`${line(points, 1)}V${HEIGHT}H0z`, paint);
}

/** Scatters copies of a part evenly over an area. */
export function strewn(
  count: number,
  seed: number,
  [x, y, width, height]: readonly [number, number, number, number],
  draw: (x: number, y: number, size: number) => Svg,
): Svg {
  const next = chance(seed);
  return group(
    {},
    ...Array.from({ length: count }, () => draw(x + next() * width, y + next() * height, next())),
  );
}
