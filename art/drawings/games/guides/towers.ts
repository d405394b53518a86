import { SIDES } from "../../../../src/games/towers/table/sides";
import { shade } from "../../../kit/flat";
import { oval, polygon, regular } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point, place, type Svg } from "../../../kit/svg";
import { arrow, goal, lesson } from "./lesson";

/** A section of the board, along coral's upper edge. */
const R = 62;
const at = (column: number, row: number): Point => [
  66 + (column + (row % 2) / 2) * R * Math.sqrt(3),
  100 + row * R * 1.5,
];
const places = [0, 1, 2, 3].flatMap((row) =>
  [-1, 0, 1, 2, 3, 4, 5, 6].map((column) => at(column, row)),
);
const tiles = (size: number, lower = 0): string =>
  places.map(([x, y]) => regular(x, y + lower, R * size, 6)).join("");

/** A disc for teal, a diamond for coral. */
const sign = (seat: 0 | 1, x: number, y: number, r: number): Svg =>
  fill(
    seat === 0
      ? oval(x, y, r)
      : polygon([
          [x, y - 1.25 * r],
          [x + 1.25 * r, y],
          [x, y + 1.25 * r],
          [x - 1.25 * r, y],
        ]),
    SIDES[seat].dark,
  );

const tower = ([x, y]: Point, floors: number, seat: 0 | 1): Svg => {
  const { color, dark, light } = SIDES[seat];
  return place(
    x,
    y + 7,
    {},
    shade(6, 10, 56, 42, 0.8),
    ...Array.from({ length: floors }, (_, floor) => {
      const r = [47, 37][floor]!;
      const low = -13 * floor;
      const top = regular(0, low - 13, r, 6);
      return group(
        {},
        fill(regular(0, low, r, 6), dark),
        fill(`M${-r * 0.866} ${low - 13 - r / 2}h${r * 1.732}v13h${-r * 1.732}z`, dark),
        fill(top, linear([light, [0.45, color], color], 45)),
        stroke(top, light, 1.7),
      );
    }),
    sign(seat, 0, -13 * floors, 10),
  );
};

export default lesson("towers", {
  // A tower with two floors, and the free cell next to it where the next tower can stand.
  learn: group(
    {},
    fill("M0 0H720V360H0z", "#161b33"),
    fill("M0 0H720V74H0z", linear([SIDES[1].color, SIDES[1].dark], 90)),
    fill("M0 0H720V5H0z", "#d7b978"),
    ...places
      .filter(([, y]) => y === at(0, 0)[1])
      .map(([x]) => sign(1, x + (R * Math.sqrt(3)) / 2, 34, 8)),
    fill(tiles(1.05), "#12172c"),
    fill(tiles(0.95), "#3d4a7c"),
    fill(tiles(0.9, 2), "#27315a"),
    tower(at(4, 0), 1, 1),
    tower(at(1, 1), 1, 0),
    tower(at(2, 1), 2, 0),
    goal(...at(3, 1), 40),
    arrow([at(2, 1)[0] + 20, at(2, 1)[1] - 44], [at(3, 1)[0] - 10, at(3, 1)[1] - 26], 22),
  ),
});
