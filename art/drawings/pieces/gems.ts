/** The cut gems of match-3, about 60 wide, centred on 0,0. */
import { facetsOf, GEMS, topOf } from "../../../src/games/match3/gems";
import { polygon } from "../../kit/outline";
import { fill, linear, stroke } from "../../kit/paint";
import { group, type Point, place, type Svg } from "../../kit/svg";

const KINDS = { diamond: 0, hexagon: 1, triangle: 2, octagon: 3, pentagon: 4, star: 5 };

export function cutGem(kind: number | keyof typeof KINDS): Svg {
  const gem = GEMS[typeof kind === "number" ? kind : KINDS[kind]]!;
  const path = (corners: readonly { x: number; y: number }[], round = 0) =>
    polygon(
      corners.map(({ x, y }): Point => [x, y]),
      round,
    );
  const body = path(gem.corners, 3);
  return group(
    {},
    place(0, 4, {}, fill(body, gem.dark)),
    fill(body, gem.color),
    ...facetsOf(gem).map(({ corners, light }) =>
      fill(path(corners), light > 0 ? "#fff" : "#080a20", { opacity: Math.abs(light) / 2.2 }),
    ),
    fill(path(topOf(gem)), linear([gem.light, [0.6, gem.color]], 45)),
    stroke(path(topOf(gem)), "#fff", 1.2, { opacity: 0.4 }),
  );
}
