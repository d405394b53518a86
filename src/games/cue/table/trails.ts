/*
 * Draws a tapering streak behind each fast ball, after dropping outdated places from the shared
 * `trails` map itself.
 */
import type { Engine } from "@/runtime/engine/engine";

/** Recent positions by ball id, in board pixels. */
export type Trails = Map<number, Trail>;

interface Trail {
  color: number;
  places: { x: number; y: number; time: number }[];
}

const TRAIL_MS = 64;

/** Only fast balls have a visible trail. */
export function paintTrails(
  graphics: Engine.GameObjects.Graphics,
  trails: Trails,
  diameter: number,
  now: number,
): void {
  graphics.clear();
  for (const { color, places } of trails.values()) {
    // Two places stay however old they are.
    while (places.length > 2 && now - places[0]!.time > TRAIL_MS) places.shift();
    const [oldest, newest] = [places[0], places.at(-1)];
    if (!oldest || !newest) continue;
    // With a diameter of 20 px, a ball needs 18 px between its oldest and newest place. A single
    // place gives 0 and stops here, so the division below never meets zero.
    if (Math.hypot(newest.x - oldest.x, newest.y - oldest.y) < 0.9 * diameter) continue;
    for (let index = 1; index < places.length; index += 1) {
      const [from, to] = [places[index - 1]!, places[index]!];
      const part = index / (places.length - 1);
      graphics
        .lineStyle(diameter * (0.22 + 0.55 * part), color, 0.26 * part)
        .lineBetween(from.x, from.y, to.x, to.y);
    }
  }
}
