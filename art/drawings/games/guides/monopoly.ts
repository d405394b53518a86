import { box, oval, polygon } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { seats } from "../../pieces/set";
import { arrow, goal, lesson } from "./lesson";

/** The marks of deeds on the board, in each owner's colour and shape. */
const owners = {
  red: oval(0, 0, 25),
  blue: polygon([
    [0, -31],
    [31, 0],
    [0, 31],
    [-31, 0],
  ]),
} as const;

/** A street of the board with the colour band of its district. */
const deed = (x: number, y: number, owner: keyof typeof owners): Svg => {
  const { light, base, deep } = seats[owner];
  const shape = box(-62, -88, 124, 176, 14);
  return place(
    x,
    y,
    {},
    place(0, 7, {}, fill(shape, "#060a1c", { opacity: 0.5 })),
    fill(shape, linear([base, deep], 90)),
    fill("M-62-40V-74q0-14 14-14H48q14 0 14 14V-40z", "#e8d23a"),
    stroke("M-62-40H62", "#020307", 3, { opacity: 0.4 }),
    stroke(shape, light, 4),
    place(0, 25, {}, fill(owners[owner], "#f6f8ff")),
  );
};

export default lesson("monopoly", {
  // Red owns two deeds of a district. A third one, from blue, completes it.
  learn: group(
    {},
    deed(110, 180, "red"),
    deed(252, 180, "red"),
    goal(394, 180, 74),
    arrow([532, 180], [420, 180]),
    deed(606, 180, "blue"),
  ),
});
