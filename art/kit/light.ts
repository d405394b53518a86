/**
 * Light from the upper left, soft shadows and glow. All pictures use these, so that they have one
 * style.
 */
import { oval } from "./outline";
import { fill, radial } from "./paint";
import { LAMP, SHADE } from "./palette";
import { define, el, group, n, type Svg } from "./svg";

/**
 * Gives flat shapes depth. The silhouette of all parts together is raised by about `depth` units
 * and lit by a warm lamp from the upper left and a cool light from the lower right. Apply it to
 * whole pieces, not to every part. Don't use it in pictures that are published as SVG, because
 * browsers draw filters slowly.
 */
export const sculpt = (depth: number, ...children: Svg[]): Svg => lit(depth, 0.5, children);

/** The same for surfaces that don't shine, such as skin, wool, paper or felt. */
export const mould = (depth: number, ...children: Svg[]): Svg => lit(depth, 0.12, children);

/** The same for polished surfaces, such as brass, glass or wet stone. */
export const polish = (depth: number, ...children: Svg[]): Svg => lit(depth, 1.25, children);

export const soft = (radius: number, ...children: Svg[]): Svg =>
  group(
    {
      filter: `url(#${define("filter", WIDE_MARGINS, el("feGaussianBlur", { stdDeviation: radius }))})`,
    },
    ...children,
  );

/** Removes all filters from a drawing. Renders much faster, for things that are blurred anyway. */
export const unlit = (part: Svg): Svg => part.replace(/ filter="url\(#[^"]*\)"/g, "");

/** Adds a soft shadow down and to the right, as if the parts were `height` above the ground. */
export const lifted = (height: number, ...children: Svg[]): Svg => {
  const shadow = el("feDropShadow", {
    dx: height * 0.45,
    dy: height,
    stdDeviation: height * 0.7,
    "flood-color": SHADE,
    "flood-opacity": 0.55,
  });
  return group({ filter: `url(#${define("filter", WIDE_MARGINS, shadow)})` }, ...children);
};

/** The shadow under a standing thing: centre, half width, half height. */
export const ground = (x: number, y: number, rx: number, ry = rx * 0.28, strength = 0.6): Svg =>
  fill(
    oval(x, y, rx, ry),
    radial([
      [0, SHADE, strength],
      [0.55, SHADE, strength * 0.6],
      [1, SHADE, 0],
    ]),
  );

export const glow = (x: number, y: number, r: number, colour = LAMP, strength = 0.6): Svg =>
  fill(
    oval(x, y, r),
    radial([
      [0, colour, strength],
      [0.35, colour, strength * 0.45],
      [1, colour, 0],
    ]),
  );

/** The highlight of a lamp on something round. */
export const glint = (x: number, y: number, rx: number, ry = rx * 0.6, strength = 0.85): Svg =>
  el("ellipse", {
    cx: x,
    cy: y,
    rx,
    ry,
    transform: `rotate(-35 ${n(x)} ${n(y)})`,
    fill: radial([
      [0, "#ffffff", strength],
      [0.5, "#ffffff", strength * 0.7],
      [1, "#ffffff", 0],
    ]),
  });

/**
 * The default colour space has too few steps in dark colours, which gives visible stripes in night
 * skies.
 */
const SRGB = { "color-interpolation-filters": "sRGB" };

const WIDE_MARGINS = { x: "-35%", y: "-35%", width: "170%", height: "175%", ...SRGB };

const NARROW_MARGINS = { x: "-8%", y: "-8%", width: "116%", height: "116%", ...SRGB };

/**
 * A filter's bounding box doesn't include the width of strokes, so stroked parts need larger
 * margins.
 */
const lit = (depth: number, shine: number, children: Svg[]): Svg => {
  const room = children.some((child) => child.includes("stroke-width"))
    ? WIDE_MARGINS
    : NARROW_MARGINS;
  return group({ filter: `url(#${sculptor(depth, shine, room)})` }, ...children);
};

function sculptor(depth: number, shine: number, room: typeof WIDE_MARGINS): string {
  const light = (azimuth: number, elevation: number) =>
    el("feDistantLight", { azimuth, elevation });
  return define(
    "filter",
    room,
    [
      el("feGaussianBlur", { in: "SourceAlpha", stdDeviation: depth, result: "swell" }),
      el(
        "feDiffuseLighting",
        {
          in: "swell",
          surfaceScale: depth * 1.15,
          diffuseConstant: 1.16,
          "lighting-color": "#fffaf2",
          result: "day",
        },
        light(232, 52),
      ),
      el("feGaussianBlur", { in: "day", stdDeviation: depth / 5, result: "day" }),
      el("feComposite", {
        in: "SourceGraphic",
        in2: "day",
        operator: "arithmetic",
        k1: 1.0,
        k2: 0.12,
        result: "lit",
      }),
      el(
        "feSpecularLighting",
        {
          in: "swell",
          surfaceScale: depth * 1.15,
          specularConstant: shine,
          specularExponent: 24,
          "lighting-color": "#fff1d2",
          result: "shine",
        },
        light(232, 48),
      ),
      el("feGaussianBlur", { in: "shine", stdDeviation: depth / 6, result: "shine" }),
      el(
        "feSpecularLighting",
        {
          in: "swell",
          surfaceScale: depth * 1.15,
          specularConstant: 0.5,
          specularExponent: 9,
          "lighting-color": "#5f7dff",
          result: "night",
        },
        light(48, 12),
      ),
      el("feGaussianBlur", { in: "night", stdDeviation: depth / 5, result: "night" }),
      el("feComposite", {
        in: "shine",
        in2: "lit",
        operator: "arithmetic",
        k2: 0.7,
        k3: 1,
        result: "sum",
      }),
      el("feComposite", {
        in: "night",
        in2: "sum",
        operator: "arithmetic",
        k2: 0.4,
        k3: 1,
        result: "sum",
      }),
      el("feComposite", { in: "sum", in2: "SourceAlpha", operator: "in" }),
    ].join(""),
  );
}
