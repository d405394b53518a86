import { ground, lifted, sculpt } from "../../kit/light";
import { roundTree } from "../../kit/nature";
import { box } from "../../kit/outline";
import { fill, linear } from "../../kit/paint";
import { type ToneName, toneOf } from "../../kit/palette";
import { coin, die } from "../../kit/pieces";
import { mountains } from "../../kit/scenery";
import { group, place } from "../../kit/svg";
import { gate, tower } from "../pieces/tehran";
import { gameSet } from "./set";

/** A house with a flat roof and a balcony on each floor, 120 wide, standing on 0,0. */
export const house = (tone: ToneName, floors = 1) => {
  const tall = 62 * floors + 14;
  const { light, base, deep } = toneOf(tone);
  const rows = Array.from({ length: floors }, (_, i) => -i * 62);
  return group(
    {},
    ground(0, 0, 84, 18),
    sculpt(4, fill(box(14, -tall - 30, 30, 34, 4), linear([base, deep], 60))),
    sculpt(7, fill(box(-54, -tall, 108, tall, 6), linear([light, base], 60))),
    fill(rows.map((y) => box(-40, y - 50, 32, 32, 4) + box(8, y - 50, 32, 32, 4)).join(""), deep),
    fill(
      rows.map((y) => box(-36, y - 46, 24, 28, 2) + box(12, y - 46, 24, 28, 2)).join(""),
      linear(["#fff3c4", "#ffc766"], 90),
    ),
    fill(rows.map((y) => box(-44, y - 20, 88, 7, 3)).join(""), deep, { opacity: 0.55 }),
    sculpt(4, fill(box(-62, -tall - 8, 124, 18, 6), linear([base, deep], 60))),
  );
};

export default gameSet({
  id: "monopoly",
  loading: 1,
  ground: "sky",
  scene: group(
    {},
    place(-520, 0, {}, mountains(1040, 170, 330, "dusk", 5, 5)),
    place(-430, 108, { scale: 0.9 }, house("sky", 3)),
    place(420, 112, { scale: 0.9 }, house("plum", 2)),
    fill("M-540 130Q0 70 540 130V810H-540z", linear(["#6fc28c", "#1f6f56", "#0f3f3c"], 90)),
    roundTree(-318, 132, 1),
    place(-400, 196, { scale: 1.06 }, house("rose")),
    roundTree(-486, 190, 1.2, "felt"),
    roundTree(322, 140, 1.1, "felt"),
    place(408, 200, { scale: 1.06 }, house("copper")),
    roundTree(498, 190, 1.2),
  ),
  motif: group(
    {},
    place(118, 118, { scale: 0.98 }, tower),
    place(-158, 128, { scale: 1.05 }, house("ruby", 3)),
    place(176, 136, { scale: 1.05 }, house("jade", 2)),
    ground(0, 160, 170, 24),
    place(0, 160, { scale: 1.16 }, gate),
    lifted(6, place(-36, 176, { scale: 0.72 }, coin()), place(30, 186, { scale: 0.72 }, coin())),
  ),
  loose: [place(0, 50, { scale: 0.8 }, house("jade")), coin(), die([3, 5])],
});
