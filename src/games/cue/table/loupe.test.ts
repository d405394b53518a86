import { expect, it } from "vitest";
import { snookerTable } from "../../snooker/snookerTable";
import { aimOf, type BallPosition } from "../tablePhysics";
import { onBoard } from "./aids";
import { aimGuide } from "./aimGuide";
import { type Loupe, showLoupe } from "./loupe";
import type { Place } from "./units";

/** Board pixels per screen pixel on the smallest phone. */
const SCALE = 4.2;
const FINGERTIP = 10 * SCALE;

/**
 * Shows the magnifier for a finger that aims, and returns a function that tells whether it covers a
 * point.
 */
function windowFor(cue: Place, guide: ReturnType<typeof aimGuide>, finger: Place) {
  let lies: number[] = [];
  const part: object = new Proxy(
    {},
    {
      get: (_, name) => (viewport: number, y: number, width: number, height: number) => {
        if (name === "setViewport") lies = [viewport, y, width, height];
        return part;
      },
    },
  );
  const loupe = { camera: part, fine: part, frame: part, at: null } as Loupe;
  const { hit } = guide;
  showLoupe(loupe, {
    table: snookerTable,
    scale: SCALE,
    cue,
    guide: { ...guide, hit: hit! },
    finger,
  });
  const [x, y, width, height] = lies as [number, number, number, number];
  return ([atX, atY]: Place, by = 0) =>
    atX > x - by && atX < x + width + by && atY > y - by && atY < y + height + by;
}

it("the magnifier is placed beside the aiming line and the hand", () => {
  const places: Place[] = [6000, 18000, 30000].flatMap((x) =>
    [8000, 27000, 46000, 65000].map((y): Place => [x, y]),
  );
  const covered: unknown[] = [];
  let looked = 0;
  for (const cue of places) {
    for (const [x, y] of places.filter((place) => place !== cue)) {
      const [dx, dy] = [x - cue[0], y - cue[1]];
      const aside = 1000 / Math.hypot(dx, dy);
      const balls: BallPosition[] = [[1, x, y]];
      const guide = aimGuide(snookerTable, balls, cue, aimOf(dx - dy * aside, dy + dx * aside), []);
      if (!guide.hit) continue;
      const [from, to] = [onBoard(cue), onBoard(guide.end)];
      for (const finger of places.map(onBoard)) {
        looked += 1;
        const isIn = windowFor(cue, guide, finger);
        const line = Array.from({ length: 101 }, (_, part): Place => {
          const along = part / 100;
          return [from[0] + (to[0] - from[0]) * along, from[1] + (to[1] - from[1]) * along];
        });
        const hand = Array.from(
          { length: 40 },
          (_, part): Place => [finger[0], finger[1] + part * 40],
        );
        const isCovered = line.some((at) => isIn(at)) || hand.some((at) => isIn(at, FINGERTIP));
        if (isCovered) covered.push([cue, [x, y], finger]);
      }
    }
  }
  expect(looked).toBeGreaterThan(1000);
  expect(covered).toEqual([]);
});
