import { box, oval } from "../../../kit/outline";
import { fill, stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { stone } from "../../pieces/discs";
import { goal, lesson, plate } from "./lesson";

const at = (x: number, y: number): Point => [360 + x * 48, 180 + y * 48];
const points = [1, 2, 3].flatMap((half) =>
  [-half, 0, half].flatMap((x) => [-half, 0, half].filter((y) => x || y).map((y) => at(x, y))),
);
const square = (half: number) => box(360 - half * 48, 180 - half * 48, half * 96, half * 96);

export default lesson("morris", {
  // Three white pieces on one line form a mill.
  learn: group(
    {},
    plate(190, 10, 340, 336, { light: "#a8693c", base: "#7a4a28", deep: "#3f2513" }),
    stroke(
      `${square(3)}${square(2)}${square(1)}M360 36V132M360 228V324M216 180H312M408 180H504`,
      "#e3cfa5",
      5,
    ),
    fill(points.map(([x, y]) => oval(x, y, 11)).join(""), "#6d4023"),
    stroke(points.map(([x, y]) => oval(x, y, 11)).join(""), "#e3cfa5", 2.5, { opacity: 0.7 }),
    fill(points.map(([x, y]) => oval(x, y, 5)).join(""), "#e3cfa5"),
    stroke("M216 36H504", "#fff3c0", 12),
    goal(...at(-3, -3), 25),
    goal(...at(0, -3), 25),
    goal(...at(3, -3), 25),
    stone(at(-3, -3), 22, "white", true),
    stone(at(0, -3), 22, "white", true),
    stone(at(3, -3), 22, "white", true),
    stone(at(2, 2), 22, "white", true),
    stone(at(-2, 0), 22, "black", true),
    stone(at(1, 0), 22, "black", true),
    stone(at(0, 1), 22, "black", true),
  ),
});
