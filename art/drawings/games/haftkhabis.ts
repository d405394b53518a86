import { cardBack, cardFace } from "../../kit/cards";
import { lifted, polish, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** The special card: horns, a raised eyebrow and a grin. */
const imp = group(
  {},
  polish(
    7,
    fill(
      "M-66-96C-104-104-112-140-96-168C-88-142-66-132-34-132zM66-96C104-104 112-140 96-168C88-142 66-132 34-132z",
      skin("ruby"),
    ),
  ),
  sculpt(6, fill(box(-92, -130, 184, 262, 26), linear(["#fff8e8", "#f0dcb6"], 65))),
  fill(box(-76, -114, 152, 230, 16), linear(["#ff8d84", "#d3324a", "#8d1a38"], 65)),
  stroke("M-58-52L-16-34M58-52L16-34", "#3a0d20", 13),
  fill(oval(-33, -12, 20, 22) + oval(33, -12, 20, 22), "#fffdf2"),
  fill(oval(-27, -9, 9.5, 11) + oval(27, -9, 9.5, 11), "#2a0d20"),
  fill(oval(-30, -13, 3.4) + oval(24, -13, 3.4), "#fff"),
  fill("M-52 34C-20 56 24 54 56 24C52 78-34 92-52 34z", "#5a1028"),
  fill("M-50 36C-20 56 24 54 54 28L46 46C20 62-18 62-43 52z", "#fff8ec"),
);

export default gameSet({
  id: "haftkhabis",
  loading: 3,
  ground: "plum",
  motif: group(
    {},
    lifted(8, place(-104, 40, { turn: -24, scale: 1.62 }, cardFace("spades"))),
    lifted(8, place(104, 40, { turn: 24, scale: 1.62 }, cardFace("clubs"))),
    lifted(10, place(0, 30, { scale: 1.34 }, imp)),
  ),
  loose: [
    place(0, 0, { scale: 0.7 }, cardBack("ruby")),
    place(0, 0, { scale: 0.7 }, cardBack("night")),
    place(0, 10, { scale: 0.45 }, imp),
  ],
});
