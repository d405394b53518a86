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
  // Eight, three, five and four: five less four is one, eight times three is twenty-four, times one.
  learn: group(
    {},
    card(108, 182, [8], "sky"),
    sign(172, 182, TIMES),
    card(236, 182, [3], "sky"),
    sign(300, 182, EQUALS),
    card(364, 182, [2, 4]),
    card(108, 290, [5], "rose"),
    sign(172, 290, MINUS),
    card(236, 290, [4], "rose"),
    sign(300, 290, EQUALS),
    card(364, 290, [1]),
    way([412, 190], [486, 222], -10),
    way([412, 290], [486, 256], 10),
    place(
      580,
      238,
      {},
      raised(box(-78, -66, 156, 132, 26), "amber", 9),
      place(-30, 0, { scale: 0.78 }, digit(2, "#4a2412")),
      place(34, 0, { scale: 0.78 }, digit(4, "#4a2412")),
    ),
    card(206, 62, [8], "sky"),
    card(308, 62, [3], "sky"),
    card(410, 62, [5], "rose"),
    card(512, 62, [4], "rose"),
  ),
});
