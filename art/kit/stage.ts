/**
 * A simple perspective projection for boards, boxes and discs on a table. The results are flat
 * outlines.
 */
import { polygon } from "./outline";
import { fill, linear, stroke } from "./paint";
import { mix, type Tone, type ToneName, toneOf } from "./palette";
import { group, type Point, type Svg } from "./svg";

export interface Stage {
  /**
   * Projects a point of the table into the picture. x points right, y away from the viewer, z up.
   */
  at(x: number, y: number, z?: number): Point;
  /** Size of one table unit at this point. */
  scale(x: number, y: number): number;
  /** Height of a lying circle relative to its width: 1 from above, 0 from the side. */
  readonly flat: number;
}

/**
 * Sets the camera. `x`, `y`: position of the table's centre in the picture; `unit`: size of one
 * table unit there; `tilt`: viewing angle in degrees, 90 from straight above; `turn`: rotation of
 * the table in degrees; `far`: distance of the camera in table units (small values give a strong
 * perspective).
 */
export function stage({ x = 0, y = 0, unit = 1, tilt = 38, turn = 0, far = 40 }): Stage {
  const sin = Math.sin((tilt * Math.PI) / 180);
  const cos = Math.cos((tilt * Math.PI) / 180);
  const turnSin = Math.sin((turn * Math.PI) / 180);
  const turnCos = Math.cos((turn * Math.PI) / 180);
  const seen = (px: number, py: number, pz: number) => {
    const side = px * turnCos - py * turnSin;
    const away = px * turnSin + py * turnCos;
    const near = far / (far + away * cos - pz * sin);
    return { side, up: away * sin + pz * cos, near };
  };
  return {
    at(px, py, pz = 0) {
      const { side, up, near } = seen(px, py, pz);
      return [x + side * unit * near, y - up * unit * near];
    },
    scale: (px, py) => seen(px, py, 0).near * unit,
    flat: sin,
  };
}

/** A rectangle on the table, between two corners. */
export const patch = (
  on: Stage,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  z = 0,
  round = 0,
) => polygon([on.at(x0, y0, z), on.at(x1, y0, z), on.at(x1, y1, z), on.at(x0, y1, z)], round);

/** Lays flat parts on the table. 100 units of the parts become `size` table units. */
export function laid(
  on: Stage,
  [x, y, z = 0]: readonly [x: number, y: number, z?: number],
  size: number,
  turn: number,
  ...children: Svg[]
): Svg {
  const step = 0.05;
  const [left, middle, right] = [on.at(x - step, y, z), on.at(x, y, z), on.at(x + step, y, z)];
  const [near, far] = [on.at(x, y - step, z), on.at(x, y + step, z)];
  const unit = size / 100 / (2 * step);
  const across = [(right[0] - left[0]) * unit, (right[1] - left[1]) * unit];
  const down = [(near[0] - far[0]) * unit, (near[1] - far[1]) * unit];
  const matrix = [...across, ...down, ...middle].map((value) => value.toFixed(4)).join(" ");
  return group({ transform: `matrix(${matrix}) rotate(${turn})` }, ...children);
}

/** A solid block on the table with rounded edges. Draw blocks further away first. */
export const block = (
  on: Stage,
  [x0, y0, x1, y1]: readonly [number, number, number, number],
  heights: readonly [number, number],
  colour: Tone | ToneName,
  soften?: number,
): Svg =>
  prism(
    on,
    [
      [x0, y0],
      [x1, y0],
      [x1, y1],
      [x0, y1],
    ],
    heights,
    colour,
    soften,
  );

/**
 * A solid with vertical sides over any outline. List the corners anticlockwise as seen from above.
 */
export function prism(
  on: Stage,
  corners: readonly Point[],
  [z0, z1]: readonly [number, number],
  colour: Tone | ToneName,
  soften = 0.06,
): Svg {
  const { light, base, deep } = toneOf(colour);
  const edge = soften * on.scale(...corners[0]!) * 2;
  const face = (points: Point[], paint: string) =>
    group({}, fill(polygon(points), paint), stroke(polygon(points), paint, edge));
  const sides = corners.map(([ax, ay], i) => {
    const [bx, by] = corners[(i + 1) % corners.length]!;
    const points = [on.at(ax, ay, z0), on.at(bx, by, z0), on.at(bx, by, z1), on.at(ax, ay, z1)];
    const [a, b] = [points[0]!, points[1]!];
    if (b[0] <= a[0] + 0.01) return "";
    const towardsLamp = Math.max(-1, Math.min(1, ((b[1] - a[1]) / (b[0] - a[0])) * 1.6));
    const lit = mix(mix(base, deep, 0.55), towardsLamp > 0 ? base : deep, Math.abs(towardsLamp));
    return face(points, linear([lit, mix(lit, deep, 0.45)], 90));
  });
  const top = corners.map(([x, y]) => on.at(x, y, z1));
  return group({}, ...sides, face(top, linear([light, base], 50)));
}

/** A flat round piece on the table, such as a checker, coin or stone. */
export function disc(
  on: Stage,
  x: number,
  y: number,
  r: number,
  height: number,
  colour: Tone | ToneName,
  z = 0,
): Svg {
  const { light, base, deep } = toneOf(colour);
  const [cx, bottom] = on.at(x, y, z);
  const top = on.at(x, y, z + height)[1];
  const rx = r * on.scale(x, y);
  const ry = rx * on.flat;
  const side = `M${cx - rx} ${top}V${bottom}A${rx} ${ry} 0 0 0 ${cx + rx} ${bottom}V${top}z`;
  const face = (scale: number, paint: string) =>
    fill(
      `M${cx - rx * scale} ${top}a${rx * scale} ${ry * scale} 0 1 0 ${2 * rx * scale} 0a${rx * scale} ${ry * scale} 0 1 0 ${-2 * rx * scale} 0z`,
      paint,
    );
  return group(
    {},
    fill(side, linear([base, deep], 0)),
    face(1, linear([light, base], 50)),
    face(0.72, linear([base, light], 50)),
    face(0.62, linear([light, base], 50)),
  );
}
