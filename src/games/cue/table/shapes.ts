/*
 * Draws small rings, discs, lines and dashed lines on a `Graphics` that the caller passes in.
 * Curves are built from a fixed, small number of straight sides, and dashes are a series of calls
 * to `strokeLine`. Each call sets its own style first, so callers needn't set one.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Place } from "./units";

type Graphics = Engine.GameObjects.Graphics;

/**
 * The engine draws circles with hundreds of segments, again in each frame. These are small and need
 * fewer.
 */
const SIDES = 28;
const DISC_SIDES = 14;

/** Draws a ring, or the `part` of it (0 to 1) that starts at the top and runs clockwise. */
export function strokeRing(
  graphics: Graphics,
  [x, y]: Place,
  radius: number,
  width: number,
  color: number,
  alpha: number,
  part = 1,
): void {
  graphics.lineStyle(width, color, alpha).beginPath();
  // A quarter ring gets 7 sides and ends at `x + radius`, level with the centre. At least one side
  // is kept, because a `part` of 0 would otherwise divide by zero below.
  const sides = Math.max(1, Math.ceil(SIDES * part));
  for (let side = 0; side <= sides; side += 1) {
    const angle = (side / sides) * part * 2 * Math.PI;
    const [atX, atY] = [x + radius * Math.sin(angle), y - radius * Math.cos(angle)];
    if (side === 0) graphics.moveTo(atX, atY);
    else graphics.lineTo(atX, atY);
  }
  if (part === 1) graphics.closePath();
  graphics.strokePath();
}

export function fillDisc(
  graphics: Graphics,
  [x, y]: Place,
  radius: number,
  color: number,
  alpha: number,
): void {
  graphics.fillStyle(color, alpha);
  // Neighbouring triangles share a corner, so the 14 of them fill the disc without gaps.
  const corner = (side: number): Place => {
    const angle = (side / DISC_SIDES) * 2 * Math.PI;
    return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)];
  };
  for (let side = 0; side < DISC_SIDES; side += 1) {
    graphics.fillTriangle(x, y, ...corner(side), ...corner(side + 1));
  }
}

export function strokeLine(
  graphics: Graphics,
  from: Place,
  to: Place,
  width: number,
  color: number,
  alpha: number,
): void {
  graphics.lineStyle(width, color, alpha).lineBetween(...from, ...to);
}

export function strokeDashes(
  graphics: Graphics,
  from: Place,
  to: Place,
  width: number,
  color: number,
  alpha: number,
  [on, off]: readonly [on: number, off: number],
): void {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
  const length = Math.hypot(dx, dy);
  const at = (way: number): Place => [from[0] + (dx * way) / length, from[1] + (dy * way) / length];
  // `on + off` must be above 0, or the loop never ends. A length of 25 with 6 on and 4 off gives
  // 0–6, 10–16 and 20–25, the last one cut at the end. With a length of 0 the loop doesn't run, so
  // `at` never divides by zero.
  for (let way = 0; way < length; way += on + off) {
    strokeLine(graphics, at(way), at(Math.min(length, way + on)), width, color, alpha);
  }
}
