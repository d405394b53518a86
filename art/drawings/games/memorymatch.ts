import { eightStar } from "../../kit/cards";
import { lifted, sculpt } from "../../kit/light";
import { box, oval } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** About 100 wide, centred on 0,0. */
export const pomegranate = group(
  {},
  sculpt(6, fill("M-16-44L-24-66L-9-56L0-70L9-56L24-66L16-44z", skin("ruby"))),
  sculpt(
    14,
    fill(
      "M0-48C34-50 54-22 52 6C50 38 26 54 0 54C-26 54-50 38-52 6C-54-22-34-50 0-48z",
      radial(["#ff8d84", "#d3324a", "#8d1a38"], 0.35, 0.3, 0.8),
    ),
  ),
  fill("M4-18C26-18 38 0 34 18C30 34 10 38 0 26C-10 14-12-16 4-18z", "#ffe6c8"),
  ...[
    [4, -6],
    [17, -4],
    [11, 8],
    [24, 9],
    [8, 20],
    [21, 21],
  ].map(([x, y]) => fill(oval(x!, y!, 6.4, 7.2), radial(["#ff9a9a", "#c2203c"], 0.35, 0.3, 0.7))),
);

const open = group(
  {},
  sculpt(5, fill(box(-84, -84, 168, 168, 28), linear(["#fff8e6", "#ecd8b2"], 60))),
  place(0, 4, { scale: 1.08 }, pomegranate),
);
const closed = group(
  {},
  sculpt(5, fill(box(-84, -84, 168, 168, 28), linear(["#6f9af0", "#2b51ae"], 60))),
  stroke(box(-66, -66, 132, 132, 18), "#ffe0a0", 4, { opacity: 0.7 }),
  fill(eightStar(0, 0, 42), linear(["#ffe9b0", "#d9a648"], 60)),
  fill(oval(0, 0, 14), "#2b51ae"),
);

export default gameSet({
  id: "memorymatch",
  loading: 4,
  ground: "rose",
  motif: group(
    {},
    lifted(8, place(98, -98, { turn: 3 }, closed)),
    lifted(8, place(-98, 98, { turn: 2 }, closed)),
    lifted(14, place(-98, -98, { turn: -7, scale: 1.1 }, open)),
    lifted(14, place(98, 98, { turn: 7, scale: 1.1 }, open)),
  ),
  loose: [place(0, 0, { scale: 0.55 }, closed), pomegranate, place(0, 0, { scale: 0.55 }, open)],
});
