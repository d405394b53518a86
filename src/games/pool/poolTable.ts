import { cueTable } from "../cue/cueTable";
import { type BallPosition, placementLegal } from "../cue/tablePhysics";

/** Balls 1 to 7 are solids, 8 is the eight, 9 to 15 are stripes. */
export const poolTable = cueTable({
  radius: 900,
  pocketRadius: 1590,
  maxId: 15,
  corner: { from: 2390, to: 1530, back: 620 },
  middle: { from: 1960, to: 1280, back: 650 },
});

/** For the break, the cue ball must be placed below this line. */
export const headStringY = 54000;

export function poolPlacementLegal(
  balls: readonly BallPosition[],
  behindHead: boolean,
  x: number,
  y: number,
): boolean {
  return (!behindHead || y > headStringY) && placementLegal(poolTable, balls, x, y);
}
