import { box } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import { group, type Point } from "../../../kit/svg";
import { goal, lesson, piece, plate } from "./lesson";

const at = (x: number, y: number): Point => [360 + x * 48, 180 + y * 48];
const square = (half: number) => box(360 - half * 48, 180 - half * 48, half * 96, half * 96);

export default lesson("morris", {
  // Three red men on one line are a mill.
  learn: group(
    {},
    plate(190, 10, 340, 336, "oak"),
    stroke(
      `${square(3)}${square(2)}${square(1)}M360 36V132M360 228V324M216 180H312M408 180H504`,
      "#7c4a2c",
      6,
    ),
    stroke("M216 36H504", "#fff3c0", 12),
    goal(...at(-3, -3), 25),
    goal(...at(0, -3), 25),
    goal(...at(3, -3), 25),
    piece(...at(-3, -3), 21, "ruby"),
    piece(...at(0, -3), 21, "ruby"),
    piece(...at(3, -3), 21, "ruby"),
    piece(...at(2, 2), 21, "ruby"),
    piece(...at(-2, 0), 21, "ebony"),
    piece(...at(1, 0), 21, "ebony"),
    piece(...at(0, 1), 21, "ebony"),
    piece(...at(-3, 3), 21, "ebony"),
  ),
});
