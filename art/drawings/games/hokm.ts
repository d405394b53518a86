import { cardFace, fan } from "../../kit/cards";
import { lifted, polish } from "../../kit/light";
import { oval, polygon } from "../../kit/outline";
import { fill, linear, skin } from "../../kit/paint";
import { gem } from "../../kit/pieces";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** The crown of the hakem, who chooses the trump suit. */
export const crown = group(
  {},
  polish(
    6,
    fill(
      polygon(
        [
          [-78, 46],
          [-92, -42],
          [-46, -4],
          [0, -66],
          [46, -4],
          [92, -42],
          [78, 46],
        ],
        10,
      ),
      skin("brass", 80),
    ),
    fill(oval(-92, -48, 13) + oval(0, -74, 14) + oval(92, -48, 13), skin("brass")),
  ),
  polish(
    4,
    fill(
      polygon(
        [
          [-80, 30],
          [80, 30],
          [76, 58],
          [-76, 58],
        ],
        8,
      ),
      linear(["#ffe9b0", "#c07f2c"], 90),
    ),
  ),
  place(0, 10, { scale: 0.36 }, gem("ruby")),
  place(-46, 20, { scale: 0.24 }, gem("jade")),
  place(46, 20, { scale: 0.24 }, gem("jade")),
);

export default gameSet({
  id: "hokm",
  loading: 3,
  ground: "ruby",
  motif: group(
    {},
    place(
      0,
      52,
      { scale: 1.62 },
      fan(
        [
          lifted(4, cardFace("clubs")),
          lifted(4, cardFace("hearts")),
          lifted(4, cardFace("spades")),
        ],
        25,
        150,
      ),
    ),
    lifted(8, place(0, -132, { scale: 0.92 }, crown)),
  ),
  loose: [
    place(0, 0, { scale: 0.7 }, cardFace("spades")),
    place(0, 0, { scale: 0.7 }, cardFace("hearts")),
    place(0, 0, { scale: 0.6 }, crown),
  ],
});
