import { digit } from "../../../kit/digits";
import { raised } from "../../../kit/flat";
import { box } from "../../../kit/outline";
import { stroke } from "../../../kit/paint";
import type { ToneName } from "../../../kit/palette";
import { group, place, type Svg } from "../../../kit/svg";
import { lesson, way } from "./lesson";

const card = (x: number, y: number, digits: readonly number[], tone: ToneName = "ivory"): Svg =>
  place(
    x,
    y,
    {},
    raised(box(-38, -42, 76, 84, 14), tone, 6),
    ...digits.map((value, i) =>
      place(
        (i - (digits.length - 1) / 2) * 28,
        0,
        { scale: digits.length > 1 ? 0.42 : 0.54 },
        digit(value, "#1d2f63"),
      ),
    ),
  );
const sign = (x: number, y: number, d: string): Svg => place(x, y, {}, stroke(d, "#ffe29a", 8));
const TIMES = "M-11-11L11 11M11-11L-11 11";
const MINUS = "M-13 0H13";
const EQUALS = "M-13-7H13M-13 7H13";

export default lesson("math24", {
  // Eight times three is twenty-four, five less four is one, and twenty-four times one is the goal.
  learn: group(
    {},
    ...[8, 3, 5, 4].map((value, i) =>
      place(216 + i * 96, 50, { scale: 0.86 }, card(0, 0, [value], i < 2 ? "sky" : "rose")),
    ),
    ...[
      { y: 148, tone: "sky", from: [8, 3], by: TIMES, to: [2, 4] },
      { y: 246, tone: "rose", from: [5, 4], by: MINUS, to: [1] },
    ].map(({ y, tone, from, by, to }) =>
      group(
        {},
        card(64, y, [from[0]!], tone as ToneName),
        sign(124, y, by),
        card(184, y, [from[1]!], tone as ToneName),
        sign(244, y, EQUALS),
        card(304, y, to),
      ),
    ),
    way([352, 148], [404, 186], -8),
    way([352, 246], [404, 208], 8),
    card(456, 197, [2, 4]),
    sign(514, 197, TIMES),
    card(570, 197, [1]),
    sign(622, 197, EQUALS),
    place(
      624,
      306,
      {},
      raised(box(-62, -44, 124, 84, 20), "amber", 8),
      place(-23, -2, { scale: 0.6 }, digit(2, "#4a2412")),
      place(27, -2, { scale: 0.6 }, digit(4, "#4a2412")),
    ),
    way([652, 206], [650, 256], 10),
  ),
});
