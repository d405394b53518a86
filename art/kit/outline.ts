/** Functions that return the `d` of a path. Fill them with `fill` from `paint`. */
import { n, type Point } from "./svg";

/** A rectangle with round corners. */
export function box(x: number, y: number, width: number, height: number, round = 0): string {
  const r = Math.min(round, width / 2, height / 2);
  if (r <= 0) return `M${n(x)} ${n(y)}h${n(width)}v${n(height)}h${n(-width)}z`;
  const arc = (dx: number, dy: number) => `a${n(r)} ${n(r)} 0 0 1 ${n(dx)} ${n(dy)}`;
  return (
    `M${n(x + r)} ${n(y)}h${n(width - 2 * r)}${arc(r, r)}v${n(height - 2 * r)}${arc(-r, r)}` +
    `h${n(2 * r - width)}${arc(-r, -r)}v${n(2 * r - height)}${arc(r, -r)}z`
  );
}

/** A circle, or an ellipse if there is a second radius. */
export const oval = (x: number, y: number, rx: number, ry = rx): string =>
  `M${n(x - rx)} ${n(y)}a${n(rx)} ${n(ry)} 0 1 0 ${n(2 * rx)} 0a${n(rx)} ${n(ry)} 0 1 0 ${n(-2 * rx)} 0z`;

/** A ring: fill it with `"fill-rule": "evenodd"`. */
export const ring = (x: number, y: number, outer: number, inner: number): string =>
  oval(x, y, outer) + oval(x, y, inner);

/** A polygon whose corners are rounded by up to `round`. */
export function polygon(points: readonly Point[], round = 0): string {
  const corners = points.map((corner, index) => {
    const before = points[(index + points.length - 1) % points.length]!;
    const after = points[(index + 1) % points.length]!;
    return [towards(corner, before, round), corner, towards(corner, after, round)] as const;
  });
  return `${corners
    .map(
      ([from, corner, to], index) =>
        `${index ? "L" : "M"}${at(from)}${round ? `Q${at(corner)} ${at(to)}` : ""}`,
    )
    .join("")}z`;
}

/** A closed curve through all points, for hills, leaves, hair or clouds. */
export function blob(points: readonly Point[], tension = 0.5): string {
  const get = (index: number) => points[(index + points.length) % points.length]!;
  const curves = points.map((_, i) => curve(get(i - 1), get(i), get(i + 1), get(i + 2), tension));
  return `M${at(get(0))}${curves.join("")}z`;
}

/** An open curve through all points, for ropes, roads or smiles. Use `stroke`, not `fill`. */
export function line(points: readonly Point[], tension = 0.5): string {
  const get = (index: number) => points[Math.max(0, Math.min(points.length - 1, index))]!;
  const curves = points
    .slice(1)
    .map((_, i) => curve(get(i - 1), get(i), get(i + 1), get(i + 2), tension));
  return `M${at(get(0))}${curves.join("")}`;
}

/** A star. With `inner` close to `outer`, a flower or a cog. */
export function star(x: number, y: number, outer: number, inner: number, tips = 5, round = 0) {
  return polygon(
    Array.from({ length: tips * 2 }, (_, i) => onCircle(x, y, i % 2 ? inner : outer, i / tips / 2)),
    round,
  );
}

/**
 * A regular polygon that stands on a side if `corners` is even, otherwise with a corner at the top.
 */
export const regular = (x: number, y: number, r: number, corners: number, round = 0, turn = 0) =>
  polygon(
    Array.from({ length: corners }, (_, i) => onCircle(x, y, r, (i + turn) / corners)),
    round,
  );

/** A point on a circle; `share` of a full turn clockwise from the top. */
export const onCircle = (x: number, y: number, r: number, share: number): Point => [
  x + r * Math.sin(share * 2 * Math.PI),
  y - r * Math.cos(share * 2 * Math.PI),
];

const at = ([x, y]: Point) => `${n(x)} ${n(y)}`;

function towards([x, y]: Point, [toX, toY]: Point, distance: number): Point {
  const length = Math.hypot(toX - x, toY - y) || 1;
  const share = Math.min(distance / length, 0.5);
  return [x + (toX - x) * share, y + (toY - y) * share];
}

function curve(before: Point, from: Point, to: Point, after: Point, tension: number): string {
  const pull = tension / 3;
  const a: Point = [from[0] + (to[0] - before[0]) * pull, from[1] + (to[1] - before[1]) * pull];
  const b: Point = [to[0] - (after[0] - from[0]) * pull, to[1] - (after[1] - from[1]) * pull];
  return `C${at(a)} ${at(b)} ${at(to)}`;
}
