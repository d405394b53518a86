import { glow, ground, lifted, polish, sculpt } from "../../kit/light";
import { box, oval, star } from "../../kit/outline";
import { fill, linear, radial, skin, stroke } from "../../kit/paint";
import { group, place } from "../../kit/svg";
import { gameSet } from "./set";

/** A sea mine with a burning fuse, about 100 wide, centred on 0,0. */
export const mine = group(
  {},
  polish(
    5,
    ...[0, 45, 90, 135].map((turn) =>
      place(0, 0, { turn }, fill(box(-8, -64, 16, 128, 7), skin("steel"))),
    ),
  ),
  polish(13, fill(oval(0, 0, 50), radial(["#6a769e", "#2b3152", "#10132a"], 0.35, 0.3, 0.8))),
);
const tile = sculpt(6, fill(box(-64, -64, 128, 128, 18), linear(["#8fb2ea", "#4a70b8"], 60)));
const flag = group(
  {},
  fill(oval(0, 46, 34, 10), "#10132a", { opacity: 0.35 }),
  sculpt(3, fill(box(-20, -56, 11, 102, 5), skin("ivory"))),
  sculpt(6, fill("M-12-54C10-64 24-44 50-50V2C24 10 10-8-12 2z", skin("ruby"))),
);
const open = fill(box(-64, -64, 128, 128, 14), linear(["#c8b489", "#efdcb2"], 60));

export default gameSet({
  id: "minesweeper",
  loading: 3,
  ground: "steel",
  motif: group(
    {},
    lifted(9, fill(box(-206, -206, 412, 412, 34), "#31508c")),
    ...[0, 1, 2, 3, 4, 5, 6, 7, 8].map((i) =>
      place(
        ((i % 3) - 1) * 134,
        (Math.floor(i / 3) - 1) * 134,
        {},
        i === 4 || i === 7 || i === 5 ? open : tile,
      ),
    ),
    place(-134, -140, { scale: 1.05 }, flag),
    ground(40, 138, 130, 34),
    stroke("M72-62C92-108 130-96 138-122", "#e9c083", 11),
    glow(140, -126, 74, "#ffb040", 0.95),
    fill(star(140, -126, 30, 13, 8, 3), "#fff3c0"),
    place(36, 40, { scale: 2.08 }, mine),
  ),
  loose: [mine, place(0, 0, { scale: 0.8 }, tile, flag), mine],
});
