import { SYMBOLS } from "../../../../src/games/memorymatch/symbols";
import { raised } from "../../../kit/flat";
import { box, oval, star } from "../../../kit/outline";
import { fill, linear, stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { goal, lesson } from "./lesson";

const CARD = box(-62, -66, 124, 132, 20);
const ENAMEL = { light: "#6f9af0", base: "#3a63c2", deep: "#1a3273" };
const FLOWER = SYMBOLS[3]!;

const closed = (x: number, y: number): Svg =>
  place(
    x,
    y,
    {},
    raised(CARD, ENAMEL, 7),
    stroke(box(-50, -54, 100, 108, 12), "#ffe0a0", 3, { opacity: 0.6 }),
    place(0, 0, { turn: 45 }, fill(star(0, 0, 30, 11, 4), "#c08f3c")),
    fill(star(0, 0, 38, 13, 4), "#ffe0a0"),
    fill(oval(0, 0, 6), ENAMEL.base),
  );
const open = (x: number, y: number): Svg =>
  group(
    {},
    goal(x, y, 80),
    place(
      x,
      y,
      {},
      raised(CARD, "ivory", 7),
      stroke(box(-59, -63, 118, 126, 17), "#e0454f", 6),
      place(
        0,
        0,
        { scale: 1.25 },
        fill(FLOWER.outline, linear([...FLOWER.tones], 90)),
        fill(FLOWER.accent, "#f6f8ff"),
      ),
    ),
  );

export default lesson("memorymatch", {
  // Two open cards show the same flower. The others are face down.
  learn: group(
    {},
    closed(138, 98),
    open(286, 98),
    closed(434, 98),
    closed(582, 98),
    closed(138, 258),
    closed(286, 258),
    closed(434, 258),
    open(582, 258),
  ),
});
