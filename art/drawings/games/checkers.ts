/*
 * Sets a three by three corner of a board in a tilted view, with a crowned stack of two discs in
 * the middle. Blocks, discs and the crown's position go through one shared stage, so changing its
 * tilt or unit moves them together. The crown itself is a flat shape placed at the point the stage
 * returns.
 */
import { ground, lifted, polish } from "../../kit/light";
import { polygon } from "../../kit/outline";
import { fill, skin } from "../../kit/paint";
import { counter } from "../../kit/pieces";
import { block, disc, stage } from "../../kit/stage";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

const on = stage({ y: 66, unit: 96, tilt: 40, turn: 45, far: 11 });
/**
 * Coordinates name the centre of a square and run from high to low, so the block at -1, -1 is
 * painted last, over its neighbours. Corners and centre have an even sum and are walnut, which
 * puts every disc on a walnut square.
 */
const squares = [1, 0, -1].flatMap((y) =>
  [1, 0, -1].map((x) =>
    block(
      on,
      [x - 0.5, y - 0.5, x + 0.5, y + 0.5],
      [-0.28, 0],
      (x + y) % 2 ? "ivory" : "walnut",
      0.02,
    ),
  ),
);
/**
 * The second disc starts at 0.5 and is 0.46 high, so the stack ends at 0.96 and this point lies
 * just above it.
 */
const [kingX, kingY] = on.at(0, 0, 1.02);

/**
 * The crown's foot is at 38 × 1.5 = 57 below its origin, so raising the origin by 62 leaves the
 * foot 5 above the anchor point.
 */
export default gameSet({
  id: "checkers",
  loading: 3,
  ground: "jade",
  motif: group(
    {},
    lifted(10, ...squares),
    disc(on, 1, 1, 0.42, 0.3, "ivory"),
    disc(on, 1, -1, 0.42, 0.3, "ivory"),
    disc(on, -1, 1, 0.42, 0.3, "ivory"),
    ground(kingX, on.at(0, 0)[1] + 10, 150, 74),
    disc(on, 0, 0, 0.86, 0.46, "ruby"),
    disc(on, 0, 0, 0.86, 0.46, "ruby", 0.5),
    place(
      kingX,
      kingY - 62,
      { scale: 1.5 },
      polish(
        5,
        fill(
          polygon(
            [
              [-56, 38],
              [-66, -26],
              [-32, 2],
              [0, -48],
              [32, 2],
              [66, -26],
              [56, 38],
            ],
            9,
          ),
          skin("brass", 80),
        ),
      ),
    ),
  ),
  loose: [counter("ruby"), counter("ivory"), counter("ebony")],
});
