import { type BallPosition, type CueTableSpec, placementLegal } from "../cue/approach";

/** The pool table. Of the balls, 1 to 7 are solids, 8 is the eight, 9 to 15 are stripes. */
export const poolTable: CueTableSpec = {
  width: 36000,
  height: 72000,
  radius: 900,
  pocketRadius: 1590,
  maxId: 15,
  pockets: [
    [0, 0],
    [36000, 0],
    [36000, 36000],
    [36000, 72000],
    [0, 72000],
    [0, 36000],
  ],
  cushions: [
    [-620, 1530, 0, 2390],
    [0, 2390, 0, 34040],
    [0, 34040, -650, 34720],
    [-650, 37280, 0, 37960],
    [0, 37960, 0, 69610],
    [0, 69610, -620, 70470],
    [1530, 72620, 2390, 72000],
    [2390, 72000, 33610, 72000],
    [33610, 72000, 34470, 72620],
    [36620, 70470, 36000, 69610],
    [36000, 69610, 36000, 37960],
    [36000, 37960, 36650, 37280],
    [36650, 34720, 36000, 34040],
    [36000, 34040, 36000, 2390],
    [36000, 2390, 36620, 1530],
    [34470, -620, 33610, 0],
    [33610, 0, 2390, 0],
    [2390, 0, 1530, -620],
  ],
};

/** The white breaks from beyond this line. */
export const headStringY = 54000;

export function poolPlacementLegal(
  balls: readonly BallPosition[],
  behindHead: boolean,
  x: number,
  y: number,
): boolean {
  return (!behindHead || y > headStringY) && placementLegal(poolTable, balls, x, y);
}
