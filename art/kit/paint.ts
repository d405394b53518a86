/** Gradients and fills. A gradient spans the bounding box of the shape that it fills. */
import { type Tone, type ToneName, toneOf } from "./palette";
import { define, el, type Svg } from "./svg";

/** A colour, or an offset from 0 to 1 with colour and opacity. Plain colours are spaced evenly. */
export type Stop = string | readonly [offset: number, colour: string, opacity?: number];

/** A linear gradient. By default from the upper left to the lower right; `angle` is in degrees. */
export function linear(stops: readonly Stop[], angle = 60): string {
  const x = Math.cos((angle * Math.PI) / 180) / 2;
  const y = Math.sin((angle * Math.PI) / 180) / 2;
  const direction = { x1: 0.5 - x, y1: 0.5 - y, x2: 0.5 + x, y2: 0.5 + y };
  return `url(#${define("linearGradient", direction, written(stops))})`;
}

/** A radial gradient from a bright point outwards. */
export function radial(stops: readonly Stop[], cx = 0.5, cy = 0.5, r = 0.5): string {
  return `url(#${define("radialGradient", { cx, cy, r }, written(stops))})`;
}

/** A gradient for solid things: light at the upper left, dark at the lower right. */
export function matter(colour: Tone | ToneName, angle = 60): string {
  const { light, base, deep } = toneOf(colour);
  return linear([light, [0.45, base], deep], angle);
}

/** Like `matter` with less contrast, for parts that `sculpt` shades as well. */
export function skin(colour: Tone | ToneName, angle = 70): string {
  const { light, base } = toneOf(colour);
  return linear([light, [0.7, base]], angle);
}

export const fill = (d: string, paint: string, attributes: Record<string, string | number> = {}) =>
  el("path", { d, fill: paint, ...attributes });

/** Draws a line along an outline, with round ends. */
export const stroke = (
  d: string,
  paint: string,
  width: number,
  attributes: Record<string, string | number> = {},
): Svg =>
  el("path", {
    d,
    fill: "none",
    stroke: paint,
    "stroke-width": width,
    "stroke-linecap": "round",
    "stroke-linejoin": "round",
    ...attributes,
  });

function written(stops: readonly Stop[]): Svg {
  return stops
    .map((stop, index) => {
      const [offset, colour, opacity] =
        typeof stop === "string" ? [index / Math.max(1, stops.length - 1), stop] : stop;
      return el("stop", { offset, "stop-color": colour, "stop-opacity": opacity });
    })
    .join("");
}
