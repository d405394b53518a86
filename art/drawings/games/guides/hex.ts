import { bead } from "../../../kit/flat";
import { regular } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { seats } from "../../pieces/set";
import { goal, lesson } from "./lesson";

/** A section of the board. Each column is half a cell lower than the one before. */
const R = 46;
const ROW_PITCH = R * Math.sqrt(3);
const at = (column: number, row: number): Point => [
  50 + column * R * 1.5,
  -173 + (row + column / 2) * ROW_PITCH,
];
const hexagon = ([x, y]: Point, r: number): string => regular(x, y, r, 6, 0, 0.5);

const places = Array.from({ length: 12 }, (_, column) =>
  Array.from({ length: 8 }, (_, row) => at(column - 1, row)),
)
  .flat()
  .filter(([, y]) => y > -R && y < 360 + R);
const rail = Array.from({ length: 11 }, (_, column) => {
  const [x, y] = at(column, 0);
  const top = y - ROW_PITCH / 2 - 3;
  return `${column ? "L" : "M"}${x - R / 2} ${top}H${x + R / 2 + 2}`;
}).join("");

export default lesson("hex", {
  // A chain of red stones starts at the red edge; one more cell extends it.
  learn: group(
    {},
    fill("M0 0H720V360H0z", linear(["#39456a", "#202946"], 90)),
    stroke(rail, seats.red.deep, 20, { transform: "translate(0 3)" }),
    stroke(rail, seats.red.base, 17),
    stroke(rail, seats.red.light, 3, { transform: "translate(0 -4)" }),
    fill(places.map((place) => hexagon(place, R - 2)).join(""), "#7382b6"),
    fill(places.map((place) => hexagon(place, R - 6)).join(""), "#1a2340"),
    ...[at(6, 0), at(6, 1), at(5, 2), at(4, 3)].map((place) => bead(...place, 29, seats.red)),
    ...[at(7, 0), at(5, 1), at(5, 3), at(4, 2)].map((place) => bead(...place, 29, seats.blue)),
    goal(...at(3, 4), 28),
  ),
});
