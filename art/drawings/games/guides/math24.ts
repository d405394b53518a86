import type { WriteDigit } from "../../../kit/digits";
import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import { group, place, type Svg } from "../../../kit/svg";
import { arrow, lesson } from "./lesson";

type Card = (x: number, y: number, digits: readonly number[], isGoal?: boolean) => Svg;

const cardsIn =
  (write: WriteDigit): Card =>
  (x, y, digits, isGoal = false) =>
    place(
      x,
      y,
      {},
      raised(box(-38, -42, 76, 84, 14), isGoal ? "amber" : "ivory", 6),
      ...digits.map((value, i) =>
        place(
          (i - (digits.length - 1) / 2) * 28,
          0,
          { scale: digits.length > 1 ? 0.42 : 0.54 },
          write(value, "#1d2f63"),
        ),
      ),
    );
const sign = (x: number, y: number, d: string): Svg => place(x, y, {}, stroke(d, "#ffe29a", 8));
const TIMES = "M-11-11L11 11M11-11L-11 11";
const MINUS = "M-13 0H13";
const EQUALS = "M-13-7H13M-13 7H13";

export default lesson("math24", {
  // The four numbers on the right are combined line by line: 8 × 3 = 24, 5 − 4 = 1, 24 × 1 = 24.
  learn: (write) => {
    const card = cardsIn(write);
    return group(
      {},
      card(548, 130, [8]),
      card(644, 130, [3]),
      card(548, 230, [5]),
      card(644, 230, [4]),
      arrow([488, 180], [432, 180]),
      ...(
        [
          { y: 76, from: [[8], [3]], by: TIMES, to: [2, 4] },
          { y: 176, from: [[5], [4]], by: MINUS, to: [1] },
          { y: 276, from: [[2, 4], [1]], by: TIMES, to: [2, 4] },
        ] as const
      ).map(({ y, from, by, to }) =>
        group(
          {},
          card(92, y, from[0]),
          sign(156, y, by),
          card(220, y, from[1]),
          sign(284, y, EQUALS),
          card(348, y, to, y === 276),
        ),
      ),
    );
  },
});
